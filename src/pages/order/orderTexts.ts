import type { GoodsOrder, GoodsOrderRow, OrderStatus } from '@/api/records/order'

const labels: Record<OrderStatus, string> = {
  0: '待付款',
  1: '待发货',
  2: '待收货',
  3: '待评价',
  4: '已评价',
  5: '退款/售后',
  6: '待成团',
  7: '拼团失败',
  8: '交易完成',
  9: '订单取消(主动)',
  10: '订单取消(自动)',
  11: '交易失败',
}

/** An order's state in a list. */
export function statusLabel({ status, payType }: Pick<GoodsOrder, 'status' | 'payType'>) {
  const isOnDelivery = payType === 1 && [0, 1, 2, 3, 4, 5, 8].includes(status)
  return `${labels[status] ?? ''}${isOnDelivery ? '(货到付款)' : ''}`
}

/** What has become of goods that were sent back, by their own state; the others say nothing. */
export const refundMarks: Record<number, string> = { 1: '退款成功', 2: '退款成功', 4: '退款中', 5: '退款中' }

/** How many a group buy still waits for, where that is told. */
export const lacking = ({ differenceAssembleNum: num }: GoodsOrderRow) => (num ? `差${num}人，` : '')

/** How the goods reach their buyer, behind a state's title. */
const delivery = ({ payType, takeWay }: GoodsOrder) =>
  `(${payType === 1 ? '货到付款-' : ''}${takeWay === 1 ? '买家自提' : '物流发货'})`

interface StatusText {
  title: string
  line: string
}

const cancelled = { 9: '取消原因：用户手动取消', 10: '取消原因：超时未付款' }

/** What the head of an order says to its buyer. The time left to pay stands where the line has a gap: `…`. */
export function buyerStatus(order: GoodsOrder): StatusText | undefined {
  const received = '您的订单已签收，祝您购物愉快'
  const texts: Partial<Record<OrderStatus, [string, string]>> = {
    0: ['待支付', '您的订单还未支付，订单将…后取消'],
    1: [`等待商家发货${order.payType === 1 ? '(货到付款)' : ''}`, '请耐心等待'],
    2: [`商家已发货${delivery(order)}`, '您的订单正在配送中，请耐心等待'],
    3: [`待评价${delivery(order)}`, received],
    4: [`已评价${delivery(order)}`, received],
    6: ['待成团', `${lacking(order)}请尽快邀请好友参与拼团`],
    7: ['拼团失败', `${lacking(order)}时间已结束，付款金额已按照原路退回`],
    8: [`交易完成${delivery(order)}`, received],
    9: ['已取消', cancelled[9]],
    10: ['已取消', cancelled[10]],
    11: ['交易失败', '您的订单交易失败'],
  }
  return named(texts[order.status])
}

export function sellerStatus(order: GoodsOrder): StatusText | undefined {
  const texts: Partial<Record<OrderStatus, [string, string]>> = {
    1: [`等待商家发货${order.payType === 1 ? '(货到付款)' : ''}`, '请尽快发货，不然将影响曝光率'],
    2: [`商家已发货${delivery(order)}`, '已发货，等待买家收货'],
    3: [`待评价${delivery(order)}`, '买家已签收，等待买家评价'],
    4: [`已评价${delivery(order)}`, '买家已评价，订单完成'],
    6: ['买家已付款', '等待成团，成团后即可发货，成团失败即退款给用户'],
    7: ['拼团失败', '拼团时间结束，金额已原路返回给买家'],
    8: [`交易完成${delivery(order)}`, '订单完成'],
    9: ['已取消', cancelled[9]],
    10: ['已取消', cancelled[10]],
    11: ['交易失败', '您的订单交易失败'],
  }
  return named(texts[order.status])
}

const named = (texts?: [string, string]) => texts && { title: texts[0], line: texts[1] }

export function payWay({ payType, payChannels }: GoodsOrder) {
  if (payType === 1) return '货到付款'
  return { zfb: '支付宝支付', wx: '微信支付', xcx: '微信支付' }[payChannels] ?? ''
}
