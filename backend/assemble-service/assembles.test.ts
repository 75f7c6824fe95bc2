/*
 * Takes a group buy for two through its calls, from opening and ordering to payment, refund and
 * the shares booked on the way. Before each test a fresh world gets addresses for three buyers and
 * one group buy, which `item()` and `id()` look up anew. Tests chain `order`, which takes stock
 * and answers with the order, and `pay`, which lets a team form or fill; `statusOf`, `team` and
 * `ledger` read what came of it. For cases that the calls alone don't reach, tests write to the
 * tables, move the clock or run a backstage action.
 */
import { beforeEach, expect, test } from 'vitest'
import {
  editAssemble,
  getAssembleInfo,
  getAssembleOrderStatusAndInfo,
  getMyLaunchAssembleList,
  getMyPurchaseAssembleList,
  openAssemble,
  saveAssembleGoodsOrder,
  shelfAssemble,
} from '@/api/assemble-service'
import { delGoods, editShelfGoods } from '@/api/goods-service'
import { callWxXcxOrAlipayOrderPay, getOrderInfo, getOrderToken } from '@/api/order-service'
import { actions } from '../backstage'
import { goods } from '../goods-service/goods'
import { addresses } from '../order-service/addresses'
import { goodsOrders, move } from '../order-service/goodsOrders'
import { caller, lastNews } from '../testCaller'
import { newUser, users } from '../user-service/users'
import { day, moveClock, now } from '../world'
import { openTestWorld } from '../worlds'
import { assembles } from './assembles'

type Ask = ReturnType<typeof caller>
let keeper: Ask
let leader: Ask
let friend: Ask
let rival: Ask

const item = () => goods.rows.find(({ shopId }) => shopId === 2001)!
const id = () => assembles.rows[0].id

/**
 * The `originalPrice` of 1 that is sent must not count: the first test expects 89, the goods' own
 * price. Each SKU starts with a stock of 3, from which the stock checks below count down.
 * `changes` comes last and so wins over the defaults.
 */
const form = (changes = {}) => ({
  goodsId: item().id,
  assembleUserNum: 2 as const,
  assembleEndTime: 2 as const,
  skuProperty: '[]',
  cashbackProportion: '15',
  oneDistributionProportion: '8',
  twoDistributionProportion: '3',
  skuInfo: JSON.stringify(item().skus.map(({ sku }) => ({ sku, stock: 3, img: '', originalPrice: 1 }))),
  ...changes,
})

beforeEach(async () => {
  openTestWorld('home')
  newUser({ phone: '13800000009', name: '赵' })
  keeper = caller('13800000001')
  leader = caller('13800000002')
  friend = caller('13800000003')
  rival = caller('13800000009')
  // The fourth user is the one added above. `order` looks up an address by `userId` and throws if
  // there is none.
  for (const userId of [1002, 1003, users.rows[3].id])
    addresses.add({
      userId,
      userName: '周',
      phone: '1',
      province: '',
      city: '',
      area: '',
      address: '路',
      isDefault: 1,
    })
  expect(await keeper(openAssemble, form())).toMatchObject({ code: 0 })
})

/**
 * `ask` decides who buys, `userId` only picks the address, so the two must belong together. Type
 * 1, the default, opens a team; type 2 joins the one in `assembleGroupMetaId`; type 0 buys alone,
 * with neither team nor cashback.
 */
async function order(ask: Ask, userId: number, changes = {}) {
  const wish = {
    orderToken: (await ask(getOrderToken, { type: 6 })).data,
    payChannels: 'xcx' as const,
    payType: 0 as const,
    assembleMetaId: id(),
    goodsSkuId: assembles.rows[0].skus[0].id,
    num: 1,
    message: '',
    type: 1 as const,
    expressId: addresses.rows.find((address) => address.userId === userId)!.id,
    ...changes,
  }
  return ask(saveAssembleGoodsOrder, wish)
}
const pay = (ask: Ask, data: { orderNum: string }) => ask(callWxXcxOrAlipayOrderPay, data)
const team = async () => (await leader(getAssembleInfo, { assembleMetaId: id() })).data.nowAssembleInfoList[0]
const statusOf = async (ask: Ask, { orderId }: { orderId: number }) =>
  (await ask(getOrderInfo, { orderId })).data.status
/**
 * The kind under which `bookShares` books the cashback and both commissions.
 */
const ledger = () =>
  (actions.get('ledger')!.run({}) as { kind: string; amount: number; state: string }[]).filter(
    ({ kind }) => kind === 'other',
  )

