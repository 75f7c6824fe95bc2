import { newShop, shops } from '../../shop-service/shops'
import { hire, teams } from '../../shop-service/staff'
import { addresses } from '../../order-service/addresses'
import { newUser, users } from '../../user-service/users'
import { putOnSale } from '../goods'

const picture = 'bucket://demo/photos/coffee.jpg'

/** A shop with goods, a manager whose team has one clerk, and somebody who might buy there. */
export default function () {
  const { id: shopId } = newShop({
    id: 2001,
    userId: 1001,
    shopName: '岚山茶业',
    logo: picture,
    takeAddress: '杭州市龙井路 88 号',
    shopownerCommission: 10,
    shopownerCommissionTow: 5,
    clerkCommission: 8,
  })
  const prices = { preferentialPrice: 9990, originalPrice: 12000 }
  putOnSale({ ...prices, id: 200101, shopId, title: '明前龙井', coverImage: picture, frankingPrice: 800 })
  const [manager, clerk] = [users.existing(1002), users.existing(1003)]
  const team = teams.add({ shopId, title: '春茶队', logo: picture })
  hire(manager, shops.existing(shopId))
  Object.assign(manager, { staffLevel: 2, shopTeamId: team.id })
  hire(clerk, shops.existing(shopId), team)

  const { id: userId, phone } = newUser({ phone: '13800000004', name: '白芷', registerState: 1 })
  const place = { province: '浙江省', city: '杭州市', area: '西湖区', address: '文三路 100 号' }
  addresses.add({ ...place, userId, userName: '白芷', phone, isDefault: 1 })
}
