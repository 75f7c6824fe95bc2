import { JumpType } from '@/api/records/push'
import type { Id, Switch } from '@/api/records/user'
import { percentOf, type Cents } from '@/lib/money'
import { backstage } from '../backstage'
import { tellUser } from '../common-service/systemMessages'
import { deadline } from '../deadlines'
import { giveBack, orderKind, type Order, type OrderKind } from '../order-service/orders'
import { book, pendingFor, settleEntries } from '../pay-service/ledger'
import { pushToUser } from '../pushes'
import { Refusal } from '../reply'
import { timeOf } from '../time'
import { whenClosed } from '../user-service/closing'
import { users, type User } from '../user-service/users'
import { day, now } from '../world'
import { activities, activityFor, isClosed, statusOf, type StoredActivity } from './activities'
import type { Answer } from './questions'

/** What somebody has enrolled in, as it was then. Free places are orders, too, whose price is 0. */
export interface Place {
  activityId: number
  /** The activity's. */
  title: string
  startTime?: string
  endTime?: string
  costTitle: string
  /** Before any discount. */
  listPrice: Cents
  isSupportRefund: Switch
  /** Whoever brought them, and the percentage of the price that they earn; 0: nobody. */
  promoterId: number
  cashbackRatio: number
  /** As they were told at enrolling. */
  userName: string
  phone: string
  questionsId: number
  answers: Answer[]
  /** Another attempt has taken its place. */
  isReplaced: boolean
  refund: '' | 'wanted' | 'done'
  isInspectTicket: Switch
  /** Who has let them in, or the participants themselves by signing in. */
  inspectorId?: number
  seatNumber: string
  notes: string
}

export type Enrollment = Order & Place

/** How long after the end a refund can be asked for. */
const refundDays = 7

/** Why nobody can take a place any more, if so. */
export function whyClosed(activity?: StoredActivity): string | undefined {
  if (!activity) return '该活动已被删除'
  if (isClosed(activity)) return '活动报名已截止'
  return isFull(activity) ? '活动报名人数已满' : undefined
}

/** Takes part: has paid, or needn't, and hasn't got the money back. */
const counts = ({ payTime, refund }: Enrollment) => payTime > 0 && refund !== 'done'

/** Everybody who takes part, the latest first. */
export const enrolledIn = ({ id }: { id: number }) =>
  enrollments
    .where('activityId', id)
    .filter(counts)
    // Nearly in order already, which sorts many times faster.
    .reverse()
    .sort((one, other) => other.payTime - one.payTime)

/** Whoever takes part because of this promoter, the latest first. */
export const broughtBy = (promoterId: number, activity: { id: number }) =>
  enrollments
    .where('promoterId', promoterId)
    .filter((enrollment) => enrollment.activityId === activity.id && counts(enrollment))
    .reverse()

export const isFull = (activity: StoredActivity): boolean =>
  activity.limit > 0 && enrollments.where('activityId', activity.id).filter(counts).length >= activity.limit

/** Where somebody takes part. */
export const placesOf = ({ id }: { id: number }) => enrollments.where('userId', id).filter(counts)
/** Somebody's place in an activity. */
export const placeOf = (user: { id: number } | undefined, activity: { id: number }) =>
  user && placesOf(user).find(({ activityId }) => activityId === activity.id)

/** An enrollment for the organisers of its activity, and of no other. */
export function enrollmentFor(user: User, enrollId: Id) {
  const enrollment = enrollments.existing(enrollId)
  activityFor(user, enrollment.activityId)
  return enrollment
}

/** Where people find an activity, as long as it is there. */
export const pageOf = (activityId: number) =>
  activities.get(activityId) && `/pages/activity/activityDetail?showNav=true&activityId=${activityId}`

/** Places in activities, from the payment until nobody gets money back any more. */
export const enrollments: OrderKind<Place> = orderKind<Place>('activityOrders', {
  closed: ({ activityId, isReplaced }) =>
    isReplaced ? '您已重新提交报名，该订单已失效' : whyClosed(activities.get(activityId)),
  paid(enrollment) {
    const { activityId, userName, price, promoterId, cashbackRatio, orderNum } = enrollment
    const activity = activities.existing(activityId)
    // Whoever has closed their account meanwhile earns nothing.
    const reward = users.get(promoterId)?.phone ? percentOf(price, cashbackRatio) : 0
    const entry = { kind: 'other', orderNum } as const
    book({ ...entry, userId: promoterId, title: '活动推广奖励', amount: reward })
    book({ ...entry, userId: activity.userId, title: '活动报名收入', amount: price - reward })
    if (price) awaitEnd(activity)
    pushToUser(activity.userId, {
      jumpType: JumpType.activity,
      activityId,
      title: '您的活动有新的报名',
      body: `${userName}报名了“${activity.title}”`,
    })
  },
  pageOf: ({ activityId }) => pageOf(activityId),
})

/** When a fee is earned: not before the day that it was paid for, however early its creator has moved the activity. */
const earnedFrom = (enrollment: Enrollment, { endTime }: StoredActivity) =>
  Math.max(timeOf(endTime), timeOf(enrollment.endTime ?? endTime))

const refundsEnd = (enrollment: Enrollment, activity: StoredActivity) =>
  earnedFrom(enrollment, activity) + refundDays * day

