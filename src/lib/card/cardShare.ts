import type { UserInfo } from '@/api/records/user'
import { pageUrl } from '@/app/navigation'
import type { Shareable } from '@/lib/sharing/shareable'
import { cardPoster } from './cardPoster'

/** How the user's own card invites somebody who isn't here yet. */
export function cardShare(user: UserInfo): Shareable {
  const path = pageUrl('/pages/index/otherIndex', { recommendUserId: user.id, userId: user.id })
  const title = '您好，这是我的名片，请惠存！'
  return { title, coverImage: user.face, path, h5Path: path, card: cardPoster(user, true) }
}
