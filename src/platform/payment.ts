import type { PayParam } from '@/api/records/order'
import { askPerson } from './askPerson'

/** Whoever sits in front of the browser pays, or doesn't. The backend hears of it as a payment service would report. */
const payInPerson =
  (service: string) =>
  async ({ wxPackage: orderNum }: PayParam) => {
    const isPaid = (await askPerson(service, `订单号 ${orderNum}`, ['付款', '取消', '支付失败'])) === '付款'
    if (isPaid) await fetch('/backstage/paid', { method: 'POST', body: JSON.stringify({ orderNum }) })
    return isPaid
  }

/** False: it failed, or the user thought better of it. */
export const payWithAlipay = payInPerson('支付宝')
/** Opens WeChat's own payment, in its mini program. */
export const payWithWeChat = payInPerson('微信支付')
