import type { OrderRef, OrderTokenType, Purchase } from '@/api/records/order'
import type { Id } from '@/api/records/user'
import type { Call } from '@/api/service'
import { answerUser } from '../call'
import { checked, is, type ChecksOf } from '../checks'
import { Refusal } from '../reply'
import type { User } from '../user-service/users'
import { orderWith, placeOrder, refuseUnlessOpen, saved, type OrderKind, type Sale } from './orders'
import { recordPurpose, tokenOf } from './tokens'

/**
 * Sells something: answers the call that saves an order. `orderKind` says what such an order holds and what comes of
 * its payment; `endOffers` sees to it that nobody pays a price that has changed unseen. On the page `PaySheet` asks how
 * to pay, and `usePayment` does the rest. The shortest example is user-service/points.calls.ts.
 *
 * `token` is the type of token that it takes, or names the field for the record that hands one over. The price comes
 * from whoever sells, never from the call.
 */
export function sell<Fields extends Purchase, Wish extends object, Bought extends object>(
  call: Call<Fields, OrderRef>,
  kind: OrderKind<Bought>,
  token: OrderTokenType | (keyof NoInfer<Wish> & string),
  checks: ChecksOf<Fields, Wish>,
  offer: (wish: Wish, user: User) => Sale<NoInfer<Bought>>,
) {
  answerUser(call, (fields, user) => {
    const { orderToken, payChannels } = checked<Purchase, Purchase>(fields, {
      orderToken: is.text('令牌', 100),
      payChannels: is.oneOf(['xcx', 'zfb']),
    })
    const wish = checked(fields, checks)
    const purpose = typeof token === 'number' ? token : recordPurpose(kind, wish[token] as Id)
    const used = tokenOf(user, orderToken, purpose)
    const text = JSON.stringify(wish)
    if (!used.orderNum) {
      const order = placeOrder(kind, user, payChannels, offer(wish, user))
      Object.assign(used, { orderNum: order.orderNum, wish: text })
      return saved(order)
    }
    // Its answer was lost, or the payment put off: a second order would be one too many.
    if (used.wish !== text) throw new Refusal('刚才的订单已提交，再次提交会另下一单')
    const found = orderWith(used.orderNum)
    refuseUnlessOpen(found)
    found.order.payChannels = payChannels
    return saved(found.order)
  })
}
