import { expect, test } from 'vitest'
import {
  callWxXcxOrAlipayOrderPay,
  getOrderPayStatus,
  getOrderToken,
  savePurchaseIntegralOrder,
} from '@/api/order-service'
import { getIntegralInfo } from '@/api/user-service'
import { open } from '../app'
import { actions } from '../backstage'
import { caller } from '../testCaller'

open()
const buyer = caller('13800000001')
const stranger = caller('13800000002')
const order = async (type: 2 | 7 = 7) => ({
  orderToken: (await buyer(getOrderToken, { type })).data,
  id: 2,
  payChannels: 'xcx' as const,
})

test('a token places one order, for its owner and for its kind', async () => {
  const points = await order()
  expect((await stranger(savePurchaseIntegralOrder, points)).code).toBe(1)
  expect((await buyer(savePurchaseIntegralOrder, await order(2))).code).toBe(1)
  expect((await buyer(savePurchaseIntegralOrder, points)).code).toBe(0)
  expect((await buyer(savePurchaseIntegralOrder, points)).code).toBe(1)
})

test('a payment counts once, however often it is reported, and only its buyer hears of it', async () => {
  const points = async () => (await buyer(getIntegralInfo, undefined)).data.integral
  const before = await points()
  const { orderNum } = (await buyer(savePurchaseIntegralOrder, await order())).data
  const status = async (ask = buyer, number = orderNum) => (await ask(getOrderPayStatus, { orderNum: number })).code
  expect(await status()).toBe(1)
  await buyer(callWxXcxOrAlipayOrderPay, { orderNum })
  await buyer(callWxXcxOrAlipayOrderPay, { orderNum })
  actions.get('paid')!.run({ orderNum })
  expect(await points()).toBe(before + 300)
  expect([await status(), await status(stranger), await status(buyer, '')]).toEqual([0, 1, 1])
})
