/*
 * Answers the calls by which a community is founded, edited, left and shown. Founding and editing
 * share `joinRule` for the way in and its price, and `texts` for title and introduction. Except
 * when founding, the caller's membership is looked up first, and their role decides what they may
 * change, what leaving means and which numbers they see. Amounts are stored in cents and shown in
 * yuan.
 */
import { createCardCircle, editCircle, getCircleDetails, signOutCircle } from '@/api/circle-service'
import type { Circle } from '@/api/records/circle'
import { priceMistake } from '@/lib/association/joinPrice'
import { toYuan } from '@/lib/money'
import { answerUser } from '../call'
import { checked, checkedChanges, is } from '../checks'
import { liveIn } from '../live-service/lives'
import { endOffers } from '../order-service/tokens'
import { only, Refusal } from '../reply'
import { isRecent, readsLike } from '../sentBefore'
import { dateTime } from '../time'
import { finishTasks } from '../user-service/points'
import { isComplete, users, type User } from '../user-service/users'
import { now } from '../world'
import { waitingFor } from './applications'
import { circleFor, enter, facesOf, memberIn, membersOf, circles, refundHours, type StoredCircle } from './circles'
import { coursesOf } from './courses'
import { demandsOf } from './demands'
import { count } from './figures'
import { isPaidForGood, joinOrders } from './joinOrders'
import { dissolve, leave } from './leaving'
import { promotionOf } from './promotions'

answerUser(createCardCircle, (fields, user) => {
  const described = checked(fields, { ...texts, circleIntroduce: is.text('社群介绍', 2000) })
  const founded = { ...described, ...joinRule(fields, user), ownerId: user.id }
  // Somebody whose answer was lost founds it once more.
  const isSame = (circle: StoredCircle) => isRecent(memberIn(circle, user)!.joinTime) && readsLike(circle, founded)
  // A repeated call ends here without an error, so the user gets one community and a normal
  // answer. The membership can be asserted because the founder enters right after the community is
  // added.
  if (circles.where('ownerId', user.id).some(isSame)) return
  const circle = circles.add(founded)
  // Type 1 makes the founder the owner, for whom `enter` stops before the figures and the notice
  // to the others. The community has to be added first, since the membership needs its id.
  enter(circle, user, 0, 1)
  finishTasks(user)
})

/** How people get in. A price takes a member, and leaves the owner most of it. */
function joinRule(
  fields: Pick<Parameters<typeof editCircle>[0], 'joinType' | 'joinMoney' | 'percentMoney'>,
  owner: User,
) {
  const { joinType } = checked(fields, { joinType: is.oneOf([1, 2, 3, 4]) })
  // The amounts are set to 0, not left out, so that a community which stops charging loses its
  // former price when this is assigned over it.
  if (joinType !== 4) return { joinType, joinMoney: 0, percentMoney: 0 }
  if (!owner.vipLevel) throw new Refusal('开通会员即可创建收费社群')
  const mistake = priceMistake(fields.joinMoney ?? '', fields.percentMoney ?? '')
  if (mistake) throw new Refusal(mistake)
  // The price must be at least 0.01 yuan, but the reward may be 0 or missing: '19.90' without a
  // reward is stored as 1990 and 0.
  const amounts = checked(fields, {
    joinMoney: is.amount('入群费用'),
    percentMoney: is.optional(is.amount('邀请奖励', 0), 0),
  })
  return { joinType, ...amounts }
}

/**
 * An edit may empty the introduction but not the title. Founding replaces the check of the
 * introduction with one that demands a text.
 */
const texts = { title: is.text('社群名称', 21), circleIntroduce: is.optional(is.text('社群介绍', 2000)) }
const position = is.oneOf([0, 1])
/** What only the owner changes. */
const switches = {
  isCardHome: position,
  isPermitSeeUser: position,
  isShutupStatus: position,
  isDisableDemand: position,
  isSignin: position,
  isInvitationRanking: position,
  isWechatSubscription: position,
  isDemandStatus: position,
  isMessageStatus: position,
  isJoinCircleInfo: position,
}
const settings = { headImage: is.file, ...switches }

