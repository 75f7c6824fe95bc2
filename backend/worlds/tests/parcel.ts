/*
 * Takes the world of './orders' and leads one purchase of user 1002 through placing, paying and
 * shipping.
 */
import { addresses } from '../../order-service/addresses'
import { goodsOrders, move } from '../../order-service/goodsOrders'
import { placeOrder, settle } from '../../order-service/orders'
import { purchase } from '../../order-service/purchase'
import { carriers } from '../../order-service/shipping'
import { users } from '../../user-service/users'
import { now } from '../../world'
import orders from './orders'

/** The second user's tea is on its way from the first one's shop. */
export default function () {
  orders()
  const buyer = users.existing(1002)
  // Relies on the address that orders() has added; without one the destructuring would throw.
  const [{ id: expressId }] = addresses.where('userId', buyer.id)
  // These ids are literals and have to match the goods that orders() puts on sale.
  const wish = { goodsId: 200101, goodsSkuId: 1008, expressId, num: 1 }
  const sale = purchase({ ...wish, payType: 0, liveId: 0, shareUserId: 0 }, buyer)
  const order = placeOrder(goodsOrders, buyer, 'xcx', sale)
  settle(order.orderNum)
  const { id: expressCollectionId, expressName } = carriers[0]
  Object.assign(order, { parcel: { expressCollectionId, expressName, expressNum: 'SF1' }, shipTime: now() })
  // Leaves state 1 for state 2, so the order has to be settled first.
  move(order, [1], 2)
}
