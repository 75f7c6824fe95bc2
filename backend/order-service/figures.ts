/*
 * Counts a user's purchases by status, their unfinished refund cases, and the orders that their
 * shop has yet to ship.
 */
import type { OrderStatus } from '@/api/records/order'
import { goodsOrders } from './goodsOrders'
import { refundCases } from './refundCases'

/** What waits for somebody who buys and sells, for the me tab. */
export function orderFiguresOf({ id, shopId }: { id: number; shopId: number }) {
  const orders = goodsOrders.where('userId', id)
  const bought = (state: OrderStatus) => orders.filter(({ status }) => status === state).length
  // A case at step 3 or beyond is left out. The others are turned into their orders, which tell
  // whose purchase it was.
  const open = refundCases.rows.filter(({ step }) => step < 3).map(({ orderId }) => goodsOrders.existing(orderId))
  return {
    toBePaidNum: bought(0),
    waitingGroupNum: bought(6),
    toBeDeliveredNum: bought(1),
    toBeReceivedNum: bought(2),
    withEvaluationNum: bought(3),
    refundAfterSaleNum: open.filter(({ userId }) => userId === id).length,
    salesOrderNum: goodsOrders.where('shopId', shopId).filter(({ status }) => status === 1).length,
  }
}
