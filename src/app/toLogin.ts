import { storage } from '@/lib/storage'
import { weChatTellsNumber } from '@/platform/weChatNumber'
import { useStore } from '@/store'
import { coverPage, currentRoute, currentUrl, openPage, type PageUrl, replacePage } from './navigation'

/** What a login's address tells. Each page on the way to a login hands it to the next, so that it outlives a reload. */
export type Entrance = {
  registerEntranceType?: string
  /** Where to go on afterwards. */
  redirectTo?: string
  /** Whose login has ended. The pages below are that user's alone. */
  userId?: string
  /** Who sent the visitor here. */
  recommendUserId?: string
}

/** As each login's address begins; it may be opened in another browser. */
const entrance = () => ({ redirectTo: currentUrl(), recommendUserId: useStore().recommendUserId })

/** A whole record in a page's address is still that of the user whose login has ended there. */
const recordsOwner = () => (currentUrl().includes('%7B') ? storage.get('registerUserId') : undefined)

/** Opens a login for guests, which leads back here, or to another `redirectTo`. */
export function openLogin(login: PageUrl = '/pages/login/login', query: { redirectTo?: string } = {}) {
  const page = weChatTellsNumber ? login : (login.replace(/wxlogin|created/, 'login') as PageUrl)
  openPage(page, { ...entrance(), ...query })
}

/** Whether a page is one on the way to a login. */
export const signsIn = (route = '') => /^pages\/(login\/(login|register|forgetPassWord|wx)|wallet\/appPay)/.test(route)

/**
 * Leads to the login. That of this user has just ended: it opens over the page, which may have unsaved texts. For guests
 * it takes the page's place. Whoever is signing in stays there.
 */
export function toLogin(userId = recordsOwner()) {
  if (signsIn(currentRoute())) return
  if (!userId) return replacePage('/pages/login/login', entrance())
  storage.set('registerUserId', userId)
  coverPage('/pages/login/login', { ...entrance(), userId })
}
