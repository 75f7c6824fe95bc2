/*
 * Turns a stored community into one row of a list, counting its members and demands afresh on each
 * call. The last chat message feeds the row twice: its time goes to anyone, but its type, sender
 * and words go to members.
 */
import type { CircleListItem } from '@/api/records/circle'
import { toYuan } from '@/lib/money'
import { isLive } from '../live-service/lives'
import { timeAgo } from '../time'
import type { User } from '../user-service/users'
import { facesOf, memberIn, membersOf, type StoredCircle } from './circles'
import { demandsOf } from './demands'
import { lastMessage, senderOf } from './messages'
import { promotionState } from './promotions'

/** A community as lists show it. */
export function listItem(circle: StoredCircle, viewer?: User): CircleListItem {
  const { id, title, circleIntroduce, joinType, joinMoney, isMessageStatus } = circle
  const last = lastMessage(circle)
  // The chat is for members.
  const read = memberIn(circle, viewer) && last
  // `read` is falsy for strangers and in silent chats, so the type falls back to 0 and the texts
  // stay empty. Members get the words of a type 0 message alone.
  return {
    id,
    title,
    circleIntroduce,
    joinType,
    isMessageStatus,
    joinMoney: toYuan(joinMoney),
    headImgs: facesOf(circle),
    memberNum: membersOf(circle).length,
    demandNum: demandsOf(circle).length,
    extensionStatus: promotionState(circle),
    liveStatus: isLive(circle) ? 0 : 1,
    type: read?.type ?? 0,
    message: read?.type === 0 ? read.content : '',
    userName: read ? senderOf(read).name : '',
    messageTime: last && timeAgo(last.createTime),
  }
}
