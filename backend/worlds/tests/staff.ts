import { newShop, shops } from '../../shop-service/shops'
import { hire, teams } from '../../shop-service/staff'
import { users } from '../../user-service/users'
import { putOnSale } from '../goods'

const picture = 'bucket://demo/photos/coffee.jpg'

/** A shop with goods, and a manager whose team has one clerk. */
export default function () {
  const { id: shopId } = newShop({ id: 2001, userId: 1001, shopName: '岚山茶业', logo: picture })
  Object.assign(shops.existing(shopId), { shopownerCommission: 10, shopownerCommissionTow: 5, clerkCommission: 8 })
  const prices = { preferentialPrice: 9990, originalPrice: 12000 }
  putOnSale({ ...prices, id: 200101, shopId, title: '明前龙井', coverImage: picture })
  const [manager, clerk] = [users.existing(1002), users.existing(1003)]
  const team = teams.add({ shopId, title: '春茶队', logo: picture })
  hire(manager, shops.existing(shopId))
  Object.assign(manager, { staffLevel: 2, shopTeamId: team.id })
  hire(clerk, shops.existing(shopId), team)
}
