/*
 * Drives goods orders through the calls that phones make, and checks their states, the stock, the
 * messages and the seller's earnings. Each test opens the 'home' world anew, with a keeper who
 * owns shop 2001 and two buyers. The helpers `wish`, `bought` and `received` bring an order to the
 * point where a test begins, and `moveClock` skips the days that a deadline takes.
 */
import { beforeEach, expect, test } from 'vitest'
import { getGoodsAppraiseList } from '@/api/goods-service'
import {
  agreeGoodsOrderRefund,
  addGoodsOrderRefundExpressInfo,
  applyGoodsRefund,
  callWxXcxOrAlipayOrderPay,
  cancelGoodsOrderRefund,
  cancelOrder,
  confirmGoodsOrderRefund,
  confirmReceivingGoods,
  deliverGoods,
  getAfterSaleOrderList,
  getGoodsOrderRefundInfo,
  getOrderInfo,
  getOrderToken,
  getShopEvaluatedList,
  getUserAfterSaleOrderList,
  getUserOrderList,
  orderEvaluate,
  refuseGoodsOrderRefund,
  saveGoodsOrder,
} from '@/api/order-service'
import { getMyWalletInfo, getUserTransactionRecordList } from '@/api/user-service'
import { actions } from '../backstage'
import { meetDeadlines } from '../deadlines'
import { systemMessages } from '../common-service/systemMessages'
import { goods } from '../goods-service/goods'
import { shops } from '../shop-service/shops'
import { caller, lastNews } from '../testCaller'
import { users } from '../user-service/users'
import { day, hour, moveClock, now } from '../world'
import { openTestWorld } from '../worlds'
import { addresses } from './addresses'

type Ask = ReturnType<typeof caller>
let keeper: Ask
let buyer: Ask
let other: Ask

const item = () => goods.rows.find(({ shopId }) => shopId === 2001)!
const sku = () => item().skus[0]

beforeEach(() => {
  openTestWorld('home')
  keeper = caller('13800000001')
  buyer = caller('13800000002')
  other = caller('13800000003')
  shops.existing(2001).takeAddress = '杭州'
  // With just two pieces, each one that is taken or put back shows in the numbers below.
  sku().stock = 2
  for (const userId of [1002, 1003])
    addresses.add({
      userId,
      userName: '周明远',
      phone: '13800000002',
      province: '上海市',
      city: '上海市',
      area: '徐汇区',
      address: '武康路 376 号',
      isDefault: 1,
    })
})

const addressOf = (userId: number) => addresses.rows.find((address) => address.userId === userId)!.id

/**
 * Each wish fetches a new token and so stands for a new order; sending one wish twice stands for a
 * repeat. `changes` come last and override the usual choice.
 */
async function wish(ask: Ask, changes = {}) {
  const orderToken = (await ask(getOrderToken, { type: 2 })).data
  // Buyers may use only their own addresses. The keeper gets one of 1002's, which does no harm, as
  // buying in his own shop is refused anyway.
  const expressId = addressOf(ask === other ? 1003 : 1002)
  const chosen = { goodsId: item().id, goodsSkuId: sku().id, expressId, num: 1, payType: 0 as const }
  return { orderToken, payChannels: 'xcx' as const, ...chosen, ...changes }
}

/**
 * Leaves the order paid and at 1, waiting to be shipped.
 */
async function bought(ask = buyer) {
  const { data } = await ask(saveGoodsOrder, await wish(ask))
  await ask(callWxXcxOrAlipayOrderPay, data)
  return data
}
/**
 * Leaves the order at 3, from where it can be reviewed, sent back or left to complete after seven
 * days.
 */
async function received() {
  const order = await bought()
  await keeper(deliverGoods, { ...order, takeWay: 0, expressCollectionId: 1, expressNum: 'SF1' })
  await buyer(confirmReceivingGoods, order)
  return order
}
const statusOf = async ({ orderId }: { orderId: number }) => (await buyer(getOrderInfo, { orderId })).data.status

