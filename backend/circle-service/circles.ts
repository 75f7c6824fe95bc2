import type { CircleJoinType, CircleMemberType, CircleSwitches, JoinAttribute } from '@/api/records/circle'
import { JumpType } from '@/api/records/push'
import type { Id } from '@/api/records/user'
import type { Cents } from '@/lib/money'
import { tellUser } from '../common-service/systemMessages'
import { Refusal } from '../reply'
import { users, type User } from '../user-service/users'
import { now, table } from '../world'
import { applicationOf, applications, isWaiting } from './applications'
import { count } from './figures'
import { messages } from './messages'
import { countJoin } from './promotions'

export interface StoredCircle extends CircleSwitches {
  id: number
  title: string
  circleIntroduce: string
  /** The picture of its posters. */
  cover: string
  ownerId: number
  joinType: CircleJoinType
  joinMoney: Cents
  /** What the inviter of a paying member earns of it. */
  percentMoney: Cents
  /** The fields of the join form. */
  joinAttributes: JoinAttribute[]
  /** When `isCardHome` was switched on last. */
  cardHomeTime?: number
}

export const circles = table<StoredCircle, 'title' | 'circleIntroduce' | 'ownerId'>('circles', '该社群已解散', {
  cover: '',
  joinType: 1,
  joinMoney: 0,
  percentMoney: 0,
  joinAttributes: [],
  isCardHome: 0,
  isPermitSeeUser: 1,
  isShutupStatus: 0,
  isDisableDemand: 0,
  isSignin: 1,
  isInvitationRanking: 1,
  isWechatSubscription: 0,
  isDemandStatus: 0,
  isMessageStatus: 0,
  isJoinCircleInfo: 0,
})

export interface Member {
  id: number
  circleId: number
  userId: number
  type: CircleMemberType
  joinTime: number
  /** Who brought them in; 0: nobody. */
  importUserId: number
  /** The owner's note on them. */
  label?: string
}

export const members = table<Member>('circleMembers')

/** Everybody in a community, in the order in which they came. */
export const membersOf = ({ id }: { id: number }) => members.where('circleId', id)

/** Somebody's membership of a community: their right there, and who brought them in. */
export const memberIn = (circle: { id: number }, user?: { id: number }) =>
  user && members.where('userId', user.id).find(({ circleId }) => circleId === circle.id)

/** In which a paid entry can be undone. */
export const refundHours = 24

/**
 * The community, for those in it who may do what they ask for. Everybody else is told why not. `enter` and `leave` are
 * the only ways in and out. Who writes, comments or likes there stands in its figures, by `count`.
 */
export function circleFor(user: User, circleId: Id, who: 'members' | 'managers' | 'owner' = 'members') {
  const circle = circles.existing(circleId)
  const type = memberIn(circle, user)?.type
  if (!type) throw new Refusal('您还不是该社群成员')
  if (who === 'managers' && type === 2) throw new Refusal('只有群主和管理员可以操作')
  if (who === 'owner' && type !== 1) throw new Refusal('只有群主可以操作')
  return circle
}

/** Somebody hears what others have decided about their place there; while they have one, a tap leads to it. */
export function tellOf(circle: StoredCircle, userId: number, message: string) {
  const news = { title: '社群通知', message }
  if (!memberIn(circle, { id: userId })) return tellUser(userId, news)
  const jumpUrl = `/pages/association/associationDetail?circleId=${circle.id}`
  return tellUser(userId, { ...news, jumpUrl }, { jumpType: JumpType.circle, circleId: circle.id })
}

let entered = (_: StoredCircle, __: Member, ___: number) => {}
/** A live that runs in the community hears of everybody who joins; the last value names the live that has led them here. */
export const whenEntered = (listener: typeof entered) => void (entered = listener)

/** Every way into a community ends here; whoever is in already stays as they are. */
export function enter(
  circle: StoredCircle,
  user: User,
  importUserId: Id = 0,
  type: CircleMemberType = 2,
  /** The live that has led them here. */
  liveId = 0,
) {
  if (memberIn(circle, user)) return
  // Whoever is in by another way waits no longer.
  const application = applicationOf(user, circle)
  if (isWaiting(application)) applications.remove(application)
  const inviter = users.get(importUserId)
  const isInvited = inviter && inviter.id !== user.id && memberIn(circle, inviter)
  const member = members.add({
    circleId: circle.id,
    userId: user.id,
    type,
    joinTime: now(),
    importUserId: isInvited ? inviter.id : 0,
  })
  if (type === 1) return
  countJoin(circle, user)
  count('addCircleUserNum', circle.id, user.id)
  entered(circle, member, liveId)
  const notice = {
    type: 1,
    invitedUserId: user.id,
    invitedUserName: user.name,
    message: '',
    inviteUserId: isInvited ? inviter.id : 0,
    inviteUserName: isInvited ? inviter.name : '',
  }
  messages.add({ circleId: circle.id, userId: user.id, type: 6, content: JSON.stringify(notice), createTime: now() })
}

/** Up to nine faces, as a community's picture. */
export const facesOf = (circle: StoredCircle) =>
  membersOf(circle)
    .slice(0, 9)
    .map(({ userId }) => users.existing(userId).face)
