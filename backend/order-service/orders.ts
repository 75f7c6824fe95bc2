import { randomUUID } from 'node:crypto'
import type { OrderRef, OrderTokenType, PayChannel } from '@/api/records/order'
import { Refusal, Reply } from '../reply'
import type { User } from '../user-service/users'
import { now, table } from '../world'

/** What a token is good for: a type of order, or one record that hands it over, as "join 12". */
type Purpose = OrderTokenType | string

const tokens = table<{ id: number; token: string; userId: number; purpose: Purpose }>('orderTokens')

export const newToken = (user: User, purpose: Purpose) =>
  tokens.add({ token: randomUUID(), userId: user.id, purpose }).token

function spendToken(user: User, token: string, purpose: Purpose) {
  const found = tokens.rows.find((other) => other.token === token)
  if (found?.userId !== user.id || found.purpose !== purpose) throw new Refusal('订单已失效，请重新下单')
  tokens.remove(found)
}

interface Order {
  id: number
  orderNum: string
  userId: number
  /** Whose effect it has once it is paid. */
  kind: string
  /** What was bought, for that effect. */
  subjectId: number
  /** In yuan. */
  price: number
  payChannels: PayChannel
  isPaid: boolean
}

export const orders = table<Order>('orders')

const modes = table<{ id: number; isOnline: boolean; arrives: string }>('paymentMode')
export const mode = () => modes.rows[0] ?? modes.add({ isOnline: false, arrives: 'now' })

/** The price comes from whoever sells, never from the call. */
export function placeOrder(
  user: User,
  { orderToken, payChannels }: { orderToken: string; payChannels: PayChannel },
  purpose: Purpose,
  sale: Pick<Order, 'kind' | 'subjectId' | 'price'>,
): Reply<OrderRef> {
  spendToken(user, orderToken, purpose)
  const { id, orderNum } = orders.add({
    orderNum: `${now()}${String(orders.rows.length % 10_000).padStart(4, '0')}`,
    userId: user.id,
    payChannels,
    isPaid: false,
    ...sale,
  })
  return new Reply({ orderId: id, orderNum }, { message: mode().isOnline ? 'online' : '测试服支付' })
}

const effects = new Map<string, (order: Order) => void>()

/** What follows from the payment of a kind of order. It follows once, however often the payment is reported. */
export const whenPaid = (kind: string, effect: (order: Order) => void) => void effects.set(kind, effect)

export function settle(order: Order) {
  if (order.isPaid || mode().arrives === 'never') return
  order.isPaid = true
  effects.get(order.kind)?.(order)
}
