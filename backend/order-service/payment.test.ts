/*
 * Runs orders from token to payment, status and refund through the same calls as the app. Each
 * test gets a fresh world and two callers, whose user ids are 1001 for the buyer and 1002 for the
 * rival. Purchases with points cover the ordinary way; seats, a kind of order made for these
 * tests, can be closed by a rival's payment or by time. The `paid` action stands in for a payment
 * report that comes from outside.
 */
import { beforeEach, expect, test } from 'vitest'
import {
  callWxXcxOrAlipayOrderPay,
  getOrderPayStatus,
  getOrderToken,
  savePurchaseIntegralOrder,
} from '@/api/order-service'
import type { OrderRef, Purchase } from '@/api/records/order'
import { service } from '@/api/service'
import { getIntegralInfo } from '@/api/user-service'
import { actions } from '../backstage'
import { is } from '../checks'
import { systemMessages } from '../common-service/systemMessages'
import { deadline } from '../deadlines'
import { caller } from '../testCaller'
import { users } from '../user-service/users'
import { day, hour, moveClock, now } from '../world'
import { openTestWorld } from '../worlds'
import { orderKind } from './orders'
import { sell } from './sell'
import { recordToken } from './tokens'

type Ask = ReturnType<typeof caller>
let buyer: Ask
let rival: Ask

beforeEach(() => {
  openTestWorld()
  // This set lives outside the world's tables, so a seat sold in one test would stay sold in the
  // next.
  taken.clear()
  buyer = caller('13800000001')
  rival = caller('13800000002')
})

/**
 * Type 7 is what savePurchaseIntegralOrder accepts; 2 gives a token of the wrong kind. Each call
 * fetches a token of its own.
 */
const points = async (type: 2 | 7 = 7, id = 2) => ({
  orderToken: (await buyer(getOrderToken, { type })).data,
  id,
  payChannels: 'xcx' as const,
})
const pay = (ask: Ask, { orderNum }: OrderRef) => ask(callWxXcxOrAlipayOrderPay, { orderNum })
const status = async (ask: Ask, { orderNum }: OrderRef) => (await ask(getOrderPayStatus, { orderNum })).code

/** Whoever pays first gets the seat. */
const taken = new Set<number>()
const saveSeat = service('order-service/test').signed<{ seat: number } & Purchase, OrderRef>('saveSeat')
const seats = orderKind<{ seat: number; isOver: boolean }>('testSeats', {
  placed(order) {
    // `endings` is declared further down because it needs `seats` first. That works since this
    // runs only when an order is placed.
    endings.set(order, now() + hour)
  },
  closed: ({ seat, isOver }) => (isOver ? '订单已超时' : taken.has(seat) ? '该座位已售出' : undefined),
  paid: ({ seat }) => void taken.add(seat),
  pageOf: ({ seat }) => `/seats/${seat}`,
})
// The price is in cents: 1990 is the 19.9 yuan that the refund shows below.
sell(saveSeat, seats, 'seat', { seat: is.id }, ({ seat }) => ({ price: 19_90, title: '前排', seat, isOver: false }))
const endings = deadline('testSeatsEnd', seats, (order) => void (order.isOver = true))
const seat = (userId: number) => ({
  seat: 5,
  payChannels: 'xcx' as const,
  orderToken: recordToken(users.existing(userId), seats, 5),
})

test('a token is good for its owner, for its kind, and for a day', async () => {
  const order = await points()
  expect((await rival(savePurchaseIntegralOrder, order)).code).toBe(1)
  expect((await buyer(savePurchaseIntegralOrder, await points(2))).code).toBe(1)
  // Exactly one day on, the token must already be refused.
  moveClock(now() + day)
  expect((await buyer(savePurchaseIntegralOrder, order)).code).toBe(1)
})

test('sent again, a token leads to the order that it has made, until that is paid', async () => {
  const order = await points()
  const first = await buyer(savePurchaseIntegralOrder, order)
  expect(first.code).toBe(0)
  expect(await buyer(savePurchaseIntegralOrder, order)).toEqual(first)
  // The token is bound to what it has bought: with another id it doesn't lead back to the first
  // order.
  expect((await buyer(savePurchaseIntegralOrder, { ...order, id: 3 })).code).toBe(1)
  await pay(buyer, first.data)
  expect((await buyer(savePurchaseIntegralOrder, order)).message).toBe('订单已支付')
})

test('a record hands out the same token until it is used; two open checkouts have two', async () => {
  const { orderToken } = seat(1001)
  expect(seat(1001).orderToken).toBe(orderToken)
  expect(seat(1002).orderToken).not.toBe(orderToken)
  // The token was made for seat 5, so it can't buy seat 6.
  expect((await buyer(saveSeat, { ...seat(1001), seat: 6 })).code).toBe(1)
  expect((await buyer(saveSeat, seat(1001))).code).toBe(0)
  expect(seat(1001).orderToken).not.toBe(orderToken)
  expect((await points()).orderToken).not.toBe((await points()).orderToken)
})

test('a payment counts once, however often it is reported, and only its buyer hears of it', async () => {
  const { data } = await buyer(savePurchaseIntegralOrder, await points())
  const before = (await buyer(getIntegralInfo, undefined)).data.integral
  expect(await status(buyer, data)).toBe(1)
  await pay(buyer, data)
  await pay(buyer, data)
  // The second `pay` is stopped by refuseUnlessOpen. This report goes straight to settle, which
  // must itself notice payTime; otherwise the 300 points would be added twice.
  actions.get('paid')!.run({ orderNum: data.orderNum })
  expect((await buyer(getIntegralInfo, undefined)).data.integral).toBe(before + 300)
  expect([await status(buyer, data), await status(rival, data)]).toEqual([0, 1])
  expect(await status(buyer, { orderId: 0, orderNum: '' })).toBe(1)
})

test('who pays too late is told so; money that is on its way goes back, once', async () => {
  const order = { ...seat(1002) }
  // Both orders for seat 5 are saved while it is free. Only the buyer's payment closes this one.
  const { data: late } = await rival(saveSeat, order)
  await pay(buyer, (await buyer(saveSeat, seat(1001))).data)
  expect((await pay(rival, late)).message).toBe('该座位已售出')
  expect((await rival(saveSeat, order)).message).toBe('该座位已售出')
  // The first report makes a refund and leaves payTime at 0. The second finds that refund and
  // stops, so one row is expected.
  for (let report = 0; report < 2; report++) actions.get('paid')!.run({ orderNum: late.orderNum })
  expect(actions.get('refunds')!.run({})).toMatchObject([{ orderNum: late.orderNum, amount: 19.9 }])
  expect(await rival(getOrderPayStatus, late)).toMatchObject({ code: 1016, message: '该座位已售出，款项将原路退回' })
  expect(systemMessages.where('userId', 1002).at(-1)).toMatchObject({
    message: '您为“前排”支付的 19.9 元将原路退回：该座位已售出。',
    jumpUrl: '/seats/5',
  })
})

test('an order can end by itself', async () => {
  const { data } = await buyer(saveSeat, seat(1001))
  // The order ends at this very moment: the deadline sets isOver, which `closed` looks at before
  // it asks whether the seat is taken.
  moveClock(now() + hour)
  expect((await pay(buyer, data)).message).toBe('订单已超时')
})
