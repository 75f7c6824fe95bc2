import type { RefundRecord, RefundStep, ReturnParcel } from '@/api/records/order'
import { toYuan } from '@/lib/money'
import { tellUser } from '../common-service/systemMessages'
import { deadline } from '../deadlines'
import { Refusal } from '../reply'
import { returnAddressOf, shops } from '../shop-service/shops'
import { day, now, table } from '../world'
import { goodsOrders, move as moveOrder, takeBack } from './goodsOrders'
import type { GoodsOrderRecord } from './goodsPurchase'

type Entry = Pick<RefundRecord, 'id' | 'status' | 'content'> & { time: number }

/** A buyer sends goods back and gets their price. */
interface RefundCase {
  id: number
  orderId: number
  /** Where it stands, for both sides. */
  step: RefundStep
  /** When it moves on by itself; 0: never. */
  until: number
  reasonId: number
  images: string[]
  /** Oldest first. */
  entries: Entry[]
}

export const refundCases = table<RefundCase>('refundCases', '该售后单不存在')

const casesOf = ({ id }: { id: number }) => refundCases.where('orderId', id)

/** What the buyer's order says of its goods: being returned, paid back, or neither. */
export function refundMark(order: GoodsOrderRecord) {
  const step = casesOf(order).at(-1)?.step ?? 5
  return step === 3 ? 1 : step < 3 ? 4 : 0
}

/** Whose turn it is, and what happens if they let the time pass, as they are told then. In days. */
const patience: Partial<
  Record<RefundStep, { days: number; of: 'buyer' | 'shop'; then(refund: RefundCase): void; missed: string }>
> = {
  0: { days: 2, of: 'shop', then: accept, missed: '两天内未处理，已自动同意退货。' },
  1: { days: 5, of: 'buyer', then: cancel, missed: '五天内未寄回商品，售后已关闭，不再退款。' },
  2: { days: 5, of: 'shop', then: receive, missed: '五天内未处理，已自动退款给买家。' },
}

const ending = deadline('refundEnds', refundCases, (refund) => {
  const { of, then, missed } = patience[refund.step]!
  then(refund)
  tell(refund, of, missed)
})

function write(refund: RefundCase, status: RefundRecord['status'], content: string | object = '') {
  const text = typeof content === 'string' ? content : JSON.stringify(content)
  refund.entries.push({ id: refund.id * 10 + refund.entries.length, status, content: text, time: now() })
}

/** Answers whether the case has moved. It hasn't if it was there: whoever heard no answer takes the step once more. */
function step(refund: RefundCase, from: RefundStep[], to: RefundStep) {
  if (!from.includes(refund.step)) {
    if (refund.step === to) return false
    throw new Refusal('售后状态已变化，请刷新后再试')
  }
  refund.step = to
  const { days = 0 } = patience[to] ?? {}
  refund.until = days && now() + days * day
  if (days) ending.set(refund, refund.until)
  else ending.callOff(refund)
  return true
}

const orderOf = ({ orderId }: RefundCase) => goodsOrders.existing(orderId)

/** Time runs for whoever comes next: they hear of it, and find the case. */
function tell(refund: RefundCase, side: 'buyer' | 'shop', message: string) {
  const { title, userId, shopId } = orderOf(refund)
  const [to, page] = side === 'buyer' ? [userId, 'refundDetails'] : [shops.existing(shopId).userId, 'sellRefundDetails']
  const jumpUrl = `/pages/order/${page}?goodsOrderRefundId=${refund.id}`
  tellUser(to, { title: '退款售后', message: `“${title}”：${message}`, isJump: 1, jumpUrl })
}

/** A buyer wants money back. */
export function apply(order: GoodsOrderRecord, reasonId: number, content: string, images: string[]) {
  moveOrder(order, [3], 5)
  order.refundNum++
  const refund = refundCases.add({ orderId: order.id, step: 0, until: 0, reasonId, images, entries: [] })
  step(refund, [0], 0)
  write(refund, 0, content)
  tell(refund, 'shop', '买家申请退货，两天内未处理将自动同意。')
  return refund
}

/** The shop agrees, and says where the goods go. */
export function accept(refund: RefundCase) {
  if (!step(refund, [0], 1)) return
  write(refund, 3, returnAddressOf(shops.existing(orderOf(refund).shopId)))
  tell(refund, 'buyer', '卖家已同意退货，请在五天内寄回并填写物流，逾期售后将关闭。')
}

/** Without a refund the order goes on, and its days start anew. */
const goOn = (refund: RefundCase) => moveOrder(orderOf(refund), [5], 3)

/** The shop refuses, with its reason. */
export function refuse(refund: RefundCase, reason: string) {
  if (!step(refund, [0], 4)) return
  write(refund, 2, reason)
  tell(refund, 'buyer', `卖家拒绝了退货申请。${reason && `原因：${reason}`}`)
  goOn(refund)
}

/** The buyer thinks better of it. */
export function cancel(refund: RefundCase) {
  if (!step(refund, [0, 1], 5)) return
  write(refund, 1)
  tell(refund, 'shop', '买家的退货申请已取消，订单继续。')
  goOn(refund)
}

/** The goods are on their way back. */
export function sendBack(refund: RefundCase, parcel: ReturnParcel) {
  // Whoever didn't learn so tells it once more.
  if (refund.step === 2) return changeParcel(refund, parcel)
  step(refund, [1], 2)
  write(refund, 4, parcel)
  tell(refund, 'shop', '买家已寄回商品，五天内未处理将自动退款。')
}

/** The buyer corrects how the goods travel. */
export function changeParcel(refund: RefundCase, parcel: ReturnParcel) {
  const sent = refund.entries.find(({ status }) => status === 4)
  if (refund.step !== 2 || !sent) throw new Refusal('售后状态已变化，请刷新后再试')
  sent.content = JSON.stringify(parcel)
}

/** The goods are back: their price returns to the buyer, the postage doesn't. */
export function receive(refund: RefundCase) {
  const order = orderOf(refund)
  if (!step(refund, [2], 3)) return
  write(refund, 5)
  const amount = toYuan(takeBack(order))
  write(refund, 6, { amount, expressFe: toYuan(order.expressFee) })
  tell(refund, 'buyer', `退款 ${amount} 元已原路退回。`)
}
