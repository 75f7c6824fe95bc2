/*
 * Plays out fifteen order histories for each of two buyers, one buyer per shop. A story is a list
 * of steps, each with its age in days; the order is placed just before the first step, then each
 * step runs under a clock set to its own age. Orders, payments and refunds go through the regular
 * service calls, so the stories have to follow the state changes those accept. At the end the
 * older system messages that this caused are removed.
 */
import type { ReturnParcel } from '@/api/records/order'
import { onSale } from '../../goods-service/goods'
import { systemMessages } from '../../common-service/systemMessages'
import { addressesOf } from '../../order-service/addresses'
import { goodsOrders, move } from '../../order-service/goodsOrders'
import type { GoodsOrderRecord } from '../../order-service/goodsPurchase'
import { placeOrder, settle } from '../../order-service/orders'
import { purchase } from '../../order-service/purchase'
import { accept, apply, cancel, receive, refuse, sendBack } from '../../order-service/refundCases'
import { users } from '../../user-service/users'
import { asOf, day, hour, now } from '../../world'

export const after = ['shops', 'visits']

const parcel: ReturnParcel = { expressName: '顺丰速运', expressCollectionId: 1, expressNum: 'SF1390275588642' }

/** An order and what became of it: each step with the days since. */
type Step = [ago: number, step: (order: GoodsOrderRecord) => unknown]

/**
 * Takes the shipping time from the current clock, so callers wrap it in asOf to date it. The order
 * has to be in state 1, which means paid first. The staff seed uses this too.
 */
export function sendOff(order: GoodsOrderRecord) {
  Object.assign(order, { parcel, shipTime: now() })
  move(order, [1], 2)
}

const pay: (ago: number) => Step = (ago) => [ago, ({ orderNum }) => settle(orderNum)]
const ship: (ago: number) => Step = (ago) => [ago, sendOff]
/**
 * First fixes the change of state, then takes the age: to(2, 3)(0.5) is a step that moves an order
 * from 2 to 3 half a day ago.
 */
const to =
  (from: 0 | 2 | 3, state: 3 | 4 | 9) =>
  (ago: number): Step => [ago, (order) => move(order, [from], state)]
const arrive = to(2, 3)
const praise = to(3, 4)
const callOff = to(0, 9)

const photo = ['bucket://demo/photos/cups.jpg']
/**
 * The refund is applied for and handed to next under the same clock. Without next it stays as
 * applied for.
 */
const returned = (ago: number, next: (refund: ReturnType<typeof apply>) => unknown = () => {}): Step => [
  ago,
  (order) => next(apply(order, 1, '收到的盖碗和图片不一样，杯口有一处磕碰，想退货。', photo)),
]

/** One order in every state, from the latest to the oldest. */
const stories: Step[][] = [
  [],
  [pay(0.3)],
  [pay(1.2), ship(0.8)],
  [pay(4), ship(3), arrive(0.5)],
  [pay(6), ship(5), arrive(2), praise(1)],
  [pay(5), ship(4), arrive(1), returned(0.4)],
  [pay(6), ship(5), arrive(2), returned(1.5, accept)],
  [
    ...[pay(7), ship(6), arrive(3)],
    returned(2.5, (refund) => {
      accept(refund)
      sendBack(refund, parcel)
    }),
  ],
  [
    ...[pay(9), ship(8), arrive(5)],
    returned(4, (refund) => {
      accept(refund)
      sendBack(refund, parcel)
      receive(refund)
    }),
  ],
  [pay(9), ship(8), arrive(5), returned(4, (refund) => refuse(refund, '商品签收时完好，磕碰不在保障范围内'))],
  [pay(9), ship(8), arrive(5), returned(4, cancel)],
  [pay(20), ship(19), arrive(16), praise(15)],
  [callOff(2)],
  [],
  [pay(12)],
]

function tell(buyerId: number, shopId: number) {
  const buyer = users.existing(buyerId)
  // The buyer needs at least one address and the shop at least one thing on sale; the code below
  // uses both without a check.
  const [address] = addressesOf(buyer)
  const shelf = onSale(shopId)
  // The oldest first, as it happened.
  for (const [place, steps] of [...stories.entries()].reverse()) {
    const item = shelf[place % shelf.length]
    // An order takes one or two pieces, so a stock above 1 covers either case.
    const sku = item.skus.find(({ stock }) => stock > 1)
    if (!sku) continue
    // The last unpaid one is long forgotten.
    const ago = steps[0]?.[0] ?? (place ? 10 : 0.005)
    const wish = { goodsId: item.id, goodsSkuId: sku.id, expressId: address.id, num: 1 + (place % 2) }
    // Set inside the asOf callback and read right after it, which works because asOf runs the
    // callback at once.
    let order!: GoodsOrderRecord
    // One more minute back puts the order before its first step. The newest story has no step and
    // an age of 0.005 days, so it is about eight minutes old.
    asOf(now() - ago * day - hour / 60, () => {
      order = placeOrder(goodsOrders, buyer, 'xcx', purchase({ ...wish, payType: 0, liveId: 0, shareUserId: 0 }, buyer))
    })
    // Ages have to fall from step to step within a story, or a later step would be dated before an
    // earlier one.
    for (const [since, step] of steps) asOf(now() - since * day, () => step(order))
  }
}

export default function () {
  // Remembers how many messages there were, so that the clean-up below leaves those of other seeds
  // alone.
  const known = systemMessages.rows.length
  tell(1002, 2001)
  tell(1001, 2002)
  // What became of older orders is no news.
  const news = systemMessages.rows.slice(known)
  // Works on a copy of the new rows, so removing from the table does not disturb the loop.
  news.filter(({ time }) => time < now() - day).forEach(systemMessages.remove)
}
