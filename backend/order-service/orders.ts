import type { OrderRef, PayChannel } from '@/api/records/order'
import { toYuan, type Cents } from '@/lib/money'
import { tellUser } from '../common-service/systemMessages'
import { Refusal, Reply } from '../reply'
import { users, type User } from '../user-service/users'
import { now, table, type Table } from '../world'

export interface Order {
  id: number
  orderNum: string
  userId: number
  /** What was to be bought, as it was called then. */
  title?: string
  /** Due at once: 0 for goods that are paid on delivery. */
  price: Cents
  payChannels: PayChannel
  /** Otherwise the payment is only simulated. */
  isOnline: boolean
  createTime: number
  /** 0 until the money has come. */
  payTime: number
}

interface Rules<Row> {
  /** What follows from the order alone, such as a deadline for its payment. */
  placed?(order: Row): void
  /** What follows from the payment. It follows once, however often the payment is reported. */
  paid(order: Row): void
  /** Why the order can't be paid any more, if so. Money that still comes is paid back. */
  closed?(order: Row): string | undefined
  /** Money has come all the same, and gone back. */
  late?(order: Row): void
  /** Where whoever gets money back reads more. */
  pageOf?(order: Row): string | undefined
}

export type OrderKind<Bought> = Table<Order & Bought> & Rules<Order & Bought> & { name: string }

const kinds = new Map<string, OrderKind<object>>()

/** A table of orders that say what was bought, and what comes of it. */
export function orderKind<Bought extends object>(name: string, rules: Rules<Order & Bought>): OrderKind<Bought> {
  const kind = Object.assign(table<Order & Bought>(name, '订单不存在'), rules, { name })
  kinds.set(name, kind as unknown as OrderKind<object>)
  return kind
}

/** An order of any kind, by its number. */
export function orderWith(orderNum: string) {
  for (const kind of kinds.values()) {
    const [order] = kind.where('orderNum', orderNum)
    if (order) return { order, kind }
  }
  throw new Refusal('订单不存在')
}

const countOrders = () => [...kinds.values()].reduce((count, { rows }) => count + rows.length, 0)

/** Why an order can't be paid any more, if so. Nobody who has closed their account would get what they paid for. */
const whyClosed = ({ order, kind }: ReturnType<typeof orderWith>) =>
  kind.closed?.(order) ?? (users.existing(order.userId).phone ? undefined : '账号已注销')

/** Refuses to pay what is paid, or for what has ended. */
export function refuseUnlessOpen({ order, kind }: ReturnType<typeof orderWith>) {
  const reason = order.payTime ? '订单已支付' : whyClosed({ order, kind })
  if (reason) throw new Refusal(reason)
}

export type Sale<Bought> = Bought & Pick<Order, 'price' | 'title'>

/** Enters an order; `sell` does so for the call that saves one. */
export function placeOrder<Bought>(kind: OrderKind<Bought>, user: User, payChannels: PayChannel, sale: Sale<Bought>) {
  const row: Omit<Order, 'id'> = {
    orderNum: `${now()}${String(countOrders() % 10_000).padStart(4, '0')}`,
    userId: user.id,
    payChannels,
    isOnline: paymentMode().isOnline,
    createTime: now(),
    payTime: 0,
    ...sale,
  }
  const order = kind.add(row as Parameters<typeof kind.add>[0])
  kind.placed?.(order)
  return order
}

/** What the app gets for an order that is saved: the message tells it how to pay. */
export const saved = ({ id, orderNum, isOnline }: Order): Reply<OrderRef> =>
  new Reply({ orderId: id, orderNum }, { message: isOnline ? 'online' : '测试服支付' })

const modes = table<{ id: number; isOnline: boolean; arrives: string }>('paymentMode')
/** How payments go in this world: simulated or online, at once or late. */
export const paymentMode = () => modes.rows[0] ?? { isOnline: false, arrives: 'now' }
export const setPaymentMode = (changes: Omit<ReturnType<typeof paymentMode>, 'id'>) =>
  Object.assign(modes.rows[0] ?? modes.add(changes), changes)

/** Money that went back the way it came. */
export const refunds = table<{ id: number; orderNum: string; amount: Cents; reason: string; time: number }>('refunds')

/** Sends money back to whoever paid an order. */
export const payBack = ({ orderNum }: Order, amount: Cents, reason: string) =>
  refunds.add({ orderNum, amount, reason, time: now() })

/** The whole price goes back to whoever paid it, without their doing: they read for what, why, and where more stands. */
export function giveBack(order: Order, reason: string) {
  const { userId, price, title = '' } = order
  if (price) payBack(order, price, reason)
  const bought = reason.includes(title) ? '' : `为“${title}”`
  const message = price ? `您${bought}支付的 ${toYuan(price)} 元将原路退回：${reason}。` : `${reason}。`
  const jumpUrl = orderWith(order.orderNum).kind.pageOf?.(order)
  tellUser(userId, { title: price ? '退款通知' : '订单已关闭', message, jumpUrl })
}

/** The money for an order has come. */
export function settle(orderNum: string) {
  const { order, kind } = orderWith(orderNum)
  const isKnown = order.payTime || refunds.where('orderNum', orderNum).length
  if (isKnown || paymentMode().arrives === 'never') return
  const reason = whyClosed({ order, kind })
  if (reason) {
    giveBack(order, reason)
    return kind.late?.(order)
  }
  order.payTime = now()
  kind.paid(order)
}
