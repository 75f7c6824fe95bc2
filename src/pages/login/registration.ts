import { onLoad } from '@dcloudio/uni-app'
import { accepted } from '@/api/accepted'
import { registerOrSetPassword, type Registration } from '@/api/user-service'
import { arrivedWith } from '@/app/entry'
import { linkedPages } from '@/app/linkedPages'
import { goBack, pageUrl, replacePage, startOver } from '@/app/navigation'
import { shareRoutes } from '@/app/shareRoutes'
import { signsIn, type Entrance } from '@/app/toLogin'
import { deviceFacts } from '@/lib/account/deviceFacts'
import { storeLogin } from '@/lib/account/session'
import { showTipsModel } from '@/lib/tips'
import { placeInHistory } from '@/platform/pagesBehind'
import { useStore } from '@/store'
import { useMe } from '@/store/me'

/** Where a visitor came from and wants to go on to. */
export function useEntrance() {
  const entrance: Entrance = {}
  onLoad((query = {}) => {
    arrivedWith(query)
    const { registerEntranceType, redirectTo, userId, recommendUserId } = query
    Object.assign(entrance, { registerEntranceType, redirectTo, userId, recommendUserId })
  })
  return entrance
}

/** The open pages, the latest first. */
const openPages = () => getCurrentPages().reverse() as unknown as { route: string; $page: { fullPath: string } }[]

/** What people's links open holds nothing private. */
function isForAll(url = '') {
  const [path] = url.split('?')
  return path in linkedPages || Object.values(shareRoutes).some((shared) => shared?.url === path && !shared.isNotice)
}

/** Where somebody goes on who has signed in where another user's login had ended. */
const wayForOthers = ({ redirectTo }: Entrance) =>
  [redirectTo, ...openPages().map(({ $page }) => $page.fullPath)].find(isForAll)

/** After a login: back to the page that asked for it, but for another user's. */
export function leaveLogin(entrance: Entrance) {
  const { redirectTo, userId } = entrance
  if (!userId) return startOver(redirectTo)
  if (!useMe().is(userId)) return startOver(wayForOthers(entrance))
  const logins = openPages().findIndex(({ route }) => !signsIn(route))
  const { back } = placeInHistory()
  if (logins > 0) goBack(logins)
  // A reload has closed the page below, which opens again with what was written there.
  else if (back && !signsIn(back.slice(1))) goBack()
  else startOver(redirectTo)
}

type Form = Omit<Registration, 'type' | 'registerEntranceType' | 'recommendUserId'>

/** Creates the account and signs its owner in. */
export async function register(form: Form, { registerEntranceType }: Entrance) {
  const login = await accepted(
    registerOrSetPassword({
      deviceId: deviceFacts().deviceId,
      ...form,
      type: 0,
      registerEntranceType: registerEntranceType || 0,
      recommendUserId: useStore().recommendUserId || undefined,
    }),
  )
  storeLogin(login)
}

/** Registers a newcomer, whom the first card then leads on. */
export async function registerForCard(form: Form, entrance: Entrance) {
  const { redirectTo, userId } = entrance
  await register(form, entrance)
  showTipsModel('注册成功')
  // The pages below are the former user's.
  if (userId) startOver(pageUrl('/pages/login/cardEdit', { redirectTo: wayForOthers(entrance) }))
  else replacePage('/pages/login/cardEdit', { redirectTo })
}