test('prices come from the goods, percents have their limits, and only the shop’s owner opens one', async () => {
  const { data } = await leader(getAssembleInfo, { assembleMetaId: id() })
  expect([data.originalPrice, data.preferentialPrice]).toEqual([89, 13.35])
  // Each form breaks one rule: 21 percent is refused where the default 15 passes, 11 where 3
  // passes, and a group buy needs at least one SKU.
  for (const changes of [{ cashbackProportion: '21' }, { twoDistributionProportion: '11' }, { skuInfo: '[]' }])
    expect((await keeper(openAssemble, form(changes))).code).toBe(1)
  expect((await leader(openAssemble, form())).code).toBe(1)
  expect((await leader(editAssemble, { assembleMetaId: id(), ...form() })).code).toBe(1)
})

test('two fill a team; whoever pays for a place that is taken has a failed team and the money back', async () => {
  const first = (await order(leader, 1002)).data
  await pay(leader, first)
  expect(await statusOf(leader, first)).toBe(6)
  const join = { type: 2, assembleGroupMetaId: (await team()).id }
  expect((await order(leader, 1002, join)).message).toBe('不能参加自己的团')
  const second = (await order(friend, 1003, join)).data
  // Has to be ordered before the friend pays, since `barTo` turns down a full team. Now two unpaid
  // orders compete for one place.
  const third = (await order(rival, users.rows[3].id, join)).data

  await pay(friend, second)
  expect([await statusOf(leader, first), await statusOf(friend, second)]).toEqual([1, 1])
  expect((await pay(rival, third)).message).toBe('该团已满员，请重新开团')
  // Reports the refused payment as made all the same. The order then goes from 0 to 7 with a
  // failed team of its own, which lacks one partner, and its 89 are due back.
  actions.get('paid')!.run({ orderNum: third.orderNum })
  expect(await statusOf(rival, third)).toBe(7)
  expect(actions.get('refunds')!.run({})).toMatchObject([{ orderNum: third.orderNum, amount: 89 }])
  expect((await rival(getAssembleOrderStatusAndInfo, third)).data).toMatchObject({ status: 1, lackUserNum: 1 })
  // Three orders took the 3 pieces, and the failed one gave its piece back.
  expect(assembles.rows[0].skus[0].stock).toBe(1)
})

test('whoever has bought the last piece still finds their team; for others the group buy is over', async () => {
  // With a single piece left in all SKUs, the leader's order sells out the group buy and
  // `isOnOffer` turns false for everybody.
  for (const sku of assembles.rows[0].skus) sku.stock = 0
  assembles.rows[0].skus[0].stock = 1
  await pay(leader, (await order(leader, 1002)).data)
  expect(await team()).toMatchObject({ isMeAssemble: 1 })
  expect((await friend(getAssembleInfo, { assembleMetaId: id() })).code).toBe(1015)
})

test('buyers read the cashback that they were promised, visitors that of today', async () => {
  const { data } = await order(leader, 1002, { num: 2 })
  await pay(leader, data)
  await keeper(editAssemble, { assembleMetaId: id(), ...form({ cashbackProportion: '5' }) })
  const read = async (ask: Ask) => (await ask(getAssembleOrderStatusAndInfo, data)).data
  // The buyer's 26.7 is 15 percent of 2 × 89, from the terms kept with the order. The 4.45 is 5
  // percent of one piece at 89, as the edit left it.
  expect(await read(leader)).toMatchObject({ cashback: 26.7, preferentialPrice: 4.45 })
  expect(await read(friend)).toMatchObject({ cashback: 4.45, preferentialPrice: 4.45 })
})

test('a group buy that is opened again, since the answer was lost, stays one', async () => {
  await keeper(openAssemble, form())
  expect(assembles.rows).toHaveLength(1)
  // One day instead of two makes it a different offer, so it is added beside the first.
  await keeper(openAssemble, form({ assembleEndTime: 1 }))
  expect(assembles.rows).toHaveLength(2)
})

test('what is sold while a group buy is edited stays sold', async () => {
  await order(leader, 1002)
  // The keeper's form was filled in when 3 were left and still says 3, while one piece was ordered
  // meanwhile. Storing that 3 as it stands would offer the sold piece again; 2 must remain.
  const skuInfo = JSON.stringify(item().skus.map(({ sku }) => ({ sku, stock: 3, stockBefore: 3 })))
  expect((await keeper(editAssemble, { assembleMetaId: id(), ...form({ skuInfo }) })).code).toBe(0)
  expect(assembles.rows[0].skus[0].stock).toBe(2)
})

test('a group buy can have as many variants as goods', async () => {
  const [sku] = assembles.rows[0].skus
  // Each variant gets a name of its own, so that an entry of the form can be told from the others.
  // Checking the last one shows that the whole list was taken in.
  assembles.rows[0].skus = Array.from({ length: 20_000 }, (_, place) => ({ ...sku, sku: [`第${place}款`] }))
  const skuInfo = JSON.stringify(assembles.rows[0].skus.map((each) => ({ ...each, stock: 7 })))
  expect(await keeper(editAssemble, { assembleMetaId: id(), ...form({ skuInfo }) })).toMatchObject({ code: 0 })
  expect(assembles.rows[0].skus[19_999].stock).toBe(7)
})

