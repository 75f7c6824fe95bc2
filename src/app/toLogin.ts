import { useMe } from '@/store/me'
import {
  coverPage,
  currentRoute,
  currentUrl,
  goBack,
  openPage,
  type PageUrl,
  replacePage,
  startOver,
} from './navigation'

/** What a login's address tells. Each page on the way to a login hands it to the next, so that it outlives a reload. */
export type Entrance = {
  registerEntranceType?: string
  /** Where to go on afterwards. */
  redirectTo?: string
  /** Whose login has ended. The pages below are that user's alone. */
  userId?: string
}

/** Opens a login for guests, which leads back here, or to another `redirectTo`. */
export const openLogin = (login: PageUrl = '/pages/login/login', query: { redirectTo?: string } = {}) =>
  openPage(login, { redirectTo: currentUrl(), ...query })

/** Whether a page is one on the way to a login. */
export const signsIn = (route = '') => /^pages\/(login\/(login|register|forgetPassWord|wx)|wallet\/appPay)/.test(route)

/**
 * Leads to the login. That of this user has just ended: it opens over the page, which may have unsaved texts. For guests
 * it takes the page's place. Whoever is signing in stays there.
 */
export function toLogin(userId?: number) {
  if (signsIn(currentRoute())) return
  if (userId) coverPage('/pages/login/login', { redirectTo: currentUrl(), userId })
  else replacePage('/pages/login/login', { redirectTo: currentUrl() })
}

/** After a login: back to the page that asked for it, but for another user's. */
export function leaveLogin({ redirectTo, userId }: Entrance) {
  if (!userId) return startOver(redirectTo)
  if (!useMe().is(userId)) return startOver()
  const logins = getCurrentPages()
    .reverse()
    .findIndex(({ route }) => !signsIn(route))
  // After a reload, nothing lies below.
  if (logins > 0) goBack(logins)
  else startOver(redirectTo)
}
