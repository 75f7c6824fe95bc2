import type { CircleListItem } from '@/api/records/circle'
import { toYuan } from '@/lib/money'
import { isLive } from '../live-service/lives'
import { timeAgo } from '../time'
import { facesOf, membersOf, promotionState, type StoredCircle } from './circles'
import { demandsOf } from './demands'
import { lastMessage, senderOf } from './messages'

/** A community as lists show it. */
export function listItem(circle: StoredCircle): CircleListItem {
  const { id, title, circleIntroduce, joinType, joinMoney, isMessageStatus } = circle
  const last = lastMessage(circle)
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
    type: last?.type ?? 0,
    message: last?.type === 0 ? last.content : '',
    userName: last ? senderOf(last).name : '',
    messageTime: last && timeAgo(last.createTime),
  }
}
