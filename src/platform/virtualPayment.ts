import { askPerson } from './askPerson'
import { virtualPhone } from './virtualPhone'

/** Whoever sits in front of the browser pays, or doesn't. The backend hears of it as a payment service would report. */
export async function payInPerson(service: string, orderNum: string) {
  const isPaid = (await askPerson(service, `订单号 ${orderNum}`, ['付款', '取消', '支付失败'])) === '付款'
  if (isPaid) await fetch('/backstage/paid', { method: 'POST', body: JSON.stringify({ orderNum }) })
  return isPaid
}

/** The mini program's payment page, in front of the app until the person comes back. */
export async function payInMiniProgram(orderNum: string) {
  virtualPhone.cover(true)
  await payInPerson('微信小程序', orderNum)
  virtualPhone.cover(false)
}
