/*
 * Answers a buyer who needs an order token, starts a payment or asks whether it has arrived. Both
 * payment calls find the order through ownOrder. A simulated order is settled within the call
 * itself; an online one only gets parameters, and its payTime stays 0 until settle runs, as the
 * `paid` action makes it do.
 */
import { setTimeout as wait } from 'node:timers/promises'
import { callWxXcxOrAlipayOrderPay, getOrderPayStatus, getOrderToken } from '@/api/order-service'
import type { PayParam } from '@/api/records/order'
import { toYuan } from '@/lib/money'
import { backstage } from '../backstage'
import { answerUser } from '../call'
import { checked, is } from '../checks'
import { Refusal } from '../reply'
import { dateTime } from '../time'
import type { User } from '../user-service/users'
import { now } from '../world'
import { orderWith, paymentMode, refunds, refuseUnlessOpen, setPaymentMode, settle } from './orders'
import { newToken } from './tokens'

answerUser(getOrderToken, (fields, user) => {
  // Tokens for single records come with the records alone.
  const { type } = checked(fields, { type: is.oneOf([0, 1, 2, 3, 5, 6, 7, 8, 9]) })
  return newToken(user, type)
})

function ownOrder(user: User, orderNum: string) {
  const found = orderWith(orderNum)
  // Worded like an unknown number, so nobody learns that someone else's order exists.
  if (found.order.userId !== user.id) throw new Refusal('订单不存在')
  return found
}

answerUser(callWxXcxOrAlipayOrderPay, ({ orderNum }, user) => {
  const found = ownOrder(user, orderNum)
  refuseUnlessOpen(found)
  const { order } = found
  // Goods paid on delivery have price 0 and no payTime, so refuseUnlessOpen can let them through,
  // and settle would mark them as paid.
  if (!order.price) throw new Refusal('该订单无需在线支付')
  if (!order.isOnline) {
    settle(orderNum)
    return null
  }
  const param: PayParam = {
    timeStamp: String(Math.floor(now() / 1000)),
    nonceStr: String(order.id),
    wxPackage: orderNum,
    signType: 'MD5',
    paySign: '',
  }
  return { param: JSON.stringify(param) }
})

answerUser(getOrderPayStatus, ({ orderNum }, user) => {
  const isLate = paymentMode().arrives === 'late'
  return async () => {
    if (isLate) await wait(3000)
    if (ownOrder(user, orderNum).order.payTime) return
    // For a closed order settle records a refund and leaves payTime at 0, so this record tells
    // money that came too late from money that never came.
    const back = refunds.where('orderNum', orderNum).at(0)
    throw back ? new Refusal(`${back.reason}，款项将原路退回`, 1016) : new Refusal('订单未支付')
  }
})

backstage(
  'payments',
  '支付环境',
  { online: '真实支付填 1，模拟支付填 0', arrives: '到账：now 立即，late 晚几秒，never 一直未到' },
  ({ online, arrives }) => void setPaymentMode({ isOnline: online === '1', arrives: arrives || 'now' }),
)

backstage('paid', '付款到账', { orderNum: '订单号' }, ({ orderNum }) => settle(orderNum))

// The copy keeps reverse from turning the stored rows round.
backstage('refunds', '退款记录', {}, () =>
  [...refunds.rows].reverse().map(({ amount, time, ...refund }) => ({
    ...refund,
    amount: toYuan(amount),
    time: dateTime(time),
  })),
)
