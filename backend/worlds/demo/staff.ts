/*
 * Staffs shop 2001 and gives its members sixty sales. The crowd made by the newcomers seed is cut
 * into fixed slices: clerks of two teams, clerks without a team, applicants and buyers. Members
 * are hired first, then buyers are assigned to the sellers who brought them, and last the sales
 * run from oldest to newest. The slices depend on the size and order of that crowd, so a change
 * there shifts the roles here.
 */
import { onSale } from '../../goods-service/goods'
import { moveStock } from '../../goods-service/skus'
import { addresses } from '../../order-service/addresses'
import { goodsOrders, move } from '../../order-service/goodsOrders'
import type { GoodsOrderRecord } from '../../order-service/goodsPurchase'
import { placeOrder, settle } from '../../order-service/orders'
import { purchase } from '../../order-service/purchase'
import { shops } from '../../shop-service/shops'
import { hire, teams, type Team } from '../../shop-service/staff'
import { staffApplications } from '../../shop-service/staffApplications'
import { users, type User } from '../../user-service/users'
import { asOf, day, hour, now } from '../../world'
import { sendOff } from './orders'

export const after = ['shops', 'newcomers', 'orders']

const shopId = 2001
const joinedAgo = 150 * day

/** Since when they work for the shop; who was taken on last has had less time to sell. */
const join = (user: User, place: number, team?: Team) =>
  asOf(now() - joinedAgo + place * day, () => hire(user, shops.existing(shopId), team))

function found(manager: User, title: string, logo: string) {
  // The manager is hired before the team exists, so the team is linked by hand below, together
  // with staff level 2.
  join(manager, 0)
  const team = teams.add({ shopId, title, logo: `bucket://demo/${logo}.jpg` })
  Object.assign(manager, { staffLevel: 2, shopTeamId: team.id })
  return team
}

/** The first shop has a team with a single place left, a small one, and people without any. */
export default function () {
  Object.assign(shops.existing(shopId), { shopownerCommission: 10, shopownerCommissionTow: 5, clerkCommission: 8 })
  // Finds the newcomers' 180 people by their phone prefix, which the named people do not share.
  const crowd = users.rows.filter(({ phone }) => phone.startsWith('1391000'))
  const [assistant, editor, coach, musician, painter] = [1011, 1013, 1020, 1024, 1032].map((id) => users.existing(id))

  const large = found(editor, '明前茶小队', 'goods/1')
  const small = found(coach, '周末茶会队', 'photos/cups')
  join(assistant, 1, large)
  // Places 2 to 99 mean joining between 148 and 51 days ago. With the manager and the assistant
  // the team comes to a hundred.
  crowd.slice(0, 98).forEach((clerk, place) => join(clerk, 2 + place, large))
  crowd.slice(98, 110).forEach((clerk, place) => join(clerk, 20 + place * 3, small))
  // Seven people without a team, who joined between 60 and 36 days ago.
  for (const [place, clerk] of [painter, ...crowd.slice(110, 116)].entries()) join(clerk, 90 + place * 4)
  // Has yet to found a team.
  join(musician, 100)
  musician.staffLevel = 2

  // Ten applications: five without a team, three for the large team and two for the small one.
  // Place 4 is the one with status 2.
  for (const [place, { id: userId }] of crowd.slice(116, 126).entries())
    staffApplications.add({
      userId,
      shopId,
      shopTeamId: place < 5 ? 0 : place < 8 ? large.id : small.id,
      status: place === 4 ? 2 : 0,
    })

  // Ten entries, as the loop below counts on; whoever is listed more than once sells more.
  const sellers = [assistant, assistant, editor, crowd[0], assistant, coach, crowd[98], painter, crowd[3], crowd[7]]
  const buyers = crowd.slice(126)
  buyers.forEach((buyer, place) => {
    const seller = sellers[place % sellers.length]
    // Registration days go up in fives to 55 and then start over: place 11 gives 55 days, place 12
    // gives 0. The five minutes keep even the newest in the past.
    Object.assign(buyer, { recommendUserId: seller.id, registerTime: now() - ((place * 5) % 60) * day - 5 * 60_000 })
  })
  // Counts down so that the oldest sale is placed first. There are 54 buyers, so places 54 to 59
  // go to the first six again.
  for (let place = 59; place >= 0; place--) sell(sellers[place % 10], buyers[place % buyers.length], place)
}

/** Goods that came to their buyer through a member's card; what was paid weeks ago is completed. */
function sell(seller: User, buyer: User, place: number) {
  const shelf = onSale(shopId)
  // Steps of three reach each of eight goods before repeating, since 3 and 8 share no factor.
  const item = shelf[(place * 3) % shelf.length]
  const [sku] = item.skus
  const num = 1 + (place % 2)
  // Moves the stock by the same number of pieces as the order takes, before the purchase is made.
  moveStock(item.id, sku.id, num)
  const { id: expressId } = addresses.add({
    userId: buyer.id,
    userName: buyer.name,
    phone: buyer.phone,
    province: '浙江省',
    city: '杭州市',
    area: '西湖区',
    address: `文三路 ${100 + place} 号`,
    isDefault: 1,
  })
  // Sales lie 0.9 days apart: place 0 was two hours ago, place 59 about 53 days.
  const time = now() - place * 0.9 * day - 2 * hour
  const wish = { goodsId: item.id, goodsSkuId: sku.id, expressId, num, payType: 0 as const, liveId: 0 }
  let order!: GoodsOrderRecord
  asOf(time, () => {
    order = placeOrder(goodsOrders, buyer, 'xcx', purchase({ ...wish, shareUserId: seller.id }, buyer))
    settle(order.orderNum)
  })
  // Place 3 was sold about 2.8 days ago, so shipping a day later is still in the past; for place 0
  // it would lie in the future.
  if (place > 2) asOf(time + day, () => sendOff(order))
  // Needs state 2, which sendOff has set for these places. Place 14 was sold about 12.7 days ago,
  // so eleven days later is still past.
  if (place > 13) asOf(time + 11 * day, () => move(order, [2], 8))
}