test('an order takes price and stock from the shop, and only what can be had', async () => {
  const refused = [
    [buyer, { num: 3 }, '库存不足'],
    [buyer, { num: 0 }, '数量不能小于1'],
    [buyer, { expressId: addressOf(1003) }, '请选择收货地址'],
    [buyer, { payType: 1 }, '该商品不支持货到付款'],
    [keeper, {}, '不能购买自己店铺的商品'],
  ] as const
  for (const [ask, changes, message] of refused)
    expect((await ask(saveGoodsOrder, await wish(ask, changes))).message).toBe(message)
  // The owner's flag alone closes the shop to buyers; it is set back so that the next purchase can
  // succeed.
  const owner = users.existing(1001)
  owner.isVipExpire = 1
  expect((await buyer(saveGoodsOrder, await wish(buyer))).message).toBe('该店铺暂停营业，请稍后再来')
  owner.isVipExpire = 0
  // None of the refused orders has taken a piece.
  expect(sku().stock).toBe(2)

  const order = await wish(buyer, { num: 2 })
  const { data } = await buyer(saveGoodsOrder, order)
  expect(sku().stock).toBe(0)
  // The same token answers with the same order, although no stock is left for another one.
  expect((await buyer(saveGoodsOrder, order)).data).toEqual(data)
  expect((await other(saveGoodsOrder, await wish(other))).message).toBe('库存不足')
  // Two pieces at 89 make 178, with no postage on top.
  expect((await buyer(getOrderInfo, data)).data.payAmount).toBe(178)
  expect((await other(getOrderInfo, data)).code).not.toBe(0)

  await buyer(cancelOrder, data)
  // A cancelled order stands at 9, one of the closed states, so both pieces return and somebody
  // else can buy.
  expect(sku().stock).toBe(2)
  expect((await buyer(callWxXcxOrAlipayOrderPay, data)).message).toBe('订单已取消')
  expect((await other(saveGoodsOrder, await wish(other))).code).toBe(0)
})

test('each side moves an order, in its turn alone; a completed one stays with its seller', async () => {
  const order = await bought()
  // Goods can be received only from 2, and this order is still at 1.
  expect((await buyer(confirmReceivingGoods, order)).code).toBe(1)
  // The buyer doesn't own the shop and so can't ship from it.
  expect((await buyer(deliverGoods, { ...order, takeWay: 1 })).code).toBe(1)
  shops.existing(2001).takeAddress = ''
  // This way of delivery needs the shop's address. The refusal leaves the order at 1, since the
  // same call succeeds once the address is back.
  expect((await keeper(deliverGoods, { ...order, takeWay: 1 })).code).toBe(2222)
  shops.existing(2001).takeAddress = '杭州'
  expect((await keeper(deliverGoods, { ...order, takeWay: 1 })).code).toBe(0)
  await buyer(confirmReceivingGoods, order)
  const video = { type: 1, url: 'http://phone.test/bucket/film.mp4', time: 9.966666666666667 }
  // The percent sign must survive the decoding: `encodeURI` writes it as %25.
  const review = {
    goodsOrderItemId: order.orderId,
    starRating: 5,
    content: encodeURI('很好，100%'),
    enclosures: [video],
  }
  const appraiseItems = JSON.stringify([{ ...review, goodsId: item().id }])
  expect((await buyer(orderEvaluate, { ...order, appraiseItems })).code).toBe(0)
  // One star instead of five makes this another review, not a repeat, and the order has already
  // left 3.
  const another = appraiseItems.replace('"starRating":5', '"starRating":1')
  expect((await buyer(orderEvaluate, { ...order, appraiseItems: another })).code).toBe(1)
  // The seven days run from the receipt, and the review at 4 doesn't start them again, so the
  // order is at 8 after eight days.
  moveClock(now() + 8 * day)
  expect(await statusOf(order)).toBe(8)
  const { data } = await keeper(getShopEvaluatedList, { shopId: 2001, type: 2, toPage: 1 })
  expect(data.map(({ id }) => id)).toEqual([order.orderId])
})

