import type { Cents } from '@/lib/money'
import { giveBack, orderKind, payBack } from '../order-service/orders'
import { deadline } from '../deadlines'
import { book, settleEntries } from '../pay-service/ledger'
import { users } from '../user-service/users'
import { hour, now } from '../world'
import { circles, enter, memberIn, refundHours, type Member } from './circles'

export const alreadyIn = '您已加入该社群'

interface JoinOrder {
  circleId: number
  importUserId: number
  /** The live that has led the buyer here. */
  liveId?: number
  /** What the inviter earns of the price. */
  reward: Cents
  /** The membership that it has bought. */
  memberId: number
  /** That ended in time: price and reward went back. */
  isPaidBack: boolean
}

/** The sale of a place in a community. */
export const joinOrders = orderKind<JoinOrder>('joinOrders', {
  closed({ circleId, userId, price }) {
    const circle = circles.get(circleId)
    if (!circle) return '该社群已解散'
    if (memberIn(circle, { id: userId })) return alreadyIn
    // An old order is no way past a review or a higher price.
    if (circle.joinType !== 4 || circle.joinMoney > price) return '入群方式已变更，请重新加入'
  },
  paid(order) {
    const circle = circles.existing(order.circleId)
    enter(circle, users.existing(order.userId), order.importUserId, 2, order.liveId)
    const member = memberIn(circle, { id: order.userId })!
    order.memberId = member.id
    if (!member.importUserId) order.reward = 0
    const { price, reward, importUserId, orderNum } = order
    const entry = { kind: 'other', orderNum } as const
    book({ ...entry, userId: importUserId, title: '邀请入群奖励', amount: reward })
    book({ ...entry, userId: circle.ownerId, title: '付费入群收入', amount: price - reward })
    settling.set(order, now() + (refundHours + 1) * hour)
  },
  pageOf: ({ circleId }) => circles.get(circleId) && `/pages/association/associationInviteJoin?circleId=${circleId}`,
})

/** From then on nobody gets the price back. */
const settling = deadline('joinOrderSettles', joinOrders, ({ orderNum }) => settleEntries(orderNum, 'credited'))

const orderOf = (member: Member) => joinOrders.where('memberId', member.id).at(0)

/** A membership that ends early costs nothing. The hub's button counts whole hours, too. */
const isEarly = ({ joinTime }: Member) => Math.floor((now() - joinTime) / hour) <= refundHours

/** Whether somebody has paid, and would get nothing back any more. */
export const isPaidForGood = (member: Member) => Boolean(orderOf(member)) && !isEarly(member)

/** Answers whether it was paid back. `why` is for whoever leaves by others' doing. */
export function payBackEntry(member: Member, why?: string) {
  const order = orderOf(member)
  if (!order || !isEarly(member)) return false
  if (why) giveBack(order, why)
  else payBack(order, order.price, '退款并退群')
  settleEntries(order.orderNum, 'void')
  order.isPaidBack = true
  return true
}
