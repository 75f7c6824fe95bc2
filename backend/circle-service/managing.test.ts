import { beforeEach, expect, test } from 'vitest'
import {
  applyJoinCircle,
  createCardCircle,
  editCircle,
  getCircleDetails,
  getJoinCardCircleInfo,
  signOutCircle,
} from '@/api/circle-service'
import { callWxXcxOrAlipayOrderPay, saveJoinCircleOrder } from '@/api/order-service'
import { refunds } from '../order-service/orders'
import { caller } from '../testCaller'
import { movePoints } from '../user-service/points'
import { hour, moveClock, now } from '../world'
import { openTestWorld } from '../worlds'
import { circles, memberIn, membersOf } from './circles'
import { joinOrders } from './joinOrders'

let owner: ReturnType<typeof caller>
let friend: ReturnType<typeof caller>
let newcomer: ReturnType<typeof caller>

beforeEach(() => {
  openTestWorld()
  owner = caller('13800000001')
  friend = caller('13800000002')
  newcomer = caller('13800000003')
})

async function found(price?: { joinMoney: number; percentMoney: number }) {
  const texts = { title: '茶山行', circleIntroduce: '一起去茶山' }
  await owner(createCardCircle, { ...texts, joinType: price ? 4 : 1, ...price })
  return circles.rows.at(-1)!
}

test('managers change the texts, the owner everything, members nothing', async () => {
  const circle = await found()
  const circleId = circle.id
  await friend(applyJoinCircle, { circleId })
  const rename = { circleId, title: '茶山行 100%' }
  expect((await friend(editCircle, rename)).code).toBe(1)
  memberIn(circle, { id: 1002 })!.type = 3
  expect((await friend(editCircle, rename)).code).toBe(0)
  expect((await friend(editCircle, { circleId, title: '' })).message).toBe('社群名称不能为空')
  for (const change of [{ isShutupStatus: 1 }, { joinType: 3 }, { title: '改', isCardHome: 1 }] as const) {
    expect((await friend(editCircle, { circleId, ...change })).code).toBe(1)
    expect((await owner(editCircle, { circleId, ...change })).code).toBe(0)
  }
  expect((await friend(getCircleDetails, { circleId })).data).toMatchObject({
    title: '改',
    isShutupStatus: 1,
    joinType: 3,
  })
})

test.each([
  { hours: 24.9, who: 'the member', paidBack: 1000 },
  { hours: 25, who: 'the member', paidBack: undefined },
  { hours: 1, who: 'the owner', paidBack: 1000 },
])('$who ends a paid membership after $hours hours: $paidBack cents go back', async ({ hours, who, paidBack }) => {
  const circle = await found({ joinMoney: 10, percentMoney: 3 })
  const circleId = circle.id
  movePoints(1003, 10, '')
  const { orderToken } = (await newcomer(getJoinCardCircleInfo, { circleId })).data
  const order = { circleId, orderToken, shareUserId: circle.ownerId, payChannels: 'xcx' as const }
  await newcomer(callWxXcxOrAlipayOrderPay, (await newcomer(saveJoinCircleOrder, order)).data)
  expect(joinOrders.rows).toMatchObject([{ reward: 300, isPaidBack: false }])

  moveClock(now() + hours * hour)
  await (who === 'the owner' ? owner : newcomer)(signOutCircle, { circleId })
  expect(membersOf(circle)).toHaveLength(who === 'the owner' ? 0 : 1)
  expect(refunds.rows[0]?.amount).toBe(paidBack)
  expect(joinOrders.rows[0].isPaidBack).toBe(Boolean(paidBack))
})