answerUser(editCircle, (fields, user) => {
  // `in` asks whether a field was sent at all, so switching something off with 0 needs the owner,
  // too. Managers are left with the title and the introduction.
  const isForOwner = fields.joinType || Object.keys(settings).some((name) => name in fields)
  const circle = circleFor(user, fields.circleId, isForOwner ? 'owner' : 'managers')
  if (fields.joinType) {
    Object.assign(circle, joinRule(fields, user))
    return endOffers(joinOrders, circle.id)
  }
  const { headImage, ...changes } = checkedChanges(fields, { ...texts, ...settings })
  // The picture arrives as `headImage` but is stored as `cover`. `Object.assign` passes over
  // undefined and 0, so without a picture the cover stays, and switching `isCardHome` off leaves
  // the former `cardHomeTime`.
  Object.assign(circle, changes, headImage && { cover: headImage }, changes.isCardHome && { cardHomeTime: now() })
})

answerUser(signOutCircle, ({ circleId, memberType, isPaidBack }, user) => {
  const circle = circles.get(circleId)
  const member = circle && memberIn(circle, user)
  // Whoever heard no answer leaves once more.
  if (!member) return
  const isOwner = circle.ownerId === user.id
  // Whoever only meant to leave may have been handed the community meanwhile.
  if (memberType && (Number(memberType) === 1) !== isOwner) throw new Refusal('群主已变更，请确认后重试')
  // Only a call that counts on getting money back is stopped here; the same call without
  // `isPaidBack` goes on to leave.
  if (isPaidBack && isPaidForGood(member))
    throw new Refusal(`已超过${refundHours}小时，退出后不再退款，请确认后重试`, 2)
  // The owner's leaving ends the community for everybody, which is why the role the caller had in
  // mind is compared first.
  if (isOwner) dissolve(circle)
  else leave(member)
})

answerUser(getCircleDetails, ({ circleId }, user) => {
  const circle = circleFor(user, circleId)
  count('activeUserNum', circle.id, user.id)
  return shown(circle, user)
})

function shown(circle: StoredCircle, viewer: User): Circle {
  const { ownerId, joinMoney, percentMoney } = circle
  const owner = users.existing(ownerId)
  // Can't be missing: `circleFor` has already refused whoever isn't a member.
  const member = memberIn(circle, viewer)!
  const people = membersOf(circle)
  const live = liveIn(circle)
  // Nine members at most are listed, in the order in which they came, while `memberNum` counts
  // them all. Ordinary members get 0 for `applyNum`, as they can't answer applications.
  return {
    ...only(circle, 'id', 'title', 'circleIntroduce', 'cover', 'joinType'),
    ...only(circle, ...(Object.keys(switches) as (keyof typeof switches)[])),
    joinMoney: toYuan(joinMoney),
    percentMoney: toYuan(percentMoney),
    sureRefundPrescription: refundHours,
    headImages: facesOf(circle),
    memberList: people.slice(0, 9).map(({ userId }) => {
      const { face, name, job } = users.existing(userId)
      return { headImg: face, userName: name, job }
    }),
    memberNum: people.length,
    demandNum: demandsOf(circle).length,
    courseNum: coursesOf(circle).length,
    applyNum: member.type === 2 ? 0 : waitingFor(circle).length,
    memberType: member.type,
    joinCircleTime: dateTime(member.joinTime),
    mproveDataStatus: isComplete(viewer) ? 1 : 0,
    groupLeaderUserId: ownerId,
    lordUserName: owner.name,
    shopId: owner.shopId,
    liveStatus: live ? 0 : 1,
    liveId: live?.id ?? 0,
    ...promotionOf(circle, ownerId === viewer.id),
  }
}