test('a sharer earns once the order is completed, and whoever brought the sharer too', async () => {
  users.existing(1003).recommendUserId = users.rows[3].id
  const { data } = await order(leader, 1002, { type: 0, num: 2, shareUserId: 1003 })
  await pay(leader, data)
  // The pieces cost 2 × 89 = 178: the sharer earns 8 percent, 14.24, and whoever brought them 3
  // percent, 5.34. Buying alone earns no cashback, and no entry of 0 shows up.
  expect(ledger().map(({ amount, state }) => [amount, state])).toEqual([
    [5.34, 'pending'],
    [14.24, 'pending'],
  ])
  const placed = goodsOrders.existing(data.orderId)
  move(placed, [1], 2)
  move(placed, [2], 3)
  moveClock(now() + 8 * day)
  await leader(getOrderInfo, data)
  expect(ledger().every(({ state }) => state === 'credited')).toBe(true)

  // Now the buyer is also the one who brought the sharer. `bookShares` gives buyers no commission
  // on their own order, so only the sharer's entry joins the two from before.
  users.existing(1003).recommendUserId = 1002
  await pay(leader, (await order(leader, 1002, { type: 0, shareUserId: 1003 })).data)
  expect(ledger()).toHaveLength(3)
})

test('a team that lacks a partner fails when its time is up, or when the group buy is taken down', async () => {
  const early = (await order(leader, 1002)).data
  await pay(leader, early)
  // The team may take 2 days to fill, so this is the very moment when its time is up.
  moveClock(now() + 2 * day)
  expect((await leader(getOrderInfo, early)).data).toMatchObject({ status: 7, assembleReappearancePrice: 0 })
  expect(lastNews(1002)).toMatch(/^您支付的 89 元将原路退回：.*没有人参团/)
  const late = (await order(leader, 1002)).data
  await pay(leader, late)
  // The second time since the answer was lost.
  for (const _ of [1, 2]) expect((await keeper(shelfAssemble, { assembleMetaId: id() })).code).toBe(0)
  expect(await statusOf(leader, late)).toBe(7)
  expect(lastNews(1002)).toMatch(/^您支付的 89 元将原路退回：.*该拼团已结束/)
  expect(ledger().every(({ state }) => state === 'void')).toBe(true)
  // Being a buyer doesn't help here: a group buy that was taken down is gone for its keeper's list
  // as well, unlike one that is merely sold out.
  expect(await leader(getAssembleInfo, { assembleMetaId: id() })).toMatchObject({ code: 1015 })
  expect((await keeper(getMyLaunchAssembleList, { objUserId: 1001, toPage: 1 })).data).toEqual([])
})

test('a team takes only buyers of its own group buy', async () => {
  await pay(leader, (await order(leader, 1002)).data)
  const { id: assembleGroupMetaId } = await team()
  // The same form opens a second group buy here, since a piece of the first has been sold; with
  // nothing sold it would have stayed one.
  await keeper(openAssemble, form())
  const [, other] = assembles.rows
  const join = { type: 2, assembleGroupMetaId, assembleMetaId: other.id, goodsSkuId: other.skus[0].id }
  expect((await order(friend, 1003, join)).code).toBe(1)
})

test('goods that go end the teams that nobody can join any more; buyers keep their lists when they are deleted', async () => {
  const { data } = await order(leader, 1002, { type: 0 })
  await pay(leader, data)
  const { data: waiting } = await order(leader, 1002)
  await pay(leader, waiting)
  const { data: unpaid } = await order(leader, 1002)
  // A waiting team holds the goods back: the call answers 3333 and changes nothing until it is
  // sent again with `endsTeams`.
  expect((await keeper(editShelfGoods, { goodsId: item().id, type: 1 })).code).toBe(3333)
  expect(await statusOf(leader, waiting)).toBe(6)
  await keeper(editShelfGoods, { goodsId: item().id, type: 1, endsTeams: 1 })
  expect(await statusOf(leader, waiting)).toBe(7)
  expect(lastNews(1002)).toMatch(/^您支付的 89 元将原路退回：.*该商品已下架/)
  // `closed` asks first whether the group buy is over, so this message shows that it is the goods
  // that stop the payment.
  expect((await pay(leader, unpaid)).message).toBe('该商品已下架')
  expect((await keeper(delGoods, { goodsId: item().id })).code).toBe(0)
  // `withGoods` leaves out group buys without goods; looking the goods up with `existing` would
  // make the whole list fail.
  expect(await leader(getMyPurchaseAssembleList, { toPage: 1 })).toMatchObject({ code: 0, data: [] })
  expect(await keeper(getMyLaunchAssembleList, { objUserId: 1001, toPage: 1 })).toMatchObject({ code: 0, data: [] })
  expect((await leader(getAssembleOrderStatusAndInfo, data)).data).toMatchObject({ status: 2 })
})