test('what isn’t paid or shipped in time ends; the money goes back', async () => {
  const unpaid = (await buyer(saveGoodsOrder, await wish(buyer))).data
  // A minute between the two orders gives the list, which runs from the latest, a clear order.
  moveClock(now() + 60_000)
  const paid = await bought()
  const listed = (await buyer(getUserOrderList, { type: 0, toPage: 1 })).data
  expect(listed.map(({ id }) => id)).toEqual([paid.orderId, unpaid.orderId])
  moveClock(now() + hour)
  meetDeadlines()
  // An unpaid order lasts 1/48 of a day, which is half an hour. Its piece is back, while the paid
  // order still holds the other: 1 of 2.
  expect([await statusOf(unpaid), sku().stock]).toEqual([10, 1])
  moveClock(now() + 8 * day)
  // Seven days without shipping close the paid order too, and its piece makes the stock 2 again.
  expect([await statusOf(paid), sku().stock]).toEqual([11, 2])
  expect(lastNews(1002)).toBe(`您支付的 89 元将原路退回：商家未发货，“${item().title}”的订单已关闭。`)
  expect(lastNews(1001)).toContain('货款已退给买家')
  const { data } = await buyer(getUserAfterSaleOrderList, { toPage: 1 })
  expect(data).toMatchObject([{ refundStatus: 5, personalStatus: 3 }])
  expect(actions.get('refunds')!.run({})).toMatchObject([{ orderNum: paid.orderNum, amount: 89 }])
})

test('a buyer on delivery hears, too, that nothing will come; nobody is told of money that was never paid', async () => {
  // Without this service the goods refuse `payType` 1, as the first test shows.
  item().serviceIds = [5]
  const { data } = await buyer(saveGoodsOrder, await wish(buyer, { payType: 1 }))
  moveClock(now() + 8 * day)
  expect(await statusOf(data)).toBe(11)
  expect(lastNews(1002)).toBe(`商家未发货，“${item().title}”的订单已关闭。`)
  // The end of the pattern matters: no word about returned money may follow.
  expect(lastNews(1001)).toMatch(/订单已关闭。$/)
  expect(actions.get('refunds')!.run({})).toEqual([])
})

/**
 * The item's id is the order's own, as an order holds one item.
 */
const complaint = ({ orderId }: { orderId: number }) => ({
  orderId,
  goodsOrderItemId: orderId,
  goodsOrderRefundReasonId: 1,
  content: '杯口有一处磕碰，想要退货',
  images: 'bucket://uploads/1.jpg',
})

test('what is told once more, because its answer was lost, is done once and reads as done', async () => {
  // Sends the same thing twice and wants equal answers. As they are equal, checking the code of
  // the first proves that both succeeded.
  const twice = async (send: () => Promise<{ code: number; data: unknown }>) => {
    const first = await send()
    expect(await send()).toEqual(first)
    expect(first.code).toBe(0)
    return first.data as number
  }
  const { data: unpaid } = await buyer(saveGoodsOrder, await wish(buyer))
  await twice(() => buyer(cancelOrder, unpaid))
  // The piece came back once: a second restocking would make 3.
  expect(sku().stock).toBe(2)
  const order = await bought()
  const parcel = { expressCollectionId: 1, expressNum: 'SF1' }
  await twice(() => keeper(deliverGoods, { ...order, takeWay: 0, ...parcel }))
  // Another way of delivery is not a repeat, and the order is no longer at 1.
  expect((await keeper(deliverGoods, { ...order, takeWay: 1 })).code).toBe(1)
  await twice(() => buyer(confirmReceivingGoods, order))
  const goodsOrderRefundId = await twice(() => buyer(applyGoodsRefund, complaint(order)))
  await twice(() => keeper(agreeGoodsOrderRefund, { goodsOrderRefundId }))
  await twice(() => buyer(addGoodsOrderRefundExpressInfo, { goodsOrderRefundId, ...parcel }))
  await twice(() => keeper(confirmGoodsOrderRefund, { goodsOrderRefundId }))
  expect(actions.get('refunds')!.run({})).toHaveLength(1)
  const { data } = await buyer(getGoodsOrderRefundInfo, { goodsOrderRefundId })
  // Four steps were each sent twice, yet no status is recorded a second time.
  expect(data.goodsOrderRefundRecordList.map(({ status }) => status)).toEqual([0, 3, 4, 5, 6])

  const reviewed = await received()
  const review = { goodsOrderItemId: reviewed.orderId, starRating: 5, content: '好', enclosures: [] }
  await twice(() => buyer(orderEvaluate, { ...reviewed, appraiseItems: JSON.stringify([review]) }))
  // The review was sent twice and is stored once.
  expect((await buyer(getGoodsAppraiseList, { goodsId: item().id, toPage: 1 })).totalCount).toBe(1)
})

