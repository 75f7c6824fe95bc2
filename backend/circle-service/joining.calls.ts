/*
 * Serves the page that invites people into a community and the ways in from there. The page may
 * first cost the viewer points, then gathers the community, its first members, its demands and the
 * course on offer, with order tokens for signed-in viewers where something is for sale. `joinType`
 * decides what follows: 4 goes through an order, 3 needs a member as inviter, 2 files an
 * application, and otherwise the user enters at once. A paid entry is only prepared here;
 * `joinOrders` makes the membership when the order is paid.
 */
import { applyJoinCircle, getJoinCardCircleInfo } from '@/api/circle-service'
import { saveJoinCircleOrder } from '@/api/order-service'
import { isFree } from '@/lib/association/openVideos'
import { toYuan } from '@/lib/money'
import { answer, answerUser } from '../call'
import { checked, is } from '../checks'
import { marks } from '../marks'
import { sell } from '../order-service/sell'
import { recordToken } from '../order-service/tokens'
import { Refusal } from '../reply'
import { contactsOf } from '../user-service/cards'
import { spendPoints } from '../user-service/points'
import { users, type User } from '../user-service/users'
import { apply } from './applying'
import { circles, enter, facesOf, memberIn, membersOf, refundHours, type StoredCircle } from './circles'
import { courseOrders } from './courseOrders'
import { coursesOf, nodesFor, ownsCourse } from './courses'
import { demandsOf } from './demands'
import { alreadyIn, joinOrders } from './joinOrders'
import { countLook } from './promotions'

const looks = marks('circleLooks')
const priceOfLook = 10

/**
 * Outsiders pay for their first look with points, unless they are somebody's members. Newcomers without a card have no
 * points yet, and read what guests read.
 */
function payForLook(circle: StoredCircle, viewer?: User) {
  // The returned number goes to the page as the points taken, so 0 stands for every free look,
  // including a second one.
  if (!viewer?.registerState || viewer.vipLevel || memberIn(circle, viewer) || looks.has(circle, viewer)) return 0
  // Spending comes first because it refuses when points are short; marked beforehand, the look
  // would count as paid and be free the next time.
  spendPoints(viewer, priceOfLook, '查看社群')
  looks.add(circle, viewer)
  return priceOfLook
}

answer(getJoinCardCircleInfo, ({ circleId, shareUserId }, viewer) => {
  const circle = circles.existing(circleId)
  // Has to run before the rest: a refusal here ends the call, so nothing of the page is sent and
  // no look is counted.
  const deductionIntegral = payForLook(circle, viewer)
  // Counts signed-in outsiders whom nobody sent. A `shareUserId` that is missing, 0 or "0" all
  // mean that, since `Number` turns them into NaN or 0.
  if (viewer && !memberIn(circle, viewer) && !Number(shareUserId)) countLook(circle, viewer)
  const { title, circleIntroduce, ownerId, joinType, joinMoney, isWechatSubscription } = circle
  const owner = users.existing(ownerId)
  const people = membersOf(circle)
  // A form that is switched on but has no questions isn't asked for.
  const asksForm = circle.isJoinCircleInfo && circle.joinAttributes.length ? 1 : 0
  return {
    title,
    circleIntroduce,
    headImgs: facesOf(circle),
    memberNum: people.length,
    deductionIntegral,
    demandNum: demandsOf(circle).length,
    memberList: people.slice(0, 10).map(({ userId }) => {
      const person = users.existing(userId)
      const { face, name, job } = person
      const { personalSignature } = contactsOf(person, viewer)
      return { userId, headImg: face, userName: name, job, personalSignature }
    }),
    joinOvertIds: demandsOf(circle).flatMap(({ id, isOvert }) => (isOvert ? id : [])),
    lordUserId: ownerId,
    lordUserName: owner.name,
    lordHeadImg: owner.face,
    lordJob: owner.job,
    joinType,
    joinMoney: toYuan(joinMoney),
    sureRefundPrescription: refundHours,
    isJoin: memberIn(circle, viewer) ? 1 : 0,
    isWechatSubscription,
    isJoinCircleInfo: asksForm,
    hadJoinInfo: asksForm,
    orderToken: viewer && joinType === 4 ? recordToken(viewer, joinOrders, circle.id) : '',
    ...courseFor(circle, viewer),
  }
})

