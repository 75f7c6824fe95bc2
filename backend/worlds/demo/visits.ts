import { collectedGoods, goods } from '../../goods-service/goods'
import { addresses } from '../../order-service/addresses'
import { collectedShops, shops } from '../../shop-service/shops'
import { cardExchanges } from '../../user-service/relations'
import { collectedCards, users } from '../../user-service/users'

export const after = ['shops', 'messages']

/** What people know of each other, and what is theirs. */
export default function () {
  // One hides the card from strangers, another the middle of the phone number.
  users.existing(1014).isStrangerVisible = 1
  users.existing(1007).isHidePhoneIntermediate = 1
  for (const [userId, objUserId] of [
    [1001, 1003],
    [1005, 1001],
    [1001, 1016],
    [1002, 1019],
    [1024, 1002],
  ])
    cardExchanges.add({ userId, objUserId, state: 1, isNew: false })
  // Whom the demo accounts have brought to the app, members of each level among them.
  for (const id of [1005, 1009, 1012, 1015, 1016, 1020, 1021]) users.existing(id).recommendUserId = 1001
  for (const id of [1008, 1013, 1023, 1028]) users.existing(id).recommendUserId = 1002
  for (const id of [1003, 1004]) collectedCards.add(users.existing(id), { id: 1001 })

  const others = goods.rows.filter(({ shopId }) => shopId !== 2001)
  others.slice(0, 5).forEach((item) => collectedGoods.add(item, { id: 1001 }))
  for (const id of [2002, 2003, 2005]) collectedShops.add(shops.existing(id), { id: 1001 })

  const address = { province: '浙江省', city: '杭州市', area: '西湖区', isDefault: 1 as const }
  addresses.add({ ...address, userId: 1001, userName: '林晓岚', phone: '13800000001', address: '龙井路 88 号岚山茶舍' })
  addresses.add({
    ...address,
    area: '上城区',
    isDefault: 0,
    userId: 1001,
    userName: '林妈妈',
    phone: '13800001099',
    address: '清波街 12 号 3 单元 502',
  })
  addresses.add({
    userId: 1002,
    userName: '周明远',
    phone: '13800000002',
    isDefault: 1,
    province: '上海市',
    city: '上海市',
    area: '徐汇区',
    address: '武康路 376 号 2 楼',
  })
}
