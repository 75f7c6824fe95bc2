/*
 * Tests what closing an account does to orders, money, content, memberships and jobs. The tests
 * put records straight into the tables, close an account with closeAccount, then read the tables
 * or call as somebody who stays. Where time matters, the clock is moved first and meetDeadlines is
 * run after it, since moving the clock is a separate step from acting on what is due.
 */
import { expect, test } from 'vitest'
import {
  callWxXcxOrAlipayOrderPay,
  getOrderToken,
  getUserAfterSaleOrderList,
  saveAlbumAppreciateOrder,
} from '@/api/order-service'
import { editCollectionShop, getIndexShop, getMyCollectionShopList } from '@/api/shop-service'
import { toYuan } from '@/lib/money'
import { activities } from '../activity-service/activities'
import { enrollments } from '../activity-service/enrollments'
import { adverts } from '../advert-service/adverts'
import { albums } from '../album-service/albums'
import { assembles } from '../assemble-service/assembles'
import { dispatches, enrolments, stateOf } from '../bespoke-service/dispatches'
import { circles, enter } from '../circle-service/circles'
import { demands, newDemand } from '../circle-service/demands'
import { meetDeadlines } from '../deadlines'
import { goods } from '../goods-service/goods'
import { lives } from '../live-service/lives'
import { notices } from '../live-service/notices'
import { addresses, addressesOf } from '../order-service/addresses'
import { goodsOrders, move } from '../order-service/goodsOrders'
import { placeOrder, refunds, settle } from '../order-service/orders'
import { purchase } from '../order-service/purchase'
import { figuresOf } from '../pay-service/ledger'
import { caller, closeAccount } from '../testCaller'
import { dateTime } from '../time'
import { day, moveClock, now } from '../world'
import { openTestWorld } from '../worlds'
import { grant } from './memberships'
import { positions } from './positions'
import { users } from './users'

/** The second user orders from the first one's shop. */
function openShop() {
  // Gives back the item, its first sku and buy, which orders one piece for user 1002. Fields in
  // more override those from purchase, so a test can turn the order into a group buy. Each buy
  // runs purchase anew, so it depends on the state of the shop at that moment.
  openTestWorld('home')
  const buyer = users.existing(1002)
  const { id: expressId } = addresses.add({
    userId: buyer.id,
    userName: '周',
    phone: '1',
    province: '',
    city: '',
    area: '',
    address: '路',
    isDefault: 1,
  })
  const item = goods.rows.find(({ shopId }) => shopId === 2001)!
  const [sku] = item.skus
  const buy = (more = {}) => {
    const wish = {
      goodsId: item.id,
      goodsSkuId: sku.id,
      expressId,
      num: 1,
      payType: 0,
      liveId: 0,
      shareUserId: 0,
    } as const
    return placeOrder(goodsOrders, buyer, 'xcx', { ...purchase(wish, buyer), ...more })
  }
  return { item, sku, buy }
}

test('nobody pays a seller who is gone: goods and group buys end, and what nobody can ship is paid back', async () => {
  const { item, sku, buy } = openShop()
  // The sku is copied, so the group buy doesn't share its object with the goods.
  const offer = { userId: 1001, goodsId: item.id, skuProperty: [], skus: [{ ...sku }] }
  const { id } = assembles.add({ ...offer, cashback: 10, one: 0, two: 0, days: 1, salesNum: 0, isOver: false })
  const terms = { id, type: 1, teamId: 0, cashback: 10, one: 0, two: 0, note: '' }
  // One order for each situation that ends differently: not paid, paid, already shipped, and paid
  // within a group buy.
  const [unpaid, paid, shipped, waiting] = [buy(), buy(), buy(), buy({ source: 'assemble', assemble: terms })]
  for (const { orderNum } of [paid, shipped, waiting]) settle(orderNum)
  // Has to follow settle, because move takes the order from status 1 to 2.
  move(shipped, [1], 2)

  await closeAccount('13800000001')
  // The shipped order keeps status 2. The unpaid and the paid one both end at 11, and the group
  // buy at 7.
  expect([unpaid, paid, shipped, waiting].map(({ status }) => status)).toEqual([11, 11, 2, 7])
  const { data } = await caller('13800000002')(getUserAfterSaleOrderList, { toPage: 1 })
  expect(data.map(({ refundStatus, payAmount }) => [refundStatus, payAmount])).toEqual([[5, 89]])
  // This payment arrives after the seller has gone and must be paid back as well. Refunds then
  // holds three orders, unpaid, paid and waiting, but not the shipped one. Both sides are sorted
  // because the order of the refunds doesn't matter.
  settle(unpaid.orderNum)
  expect(refunds.rows.map(({ orderNum, amount }) => [orderNum, amount]).sort()).toEqual(
    [unpaid, paid, waiting].map(({ orderNum, price }) => [orderNum, price]).sort(),
  )
  expect(() => buy()).toThrow('该商品已下架')
  expect(assembles.existing(id).isOver).toBe(true)
})

test('a seller gets the money also for what goes to somebody who is gone', async () => {
  const { buy } = openShop()
  const orders = [buy(), buy()]
  for (const { orderNum } of orders) settle(orderNum)
  // One order is shipped before the buyer closes the account and the other after it. Both prices
  // must reach the seller.
  const [shipped, late] = orders
  move(shipped, [1], 2)
  await closeAccount('13800000002')
  move(late, [1], 2)
  // Seven days pass before the deadlines are met. Then shopAmount holds the sum of both orders and
  // nothing is left to be settled.
  moveClock(now() + 7 * day)
  meetDeadlines()
  expect(figuresOf({ id: 1001 })).toMatchObject({
    shopAmount: toYuan(shipped.price + late.price),
    toBeSettledAmount: 0,
  })
})

