import { gifts } from '../../goods-service/gifts'
import { addresses } from '../../order-service/addresses'
import { shops } from '../../shop-service/shops'
import shop from './shop'

/** The first shop can ship, the second user has an address to ship to, and honey brings a membership. */
export default function () {
  shop()
  Object.assign(shops.existing(2001), { userName: '林晓岚', phone: '13800000001', takeAddress: '杭州市龙井路 88 号' })
  gifts.add({ id: 200102, vipLevel: 1 })
  addresses.add({
    userId: 1002,
    userName: '周明远',
    phone: '13800000002',
    province: '上海市',
    city: '上海市',
    area: '徐汇区',
    address: '武康路 376 号',
    isDefault: 1,
  })
}
