import { signInFirst } from '@/lib/account/signInFirst'
import { isConfirmed } from '@/lib/tips'
import { useMe } from '@/store/me'

/** Does what a tap on an activity wants, for whoever is signed in. Guests are offered the login, and come back here. */
export async function signedIn(go: () => unknown) {
  if (!useMe().isGuest) return go()
  if (await isConfirmed('你还未登录，请先登录', '提示', { yes: '去登录' }))
    signInFirst('/pages/login/login?registerEntranceType=7')
}
