/*
 * Opens a shop for user 1002 with a single item, which user 1003 buys and pays for; nothing is
 * shipped.
 */
import { newShop } from '../../shop-service/shops'
import { addresses } from '../../order-service/addresses'
import { goodsOrders } from '../../order-service/goodsOrders'
import { placeOrder, settle } from '../../order-service/orders'
import { purchase } from '../../order-service/purchase'
import { users } from '../../user-service/users'
import { putOnSale } from '../goods'

const picture = 'bucket://demo/photos/coffee.jpg'

/** A sale that waits for its parcel, in a shop that hasn't said where goods can be returned to. */
export default function () {
  // This is the shop's own address. The takeAddress that './orders' gives its shop is left out
  // here on purpose of the case.
  newShop({
    id: 2002,
    userId: 1002,
    shopName: '禾木咖啡',
    logo: picture,
    province: '浙江省',
    city: '杭州市',
    area: '西湖区',
    address: '龙井路 1 号',
  })
  const item = putOnSale({
    id: 200201,
    shopId: 2002,
    title: '禾木马克杯',
    coverImage: picture,
    preferentialPrice: 8900,
    originalPrice: 10800,
  })
  const buyer = users.existing(1003)
  const { id: expressId } = addresses.add({
    userId: buyer.id,
    userName: '陈雨',
    phone: buyer.phone,
    province: '上海市',
    city: '上海市',
    area: '徐汇区',
    address: '武康路 376 号',
    isDefault: 1,
  })
  // The item comes in one kind, so its first sku is the only choice, and reading the id from it
  // avoids a fixed number.
  const wish = { goodsId: item.id, goodsSkuId: item.skus[0].id, expressId, num: 1 }
  const sale = purchase({ ...wish, payType: 0, liveId: 0, shareUserId: 0 }, buyer)
  // Paid but never moved on, so the order stays where settle leaves it.
  settle(placeOrder(goodsOrders, buyer, 'xcx', sale).orderNum)
}
