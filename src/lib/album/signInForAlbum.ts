import { signInFirst } from '@/lib/account/signInFirst'
import type { Id } from '@/api/records/user'
import { useStore } from '@/store'
import { useMe } from '@/store/me'

/**
 * Leads guests to the login when they want to do more in an album than look, and from there back to it. They came by
 * whoever has passed the album on, or else by its owner. True: the tap ends here.
 */
export function signInForAlbum(recommendId?: Id) {
  if (useMe().isGuest && recommendId) useStore().recommendUserId = String(recommendId)
  return signInFirst('/pages/login/login?registerEntranceType=4')
}
