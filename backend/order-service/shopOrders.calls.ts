/*
 * Answers what sellers ask about the goods they have sold, and where parcels are. Lists run
 * through `soldBy` and changes through `soldOrder`, both of which call `ownShop` before going on.
 * Delivery moves an order from status 1 to 2 and stores the `parcel` and `shipTime` from which
 * `tracking` works out the stations. For refunds, both come from an entry of the case instead.
 */
import {
  deliverGoods,
  editOrderExpress,
  getExpressCollectionList,
  getGoodsOrderRefundLogistics,
  getOrderLogistics,
  getShopEvaluatedList,
  getShopOrderList,
} from '@/api/order-service'
import type { OrderStatus, ReturnParcel } from '@/api/records/order'
import type { Id } from '@/api/records/user'
import { parsed } from '@/lib/outside'
import { answerUser } from '../call'
import { page, Refusal } from '../reply'
import { readsLike } from '../sentBefore'
import { ownShop, returnAddressOf, shops } from '../shop-service/shops'
import type { User } from '../user-service/users'
import { now } from '../world'
import { goodsOrders, latestFirst, move, orderFor } from './goodsOrders'
import { refundCases } from './refundCases'
import { carriers, parcelOf, tracking } from './shipping'
import { shownOrder } from './shownOrder'

/**
 * An empty `key` leaves the list whole, as every string includes ''.
 */
function soldBy(user: User, shopId: Id, states: OrderStatus[], key = '') {
  const shop = ownShop(user, shopId)
  return latestFirst(
    goodsOrders
      .where('shopId', shop.id)
      .filter(({ status }) => states.includes(status))
      .filter(({ orderNum, title }) => orderNum.includes(key) || title.includes(key)),
  )
}

/**
 * By the `type` of the call: 3 lists status 6, while a 4 isn't here, falls back to [] and gives an
 * empty page.
 */
const sold: Record<number, OrderStatus[]> = { 1: [1], 2: [2], 3: [6] }
answerUser(getShopOrderList, ({ shopId, type, toPage, key }, user) =>
  page(soldBy(user, shopId, sold[Number(type)] ?? [], key), toPage, shownOrder),
)
/** Completed orders stand with the reviewed ones, or their seller would never see them again. */
answerUser(getShopEvaluatedList, ({ shopId, type, toPage, key }, user) =>
  page(soldBy(user, shopId, Number(type) === 1 ? [3] : [4, 8], key), toPage, shownOrder),
)

function soldOrder(user: User, orderId: Id) {
  const order = goodsOrders.existing(orderId)
  ownShop(user, order.shopId)
  return order
}

answerUser(deliverGoods, (fields, user) => {
  const order = soldOrder(user, fields.orderId)
  if (!returnAddressOf(shops.existing(order.shopId))) throw new Refusal('尚未完善店铺的退货地址', 2222)
  const isPickup = fields.takeWay === 1
  // Built before anything is written, so that a refusal from `parcelOf` leaves the order as it
  // was.
  const way = isPickup ? { takeWay: 1 as const } : { takeWay: 0 as const, parcel: parcelOf(fields) }
  // The answer that told so was lost.
  if (order.status === 2 && readsLike(order, way)) return
  // For a pickup the last source is `false`, which Object.assign skips: no `shipTime` is set.
  Object.assign(order, way, !isPickup && { shipTime: now() })
  move(order, [1], 2)
})

// `shipTime` stays, so the stations go on counting from the first dispatch. A pickup has no
// `parcel` to replace and is refused.
answerUser(editOrderExpress, (fields, user) => {
  const order = soldOrder(user, fields.orderId)
  if (order.status !== 2 || !order.parcel) throw new Refusal('订单状态已变化，请刷新后再试')
  order.parcel = parcelOf(fields)
})

answerUser(getExpressCollectionList, ({ key = '', toPage }) =>
  page(
    carriers.filter(({ expressName }) => expressName.includes(key)),
    toPage,
    (carrier) => carrier,
  ),
)

answerUser(getOrderLogistics, ({ orderId }, user) => {
  const { parcel, shipTime } = orderFor(user, orderId)
  // `deliverGoods` sets `shipTime` along with the parcel, hence the `!`.
  return parcel ? tracking(parcel, shipTime!) : null
})

answerUser(getGoodsOrderRefundLogistics, ({ goodsOrderRefundId }, user) => {
  const { orderId, entries } = refundCases.existing(goodsOrderRefundId)
  orderFor(user, orderId)
  // The first entry with status 4 holds the parcel as text, and its time counts as the dispatch.
  const sent = entries.find(({ status }) => status === 4)
  return sent ? tracking(parsed<ReturnParcel>(sent.content)!, sent.time) : null
})
