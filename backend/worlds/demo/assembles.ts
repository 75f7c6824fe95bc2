/*
 * Offers the goods on sale for buying in twos, then opens four teams. Each assemble gets its own
 * copies of the goods' skus with a separate price and stock. `lead` orders from such a copy at a
 * past moment and settles the order, so the assembles must be stored before any team is opened.
 */
import { assembles, collectedAssembles } from '../../assemble-service/assembles'
// Without it, nobody would know how goods are sold to two.
import '../../assemble-service/teams'
import { goods } from '../../goods-service/goods'
import { withIds } from '../../goods-service/skus'
import { addressesOf } from '../../order-service/addresses'
import { goodsOrders } from '../../order-service/goodsOrders'
import { placeOrder, settle } from '../../order-service/orders'
import { orderOf } from '../../order-service/purchase'
import { shops } from '../../shop-service/shops'
import { users } from '../../user-service/users'
import { asOf, day, hour, now } from '../../world'

export const after = ['orders']

/** Opens a team, so many days ago; without a partner it fails once its time is up. */
function lead(buyerId: number, assembleId: number, ago: number) {
  // The buyer needs at least one address and the assemble one sku in stock, otherwise this fails.
  // 200107 therefore can't be used here, as all its skus are set to 0.
  const buyer = users.existing(buyerId)
  const assemble = assembles.existing(assembleId)
  const [address] = addressesOf(buyer)
  const item = goods.existing(assemble.goodsId)
  const sku = assemble.skus.find(({ stock }) => stock > 0)!
  const { cashback, one, two } = assemble
  const terms = { expressId: address.id, num: 1, payType: 0 as const, liveId: 0, shareUserId: 0 }
  asOf(now() - ago * day, () => {
    const order = orderOf({ item, sku, price: sku.originalPrice }, terms, buyer)
    // The order keeps the terms of the assemble as they are now: its cashback and both shares are
    // copied in. teamId 0 stands for a team that doesn't exist yet.
    const promised = { id: assembleId, type: 1 as const, teamId: 0, cashback, one, two, note: '' }
    const placed = placeOrder(goodsOrders, buyer, 'xcx', { ...order, source: 'assemble', assemble: promised })
    // One piece, matching num 1 in the terms.
    sku.stock--
    settle(placed.orderNum)
  })
}

export default function () {
  for (const item of goods.rows.filter(({ isOnSale, shopId }) => isOnSale && shopId !== 1)) {
    // Copies, so that selling to teams leaves the stock of the goods themselves alone. The
    // preferential price becomes the starting price here.
    const cards = item.skus.map((sku) => ({ ...sku, originalPrice: sku.preferentialPrice, stock: 20 }))
    // One is sold out.
    if (item.id === 200107) cards.forEach((sku) => (sku.stock = 0))
    assembles.add({
      ...withIds(item.skuProperty, cards),
      userId: shops.existing(item.shopId).userId,
      goodsId: item.id,
      cashback: 15,
      one: 8,
      two: 3,
      days: item.id % 2 ? 2 : 1,
      salesNum: item.id % 60,
      isOver: false,
    })
  }
  const others = assembles.rows.filter(({ userId }) => userId !== 1001)
  others.slice(0, 3).forEach((assemble) => collectedAssembles.add(assemble, { id: 1001 }))
  const of = (goodsId: number) => assembles.rows.find((assemble) => assemble.goodsId === goodsId)!.id
  // The last argument is in days, so 0.4 is 9.6 hours and 10 / 24 is ten. Odd goods ids have
  // `days` 2 and even ones 1: the first and third teams are still younger than that, while the
  // second, at five days, and the fourth, at five days and an hour, are older.
  lead(1002, of(200101), 0.4)
  lead(1002, of(200103), 5)
  lead(1001, of(200201), 10 / 24)
  lead(1001, of(200202), (5 * day + hour) / day)
}