test('nobody waits for somebody who is gone', async () => {
  openTestWorld('home')
  // Each activity of user 1001 is followed by a copy of itself, and the first two are taken: held
  // is the first activity, past its copy. The filter has made its own list by then, so the rows
  // added meanwhile aren't visited.
  const [held, past] = activities.rows
    .filter(({ userId }) => userId === 1001)
    .flatMap((one) => [one, activities.add({ ...one, id: 1 })])
  // The end times set the two apart: held ends tomorrow and goes with the account, while past
  // ended yesterday and stays.
  held.endTime = dateTime(now() + day)
  past.endTime = dateTime(now() - day)
  users.existing(1003).subjectionShopId = 2001
  const advert = { content: '', packageId: 1, exposureNum: 500 }
  // The empty first place skips the advert of 1001. The one of 1002 is kept, to be compared with
  // what remains.
  const [, kept] = [1001, 1002].map((userId) => adverts.add({ ...advert, userId }))
  const circle = circles.add({ title: '茶', circleIntroduce: '', ownerId: 1001 })
  // Both have to be in the circle before the closing, since 1002 is expected to take it over from
  // 1001.
  for (const id of [1001, 1002]) enter(circle, users.existing(id), 0, id === 1001 ? 1 : 2)
  const [demand, other] = [1001, 1002].map((userId) =>
    newDemand({ circleId: circle.id, userId, content: '', time: now() }),
  )
  const live = lives.add({ circleId: circle.id, title: '', cover: '', createTime: now(), endTime: 0 })
  const notice = notices.add({ circleId: circle.id, anchorUserId: 1001, title: '', startTime: now() + day, status: 0 })

  await closeAccount('13800000001')
  expect([activities.get(held.id), activities.get(past.id), enrollments.rows]).toEqual([undefined, past, []])
  // 1003 was tied to shop 2001, and that tie is reset to 0.
  expect([users.existing(1003).subjectionShopId, adverts.rows]).toEqual([0, [kept]])
  expect([demands.get(demand.id), demands.get(other.id)]).toEqual([undefined, other])
  // The live gets an end time, its notice goes to status 3, and the circle passes to 1002.
  expect([live.endTime > 0, notice.status, circle.ownerId]).toEqual([true, 3, 1002])
})

test('nothing tells any more where somebody is who is gone', async () => {
  openShop()
  // openShop has already added an address for user 1002, so both tables hold something before the
  // closing.
  positions.add({ id: 1002, latitude: 30, longitude: 120 })
  await closeAccount('13800000002')
  expect([addressesOf({ id: 1002 }), positions.rows]).toEqual([[], []])
})

test('the years of a member who is gone are over: no later one begins', async () => {
  openTestWorld()
  const member = users.existing(1001)
  grant(member, 1, 'gold')
  grant(member, 3, 'diamond')
  await closeAccount('13800000001')
  // The clock stops at day 360 and at day 370, with the deadlines met each time. The second stop
  // lies past a full year, where the later membership could otherwise have begun.
  for (const days of [360, 10]) {
    moveClock(now() + days * day)
    meetDeadlines()
  }
  expect(users.existing(1001)).toMatchObject({ vipLevel: 0, isVipExpire: -1 })
})

test('nobody comes to a job for somebody who is gone, and a place that was theirs is open again', async () => {
  openTestWorld('dispatches')
  // With a single seat, the enrolment of 1001 fills the job of 1002. That its endStatus is 0 after
  // the closing shows that the seat is free again.
  const [theirs, other] = dispatches.rows
  Object.assign(other, { userId: 1002, seatNum: 1 })
  const choose = ({ id: dispatchId }: { id: number }, userId: number) =>
    enrolments.add({ dispatchId, userId, offerId: 1, status: 1 })
  const chosen = choose(theirs, 1003)
  choose(other, 1001)
  await closeAccount('13800000001')
  // Whoever was chosen for the closed account's job gets status 2, and that job ends with
  // endStatus 2.
  expect([chosen.status, stateOf(theirs).endStatus, stateOf(other).endStatus]).toEqual([2, 2, 0])
})

test('nobody tips somebody who is gone, or visits their shop', async () => {
  openTestWorld('home')
  const call = caller('13800000001')
  // The album is given to 1002, who will be the one to close. The tip is ordered while that
  // account is still open, so the refusal has to come at payment.
  const [album] = albums.rows
  album.userId = 1002
  const orderToken = (await call(getOrderToken, { type: 9 })).data
  const tip = (await call(saveAlbumAppreciateOrder, { orderToken, payChannels: 'xcx', albumId: album.id, amount: 8 }))
    .data
  await call(editCollectionShop, { shopId: 2002, type: 0 })

  await closeAccount('13800000002')
  expect((await call(callWxXcxOrAlipayOrderPay, tip)).message).toBe('您赞赏的用户已注销')
  expect((await call(getMyCollectionShopList, { toPage: 1 })).data).toEqual([])
  expect((await call(getIndexShop, { shopId: 2002 })).message).toBe('该店铺已关闭')
})