test('a refused return goes on as an order, without a second case', async () => {
  const order = await received()
  const { data: goodsOrderRefundId } = await buyer(applyGoodsRefund, complaint(order))
  expect(await statusOf(order)).toBe(5)
  // Only the seller's side may accept a return, so the buyer's own attempt fails.
  expect((await buyer(agreeGoodsOrderRefund, { goodsOrderRefundId })).code).toBe(1)
  expect((await keeper(refuseGoodsOrderRefund, { goodsOrderRefundId, content: '' })).code).toBe(0)
  // The seller gave no reason, so the message ends right after the refusal.
  expect(lastNews(1002)).toMatch(/卖家拒绝了退货申请。$/)
  expect((await buyer(cancelGoodsOrderRefund, { goodsOrderRefundId })).code).toBe(1)
  expect(await statusOf(order)).toBe(3)
  // The order is back at 3, where a first request was accepted, but its one case has been used up.
  expect((await buyer(applyGoodsRefund, complaint(order))).code).toBe(1)
})

test('a seller who does nothing accepts, receives and pays back; a buyer who does nothing cancels', async () => {
  const step = async (goodsOrderRefundId: number) =>
    (await buyer(getGoodsOrderRefundInfo, { goodsOrderRefundId })).data.personalStatus
  const { data: first } = await buyer(applyGoodsRefund, complaint(await received()))
  const { data: second } = await buyer(applyGoodsRefund, complaint(await received()))
  // Two days without an answer from the seller count as acceptance, for both cases.
  moveClock(now() + 2 * day)
  expect(await step(first)).toBe(1)
  const parcel = { expressCollectionId: 2, expressNum: 'ZT1' }
  // Only the first case's goods are sent back; the second buyer's silence is what cancels that
  // case.
  await buyer(addGoodsOrderRefundExpressInfo, { goodsOrderRefundId: first, ...parcel })
  moveClock(now() + 5 * day)
  // Five more days end both: the first is received and paid back without the seller, the second is
  // called off.
  expect([await step(first), await step(second)]).toEqual([3, 5])
  const news = (userId: number) => systemMessages.where('userId', userId).map(({ message }) => message)
  expect(news(1002)).toContainEqual(expect.stringContaining('五天内未寄回商品'))
  expect(news(1001)).toContainEqual(expect.stringContaining('已自动退款给买家'))
  expect(actions.get('refunds')!.run({})).toMatchObject([{ amount: 89, reason: '退货退款' }])
  const { data } = await keeper(getAfterSaleOrderList, { shopId: 2001, type: 2, toPage: 1 })
  expect(data.map(({ refundStatus }) => refundStatus).sort()).toEqual([1, 3])
})

test('a sale is earned once its order is completed; of goods that came back only the postage', async () => {
  // Answers what waits to be settled, the total, and the shop's part of it, in that order.
  const earned = async () => {
    const { totalAmount, toBeSettledAmount, shopAmount } = (await keeper(getMyWalletInfo, undefined)).data
    return [toBeSettledAmount, totalAmount, shopAmount]
  }
  const sendBack = async () => {
    const { data: goodsOrderRefundId } = await buyer(applyGoodsRefund, complaint(await received()))
    await keeper(agreeGoodsOrderRefund, { goodsOrderRefundId })
    await buyer(addGoodsOrderRefundExpressInfo, { goodsOrderRefundId, expressCollectionId: 2, expressNum: 'ZT1' })
    moveClock(now() + 5 * day)
    return earned()
  }
  await received()
  // The goods have come, but the order isn't completed, so the 89 still wait.
  expect(await earned()).toEqual([89, 0, 0])
  moveClock(now() + 7 * day)
  expect(await earned()).toEqual([0, 89, 89])

  // One piece was sold above and two more orders follow, so the stock is filled up.
  sku().stock = 2
  expect(await sendBack()).toEqual([0, 89, 89])
  Object.assign(item(), { frankingPrice: 800 })
  // With 8 of postage the buyer pays 97 and gets 89 back. The seller keeps the 8, so 89 earned
  // before become 97.
  expect(await sendBack()).toEqual([0, 97, 97])
  const { data } = await keeper(getUserTransactionRecordList, { type: 0, toPage: 1 })
  // The latest comes first. The sale that was returned without postage stays listed with its 89,
  // but under `freeze` 3 and outside the total: 8 and 89 make the 97.
  expect(data.map(({ transactionBalance, freeze }) => [transactionBalance, freeze])).toEqual([
    [8, 1],
    [89, 3],
    [89, 1],
  ])
})
