import { offerLogin } from '@/lib/account/signInFirst'
import { useMe } from '@/store/me'

/** Does what a tap on an activity wants, for whoever is signed in. Guests are offered the login, and come back here. */
export async function signedIn(go: () => unknown) {
  if (!useMe().isGuest) return go()
  await offerLogin('/pages/login/login?registerEntranceType=7')
}
