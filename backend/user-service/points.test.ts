/*
 * Tests how points are earned: once by a task, daily by signing in, and by inviting others. The
 * steps go through the app's calls and the staff's actions, and the balance is read afterwards.
 * The expected sums follow from the amounts in points.ts and have to change with them.
 */
import { beforeEach, expect, test } from 'vitest'
import { createCardCircle } from '@/api/circle-service'
import { getCode } from '@/api/push-service'
import { openShop } from '@/api/shop-service'
import { getIntegralInfo, integralSingin, registerOrSetPassword } from '@/api/user-service'
import { actions } from '../backstage'
import { merchants } from '../pay-service/merchants'
import { caller } from '../testCaller'
import { day, moveClock, now } from '../world'
import { openTestWorld } from '../worlds'
import { grant } from './memberships'
import { pointsOf } from './points'
import { users } from './users'

beforeEach(() => openTestWorld())

const shop = {
  logo: 'bucket://logo.png',
  shopName: '远方影像',
  shopClassifyId: 1,
  province: '浙江省',
  city: '杭州市',
  area: '西湖区',
  address: '龙井路 1 号',
  userName: '周明远',
  phone: '13800000002',
  takeAddress: '龙井路 1 号',
}
const [second, guest] = ['13800000002', '13800000003']

// The task needs both a shop and a membership, and either may come last, so both steps have to
// look for finished tasks.
for (const first of ['shop', 'membership']) {
  test(`a shop with a membership earns its points once, the ${first} coming first`, async () => {
    const owner = caller(second)
    const steps = [() => owner(openShop, shop), () => grant(users.existing(1002), 1, '')]
    if (first === 'membership') steps.reverse()
    await steps[0]()
    const early = (await owner(getIntegralInfo, undefined)).data
    // The 30 are for the business card, which was complete already: the first step looks through
    // all tasks, not just its own.
    expect([early.userIntegralTaskComplete.perfectShop, early.integral]).toEqual([0, 30])
    await steps[1]()
    // Opening the shop once more must bring nothing: 30 + 500 stays 530.
    await owner(openShop, shop)
    const late = (await owner(getIntegralInfo, undefined)).data
    expect([late.userIntegralTaskComplete.perfectShop, late.integral]).toEqual([1, 530])
  })
}

test('only the first community and the first registration as a merchant earn points', async () => {
  const owner = caller(second)
  const circle = { title: '影友', circleIntroduce: '每周六外拍', joinType: 1 as const }
  await owner(createCardCircle, circle)
  await owner(createCardCircle, circle)
  // 30 for the card and 20 for the first community; the second adds nothing.
  expect(pointsOf(1002)).toBe(50)
  // Two registrations of different types, each granted by the staff before the next is added. Only
  // the first brings 300, so 50 becomes 350.
  for (const merchantType of [3, 2] as const) {
    const account = { openBank: '', settleAccountNo: '', contactPhone: '', openTime: now() }
    merchants.add({
      ...account,
      userId: 1002,
      merchantType,
      status: 1,
      holder: '',
      certNo: '',
      company: '',
      papers: {},
    })
    actions.get('merchant')!.run({ phone: second, answer: '同意' })
  }
  expect(pointsOf(1002)).toBe(350)
})

test('each day has one sign-in, which brings members twice as much', async () => {
  for (const [phone, points] of [
    ['13800000001', 20],
    [guest, 10],
  ] as const) {
    const user = caller(phone)
    expect((await user(integralSingin, undefined)).data).toBe(points)
    expect((await user(integralSingin, undefined)).message).toBe('今天已签到')
    // The balance equals the day's points, so neither user had any before, and the refused second
    // sign-in booked none.
    expect((await user(getIntegralInfo, undefined)).data).toMatchObject({ integral: points, isSignIn: 1 })
  }
  // Sign-ins are told apart by the day of their time, so moving the clock is enough and no flag
  // has to be reset.
  moveClock(now() + day)
  expect((await caller(guest)(getIntegralInfo, undefined)).data.isSignIn).toBe(0)
})

test('whoever registers through a link earns its sharer points', async () => {
  const phone = '13900000001'
  const visitor = caller()
  await visitor(getCode, { phone, type: 0 })
  // The code is read from the texts that the staff can see, as no real message arrives here.
  const [{ text }] = actions.get('texts')!.run({ phone }) as { text: string }[]
  const registration = { phone, code: /\d{6}/.exec(text)![0], type: 0, password: 'secret99' } as const
  const device = { registerSource: 1, loginDevice: 'android', loginDeviceBrand: '', deviceId: '' } as const
  await visitor(registerOrSetPassword, { ...registration, ...device, recommendUserId: '1001' })
  // 20 and not 10, because the sharer is a member and earns double.
  expect(pointsOf(1001)).toBe(20)
})
