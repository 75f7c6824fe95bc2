/*
 * Answers the buyer's calls about goods orders: placing, reading, listing, cancelling, receiving
 * and reviewing them. Changes of state go through `move`, which refuses an order that isn't where
 * the step begins. A step that was already done is answered as done, since a phone may ask again
 * after a lost answer.
 */
import {
  cancelOrder,
  confirmReceivingGoods,
  getOrderInfo,
  getUserEvaluatedList,
  getUserOrderList,
  orderEvaluate,
  saveGoodsOrder,
} from '@/api/order-service'
import type { OrderStatus } from '@/api/records/order'
import { answerUser } from '../call'
import { checked, is, type Check } from '../checks'
import { goodsAppraises } from '../goods-service/appraises'
import { page, Refusal } from '../reply'
import { isSentBefore } from '../sentBefore'
import type { User } from '../user-service/users'
import { now } from '../world'
import { goodsOrders, latestFirst, move, orderFor, ownOrder } from './goodsOrders'
import { purchase } from './purchase'
import { sell } from './sell'
import { shownOrder } from './shownOrder'

sell(
  saveGoodsOrder,
  goodsOrders,
  2,
  {
    goodsId: is.id,
    goodsSkuId: is.id,
    expressId: is.id,
    payType: is.oneOf([0, 1]),
    num: is.whole('数量', 1, 9999),
    liveId: is.optional(is.id, 0),
    shareUserId: is.optional(is.id, 0),
  },
  purchase,
)

answerUser(getOrderInfo, ({ orderId }, user) => shownOrder(orderFor(user, orderId)))

const boughtBy = ({ id }: User, states?: OrderStatus[]) =>
  latestFirst(goodsOrders.where('userId', id).filter(({ status }) => !states || states.includes(status)))

/** The states that each tab shows; the first one shows all. */
const tabs: (OrderStatus[] | undefined)[] = [undefined, [0], [6], [1], [2]]
// The tab's number is the index: type 2 shows the orders at 6, type 3 those at 1.
answerUser(getUserOrderList, ({ type, toPage }, user) => page(boughtBy(user, tabs[Number(type)]), toPage, shownOrder))
answerUser(getUserEvaluatedList, ({ toPage }, user) => page(boughtBy(user, [3]), toPage, shownOrder))

/** A step that the buyer takes. Whoever heard no answer takes it once more. */
const stepOf = (call: typeof cancelOrder, from: OrderStatus, to: OrderStatus) =>
  answerUser(call, ({ orderId }, user) => {
    const order = ownOrder(user, orderId)
    // Cancelling leads from 0 to 9: an order at 9 is left alone, and one at 1, already paid, is
    // refused by `move`.
    if (order.status !== to) move(order, [from], to)
  })
stepOf(cancelOrder, 0, 9)
stepOf(confirmReceivingGoods, 2, 3)

/** A phone tells fractions of a second. */
const seconds: Check<number> = (value) => is.whole('时长')(Math.round(Number(is.text('时长', 30)(value))))
/**
 * A time of 9.97 is kept as 10, and one that is left out stays undefined.
 */
const enclosure = is.record({ type: is.oneOf([0, 1]), url: is.video, time: is.optional(seconds, undefined) })
const appraise = is.record({
  goodsOrderItemId: is.id,
  starRating: is.whole('评分', 1, 5),
  content: is.encoded(is.optional(is.text('评价', 150))),
  enclosures: is.list(enclosure, 9),
})

answerUser(orderEvaluate, (fields, user) => {
  const order = ownOrder(user, fields.orderId)
  const { appraiseItems } = checked(fields, { appraiseItems: is.json(is.list(appraise)) })
  // An order has a single item, which goes by the order's own id; reviews of other ids are passed
  // over.
  const review = appraiseItems.find(({ goodsOrderItemId }) => goodsOrderItemId === order.id)
  if (!review) throw new Refusal('请先评价商品')
  const { goodsOrderItemId: _, ...said } = review
  const { goodsId, attributesDesc } = order
  // The time is left out here and added on storing, because it would differ when the same review
  // comes again.
  const written = { ...said, goodsId, attributesDesc, userId: user.id }
  // The answer that told so was lost.
  if (order.status === 4 && isSentBefore(goodsAppraises.where('goodsId', goodsId), written)) return
  // Moving first means that a refused order gets no review: only one at 3 passes, so a second,
  // different review fails.
  move(order, [3], 4)
  goodsAppraises.add({ ...written, time: now() })
})
