import type { GoodsOrder, OrderStatus } from '@/api/records/order'
import { JumpType } from '@/api/records/push'
import type { Id } from '@/api/records/user'
import { tellUser } from '../common-service/systemMessages'
import { deadline } from '../deadlines'
import { goods } from '../goods-service/goods'
import { moveStock } from '../goods-service/skus'
import { book, settleEntries, settleReturn, sharesOf } from '../pay-service/ledger'
import { pushToUser } from '../pushes'
import { Refusal } from '../reply'
import { bookCommissions } from '../shop-service/commissions'
import { ownShop, shops } from '../shop-service/shops'
import { inOrder } from '../sorted'
import { whenClosed } from '../user-service/closing'
import { users, type User } from '../user-service/users'
import { day, now } from '../world'
import { salesIn, type GoodsOrderRecord, type GoodsPurchase } from './goodsPurchase'
import { giveBack, orderKind, payBack } from './orders'

/** Ways of selling goods that differ from a shop's own. */
interface Seller {
  /** Why it can't be paid any more, if so. */
  closed?(order: GoodsOrderRecord): string | undefined
  /** Where a payment leads, unless the goods can be shipped now. */
  paid?(order: GoodsOrderRecord): OrderStatus | void
  /** Money for a closed order went back. */
  late?(order: GoodsOrderRecord): void
  /** Takes back what was never sold. */
  restock(order: GoodsOrderRecord): void
  /** Hears of every further step, and of goods that were returned. */
  moved?(order: GoodsOrderRecord, isReturned?: boolean): void
  /** What the order says beyond all others. */
  shown?(order: GoodsOrderRecord): Partial<GoodsOrder>
}

export const sellers: Record<string, Seller> = {
  shop: {
    paid: bookCommissions,
    restock: ({ goodsId, goodsSkuId, goodsNum }) => moveStock(goodsId, goodsSkuId, goodsNum),
    moved(order, isReturned) {
      if (isReturned || order.status === 11) order.staffTeamId = undefined
    },
  },
}
/** An area that sells goods in its own way says what becomes of their stock. */
export const seller = (name: string, rules: Seller) => void (sellers[name] = rules)

/**
 * How long an order stays as it is, in days, and what becomes of it then. With the deadlines of a refund it has ended
 * within 30 days: by then every login has. Only its buyer says that goods have come.
 */
const patience: Partial<Record<OrderStatus, { days: number; then: OrderStatus }>> = {
  0: { days: 1 / 48, then: 10 },
  1: { days: 7, then: 11 },
  3: { days: 7, then: 8 },
  4: { days: 7, then: 8 },
}

const closed: Partial<Record<OrderStatus, string>> = {
  7: '拼团失败，无法支付',
  9: '订单已取消',
  10: '订单超时未付款，已取消',
  11: '订单已关闭',
}

/** Nothing was sold after all. */
export const hasFallenThrough = ({ status }: GoodsPurchase) => status in closed

/** The sale of goods, from the payment to their completion. */
export const goodsOrders = orderKind<GoodsPurchase>('goodsOrders', {
  placed: entered,
  paid(order) {
    const next = sellers[order.source].paid?.(order) ?? 1
    const { price, orderNum, shopId } = order
    const amount = price - sharesOf(orderNum)
    book({ userId: shops.existing(shopId).userId, kind: 'shop', title: '商品销售收入', amount, orderNum })
    move(order, [0], next)
  },
  closed: (order) => closed[order.status] ?? sellers[order.source].closed?.(order),
  late: (order) => sellers[order.source].late?.(order),
  pageOf: ({ id }) => `/pages/order/orderDetail?orderId=${id}`,
})

const ending = deadline('goodsOrderEnds', goodsOrders, (order) => {
  const { id, status, title, price, shopId } = order
  const { days, then } = patience[status]!
  if (status === 1) {
    const message = `“${title}”超过${days}天未发货，订单已关闭${price ? '，货款已退给买家' : ''}。`
    const jumpUrl = `/pages/order/sellOrderDetail?orderId=${id}`
    tellUser(shops.existing(shopId).userId, { title: '订单已关闭', message, jumpUrl })
  }
  move(order, [status], then)
})

/** Why an order that was paid comes to nothing, for its buyer's eyes. */
function failureOf(order: GoodsOrderRecord) {
  if (order.status === 11) return `商家未发货，“${order.title}”的订单已关闭`
  return `“${order.title}”拼团失败，${sellers[order.source].closed?.(order) ?? '没有人参团'}`
}

/** Every step of an order, refused where it doesn't stand at one of `from`. */
export function move(order: GoodsOrderRecord, from: OrderStatus[], to: OrderStatus) {
  if (!from.includes(order.status)) throw new Refusal('订单状态已变化，请刷新后再试')
  order.status = to
  entered(order)
}

function entered(order: GoodsOrderRecord) {
  const { status, shopId, source, userId, id: orderId, title } = order
  // A review changes nothing about the day on which an order is completed.
  if (status !== 4) setEnd(order)
  if (status === 1) {
    const item = goods.get(order.goodsId)
    if (item) item.salesNum += order.goodsNum
    pushToUser(shops.existing(shopId).userId, {
      jumpType: JumpType.soldOrder,
      orderId,
      title: '您有新的订单待发货',
      body: title,
    })
  }
  if (status === 2)
    pushToUser(userId, { jumpType: JumpType.boughtOrder, orderId, title: '您的订单已发货', body: title })
  if (hasFallenThrough(order)) {
    sellers[source].restock(order)
    if (order.payTime || order.payType) giveBack(order, failureOf(order))
    settleEntries(order.orderNum, 'void')
  }
  if (status === 8) settleEntries(order.orderNum, 'credited')
  sellers[source].moved?.(order)
  if (status === 2 && !users.existing(userId).phone) move(order, [2], 3)
}

/** Nobody is there any more to ship what was ordered, or to say that it has come: its seller would wait for the money. */
whenClosed(({ id }) => {
  goodsOrders.rows
    .filter(({ status, shopId }) => status <= 1 && shops.existing(shopId).userId === id)
    .forEach((order) => move(order, [order.status], 11))
  goodsOrders
    .where('userId', id)
    .filter(({ status }) => status === 2)
    .forEach((order) => move(order, [2], 3))
})

/** The goods are back, and their price goes to the buyer. */
export function takeBack(order: GoodsOrderRecord) {
  const amount = salesIn(order)
  payBack(order, amount, '退货退款')
  settleReturn(order.orderNum, order.price - amount)
  sellers[order.source].moved?.(order, true)
  return amount
}

function setEnd(order: GoodsOrderRecord) {
  const { days } = patience[order.status] ?? {}
  if (!days) return ending.callOff(order)
  order.until = now() + days * day
  ending.set(order, order.until)
}

/** The latest one first: what a world begins with isn't kept in its order. */
export const latestFirst = (orders: GoodsOrderRecord[]) => inOrder(orders.reverse(), ({ createTime }) => -createTime)

/** For the buyer and for the shop's owner. */
export function orderFor(user: User, orderId: Id) {
  const order = goodsOrders.existing(orderId)
  if (order.userId !== user.id) ownShop(user, order.shopId)
  return order
}

/** An order of the caller's; all others are refused. */
export function ownOrder(user: User, orderId: Id) {
  const order = goodsOrders.existing(orderId)
  if (order.userId !== user.id) throw new Refusal('订单不存在')
  return order
}
