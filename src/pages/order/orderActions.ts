import { accepted } from '@/api/accepted'
import type { GoodsOrderRow } from '@/api/records/order'
import { cancelOrder, confirmReceivingGoods } from '@/api/order-service'
import { openPage } from '@/app/navigation'
import { useAction } from '@/composables/useAction'
import { isConfirmed, showTipsModel } from '@/lib/tips'

/** What a buyer does with an order, in the list and on its own page. */
export function useOrderActions(ended: { cancelled(): unknown; received(order: GoodsOrderRow): unknown }) {
  const cancel = useAction(async ({ id: orderId }: GoodsOrderRow) => {
    if (!(await isConfirmed('是否取消订单？'))) return
    await accepted(cancelOrder({ orderId }))
    showTipsModel('取消成功')
    await wait()
    ended.cancelled()
  })
  const receive = useAction(async (order: GoodsOrderRow) => {
    if (!(await isConfirmed('是否确认收货？'))) return
    await accepted(confirmReceivingGoods({ orderId: order.id }))
    showTipsModel('确认收货成功', 'success')
    await wait()
    ended.received(order)
  })
  return { cancel: cancel.run, receive: receive.run }
}

/** Long enough to read what has been done. */
const wait = () => new Promise((done) => setTimeout(done, 1000))

export const openTracking = (orderId: number) =>
  openPage('/pages/order/expressDetail', { orderId: JSON.stringify(orderId) })

/** `type` 1: the order's own page is open and wants to hear of the review. */
export const openReview = ({ id: orderId, goodsItemList }: GoodsOrderRow, type?: 1) =>
  openPage('/pages/order/appraise', { parmas: { orderId, goodsItemList, type } })