/** Whether somebody could still give their place back after the activity. */
export function isRefundable(enrollment: Enrollment, activity = activities.get(enrollment.activityId)) {
  const { price, payTime, startTime, endTime, isSupportRefund, isInspectTicket, refund } = enrollment
  if (!activity || !price || !payTime || isInspectTicket || refund) return false
  // Whoever has paid for another day may not be able to come. Older places only know when theirs was to end.
  const [paidFor, takesPlace] = startTime ? [startTime, activity.startTime] : [endTime, activity.endTime]
  const isMoved = paidFor && paidFor.slice(0, 10) !== takesPlace.slice(0, 10)
  return Boolean(isSupportRefund || isMoved) && now() < refundsEnd(enrollment, activity)
}

/** One deadline for all: a large event's fees fall due together. */
const settling = deadline('activitySettles', activities, (activity) => {
  const paid = enrolledIn(activity).filter(({ price, refund }) => price && !refund)
  let next = Infinity
  for (const enrollment of paid) {
    const due = (isRefundable(enrollment, activity) ? refundsEnd : earnedFrom)(enrollment, activity)
    if (due > now()) next = Math.min(next, due)
    else settleEntries(enrollment.orderNum, 'credited')
  }
  if (next < Infinity) settling.set(activity, next)
})

/** Fees wait until then, which its creator may move. */
export const awaitEnd = (activity: StoredActivity) => settling.set(activity, timeOf(activity.endTime))

/** Whether money of an activity is still on its way to those who earn it. */
const holdsMoney = (activity: StoredActivity) =>
  enrolledIn(activity).some(({ price, orderNum }) => price && pendingFor(orderNum).length)

/** Whoever takes part in an activity that is still to come, or helps there, hears what somebody else has decided. */
export function tellPeople(activity: StoredActivity, decider: User, news: string, helpers = activity.contacts) {
  if (timeOf(activity.endTime) <= now()) return
  const places = new Map(enrolledIn(activity).map((place) => [place.userId, place]))
  const isOn = activities.get(activity.id)
  const jumpUrl = pageOf(activity.id)
  const message = `“${activity.title}”${news}。`
  for (const userId of new Set([...places.keys(), ...helpers])) {
    if (userId === decider.id) continue
    const place = places.get(userId)
    const refund = place && isRefundable(place, isOn) ? '，不能参加可在活动结束后申请退款' : ''
    const rights = isOn && place ? `您的报名继续有效${refund}。` : ''
    tellUser(userId, { title: '活动通知', message: message + rights, jumpUrl })
  }
}

/** It won't take place, or not to its end: whoever has paid gets the money back. Its orders outlive it. */
function callOff(activity: StoredActivity, decider: User) {
  const paid = enrolledIn(activity).filter(({ price }) => price)
  activities.remove(activity)
  paid.forEach((enrollment) => refund(enrollment, `“${activity.title}”已取消`))
  // Whoever was paid back has read so.
  const helpers = activity.contacts.filter((id) => !paid.some(({ userId }) => userId === id))
  tellPeople(activity, decider, '已取消', helpers)
}

export function deleteActivity(activity: StoredActivity, decider: User) {
  if (!statusOf(activity)) return callOff(activity, decider)
  if (holdsMoney(activity)) throw new Refusal('活动的报名费尚未结算，暂时不能删除')
  activities.remove(activity)
  tellPeople(activity, decider, '已取消')
}

/** Whoever has used their ticket, or signed in, has been there. */
export function inspect(enrollment: Enrollment, { id: inspectorId }: User) {
  if (!counts(enrollment) || enrollment.refund) throw new Refusal('该报名已退款或正在退款')
  // The answer that told so was lost: the guest still stands at the door.
  if (enrollment.inspectorId === inspectorId) return
  if (enrollment.isInspectTicket) throw new Refusal('该入场券已核销，请勿重复核销')
  Object.assign(enrollment, { isInspectTicket: 1, inspectorId })
}

/** Somebody gets the price of their place back. */
function refund(enrollment: Enrollment, reason: string) {
  giveBack(enrollment, reason)
  settleEntries(enrollment.orderNum, 'void')
  enrollment.refund = 'done'
}

backstage('activityRefunds', '待退款的活动订单', {}, () =>
  enrollments.where('refund', 'wanted').map(({ orderNum, title, userName, phone }) => ({
    orderNum,
    title,
    userName,
    phone,
  })),
)

backstage('activityRefund', '活动订单退款', { orderNum: '订单号' }, ({ orderNum }) => {
  const [wanted] = enrollments.where('orderNum', orderNum).filter((one) => one.refund === 'wanted')
  if (!wanted) throw new Refusal('没有待退款的活动订单')
  refund(wanted, `“${wanted.title}”的退款申请已通过`)
})

whenClosed((user) => {
  const { id } = user
  activities
    .where('userId', id)
    .filter(({ endTime }) => timeOf(endTime) > now())
    .forEach((activity) => callOff(activity, user))
  for (const activity of activities.rows)
    if (activity.contacts.includes(id)) activity.contacts = activity.contacts.filter((other) => other !== id)
  for (const own of enrollments.where('userId', id)) {
    // Nobody will be there to ask for it later.
    if (own.refund === 'wanted' || isRefundable(own)) refund(own, '账号已注销')
    const userName = '已注销用户'
    if (own.price) Object.assign(own, { userName, phone: '', answers: [userName], notes: '', isReplaced: true })
    else enrollments.remove(own)
  }
})