/** The course that the owner recommends is for sale to outsiders as well. */
function courseFor(circle: StoredCircle, viewer?: User) {
  // If several courses are recommended, the first one is shown.
  const course = coursesOf(circle).find(({ isExtension }) => isExtension)
  if (!course)
    return {
      courseId: 0,
      chargeType: 0 as const,
      courseChargeMoney: 0,
      isPurchaseCourse: 0 as const,
      videoOrderToken: '',
      freeCourseList: [],
      courseList: [],
    }
  // The videos' file ids stay out of the reply. Both lists below are split by the place in this
  // same array, so each node lands in exactly one of them.
  const nodes = nodesFor(course, viewer).map(({ videoFileId: _, ...node }) => node)
  return {
    courseId: course.id,
    chargeType: course.chargeType,
    courseChargeMoney: toYuan(course.chargeMoney),
    isPurchaseCourse: ownsCourse(course, viewer) ? (1 as const) : (0 as const),
    videoOrderToken: viewer && course.chargeType ? recordToken(viewer, courseOrders, course.id) : '',
    freeCourseList: nodes.filter((_, place) => isFree(course.chargeType, place)),
    courseList: nodes.filter((_, place) => !isFree(course.chargeType, place)),
  }
}

answerUser(applyJoinCircle, (fields, user) => {
  const circle = circles.existing(fields.circleId)
  if (memberIn(circle, user)) throw new Refusal(alreadyIn)
  // `get` finds nobody for a missing or unknown inviter, which is no error here; just the
  // community open to invited people alone insists on one.
  const inviter = users.get(fields.importUserId ?? 0)
  const { liveId } = checked(fields, { liveId: is.optional(is.id, 0) })
  if (circle.joinType === 4) throw new Refusal('该社群需付费加入', 2)
  // It isn't enough that the inviter exists: they must be in this community themselves.
  if (circle.joinType === 3 && !memberIn(circle, inviter)) throw new Refusal('该社群仅限成员邀请加入', 2)
  if (circle.joinType === 2) {
    // The page was opened before the owner wanted a reason.
    if (fields.content === undefined) throw new Refusal('入群方式已变更，请填写加入社群的理由', 3)
    const { content } = checked(fields, { content: is.encoded(is.text('加入社群的理由', 30)) })
    // Returning matters: without it the applicant would go on to `enter` below and be a member
    // before anybody had decided.
    return apply(circle, user, content, inviter?.id, liveId)
  }
  // The 2 makes the newcomer a plain member.
  enter(circle, user, inviter?.id, 2, liveId)
})

const joinFields = { circleId: is.id, shareUserId: is.optional(is.id, 0), liveId: is.optional(is.id, 0) }
sell(saveJoinCircleOrder, joinOrders, 'circleId', joinFields, ({ circleId, shareUserId, liveId }, user) => {
  const circle = circles.existing(circleId)
  // These refusals come before an order exists; `joinOrders` looks at membership and join type
  // again for orders already made.
  if (memberIn(circle, user)) throw new Refusal(alreadyIn)
  if (circle.joinType !== 4) throw new Refusal('该社群无需付费加入')
  // Price and reward are fixed in the order as they are now. When it is paid, the inviter is
  // booked the reward and the owner the rest: of 1000 cents with a reward of 200, the owner gets
  // 800. Without an inviter the reward falls to 0 then. `memberId` stays 0 until payment has made
  // the membership.
  return {
    price: circle.joinMoney,
    title: circle.title,
    reward: circle.percentMoney,
    circleId,
    importUserId: shareUserId,
    liveId,
    memberId: 0,
    isPaidBack: false,
  }
})
