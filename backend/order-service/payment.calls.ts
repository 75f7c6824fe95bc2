import { setTimeout as wait } from 'node:timers/promises'
import { callWxXcxOrAlipayOrderPay, getOrderPayStatus, getOrderToken } from '@/api/order-service'
import type { PayParam } from '@/api/records/order'
import { backstage } from '../backstage'
import { answerUser } from '../call'
import { Refusal } from '../reply'
import type { User } from '../user-service/users'
import { now } from '../world'
import { mode, newToken, orders, settle } from './orders'

answerUser(getOrderToken, ({ type }, user) => {
  // Tokens for single records come with the records alone.
  if (typeof type !== 'number') throw new Refusal('订单类型有误')
  return newToken(user, type)
})

const orderOf = (user: User, orderNum: string) =>
  orders.rows.find((order) => order.orderNum === orderNum && order.userId === user.id)

answerUser(callWxXcxOrAlipayOrderPay, ({ orderNum }, user) => {
  const order = orderOf(user, orderNum)
  if (!order) throw new Refusal('订单不存在')
  if (order.isPaid) throw new Refusal('订单已支付')
  if (!mode().isOnline) {
    settle(order)
    return { param: '' }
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
  const isLate = mode().arrives === 'late'
  return async () => {
    if (isLate) await wait(3000)
    if (!orderOf(user, orderNum)?.isPaid) throw new Refusal('订单未支付')
  }
})

backstage(
  'payments',
  '支付环境',
  { online: '真实支付填 1，模拟支付填 0', arrives: '到账：now 立即，late 晚几秒，never 一直未到' },
  ({ online, arrives }) => void Object.assign(mode(), { isOnline: online === '1', arrives: arrives || 'now' }),
)

backstage('paid', '付款到账', { orderNum: '订单号' }, ({ orderNum }) => {
  const order = orders.rows.find((other) => other.orderNum === orderNum)
  if (order) settle(order)
})
