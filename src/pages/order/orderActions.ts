import { accepted } from '@/api/accepted'
import type { GoodsOrderRow } from '@/api/records/order'
import { cancelOrder, confirmReceivingGoods } from '@/api/order-service'
import { openPage } from '@/app/navigation'
import { useAction } from '@/composables/useAction'
import { isConfirmed, showTipsModel } from '@/lib/tips'

interface Host {
  /** The order has changed. */
  changed(): unknown
  /** It is cancelled. */
  cancelled?(): unknown
  /** 1: the order's own page, which wants to hear of its review. */
  type?: 1
}

/** What a buyer does with an order, in the list and on its own page. */
export function useOrderActions({ changed, cancelled, type }: Host) {
  const cancel = useAction(async ({ id: orderId }: GoodsOrderRow) => {
    if (!(await isConfirmed('是否取消订单？'))) return
    await accepted(cancelOrder({ orderId })).catch(outdated)
    showTipsModel('取消成功')
    await aMoment()
    changed()
    cancelled?.()
  })
  const receive = useAction(async (order: GoodsOrderRow) => {
    if (!(await isConfirmed('是否确认收货？'))) return
    await accepted(confirmReceivingGoods({ orderId: order.id })).catch(outdated)
    showTipsModel('确认收货成功', 'success')
    await aMoment()
    changed()
    openReview(order, type)
  })

  /** Another phone or the clock was quicker: what stands here isn't so any more. */
  function outdated(refusal: unknown): never {
    changed()
    throw refusal
  }

  /** Long enough to read what has been done. */
  const aMoment = () => new Promise((done) => setTimeout(done, 1000))
  return { cancel: cancel.run, receive: receive.run }
}

export const openTracking = (orderId: number) =>
  openPage('/pages/order/expressDetail', { orderId: JSON.stringify(orderId) })

export const openReturnTracking = (goodsOrderRefundId: string) =>
  openPage('/pages/order/expressDetail', { goodsOrderRefundId: JSON.stringify(goodsOrderRefundId) })

/** The platform itself, which sells the goods that bring a membership, has no shop to look around in. */
export const openShop = ({ shopId }: GoodsOrderRow) => shopId !== 1 && openPage('/pages/shop/otherIndex', { shopId })

export const openReview = ({ id: orderId, goodsItemList }: GoodsOrderRow, type?: 1) =>
  openPage('/pages/order/appraise', { parmas: { orderId, goodsItemList, type } })
