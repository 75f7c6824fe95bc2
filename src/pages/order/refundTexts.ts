import type { RefundStatus, RefundStep } from '@/api/records/order'

export type Side = 'buyer' | 'seller'

export function refundLabel(status: RefundStatus, side: Side) {
  const labels: Record<RefundStatus, string> = {
    0: side === 'buyer' ? '申请退货退款中' : '申请退货退款',
    1: '已退款',
    2: '退款失败',
    3: '取消退款',
    5: '超时不发货，自动退款',
    6: '超时未发货订单结束',
  }
  return labels[status] ?? ''
}

interface Road {
  steps: string[]
  /** So many of them are behind, the present one included. */
  done: number
}

const bars: Record<Side, { all: string[]; ahead: number; refused: string[]; cancelled: string[] }> = {
  buyer: {
    all: ['提交申请', '商家受理', '寄回货物', '商家收货', '完成退款'],
    ahead: 2,
    refused: ['提交申请', '商家受理', '退款失败'],
    cancelled: ['提交申请', '商家受理', '退款取消'],
  },
  seller: {
    all: ['申请退货退款', '等待寄回商品', '商品已寄出', '完成退款'],
    ahead: 1,
    refused: ['申请退货退款', '拒绝退款'],
    cancelled: ['申请退货退款', '等待寄回商品', '买家取消退款'],
  },
}

export function roadOf(step: RefundStep, side: Side): Road {
  const { all, ahead, refused, cancelled } = bars[side]
  if (step === 4) return { steps: refused, done: refused.length }
  if (step === 5) return { steps: cancelled, done: cancelled.length }
  return { steps: all, done: step + ahead }
}

/** The buyer's road before there is a case. */
export const firstStep: Road = { steps: bars.buyer.all, done: 1 }

/** What happens once the time is up, where that side's time runs. */
export const endings: Record<Side, Partial<Record<RefundStep, string>>> = {
  buyer: { 1: '，若未处理，即取消退货退款申请' },
  seller: { 0: '，若未处理，即自动同意买家申请', 2: '，若未处理，即自动确认收货，退回货款' },
}

/** What each entry of a case's history says first. */
export const entryTitles: Record<Side, string[]> = {
  buyer: [
    '申请退货退款',
    '因您取消退款，本次申请关闭',
    '退货审核未通过',
    '退货审核已通过，请将商品按照下列信息寄回商家，并填写物流单号',
    '物流已填写，等待商家收货',
    '退货商品已收到，退款处理中',
  ],
  seller: [
    '申请退货退款',
    '买家取消退款',
    '拒绝买家申请',
    '同意买家申请，等待买家寄出商品',
    '商品已寄出，请注意签收',
    '已确认收货，退款处理中',
  ],
}
