/*
 * Follows promotions from purchase to end through the API, with a clock that the tests move. Each
 * test starts with two communities, circleId of user 1001 and other of a second user, and with
 * exactly 1500 points for 1001. The stranger and the invited user belong to neither, so their
 * looks and joins show what a promotion counts.
 */
import { beforeEach, expect, test } from 'vitest'
import {
  applyJoinCircle,
  createCardCircle,
  getCircleDetails,
  getIntegralExtensionCircleOrderInfo,
  getJoinCardCircleInfo,
  getMyExtensionCircleList,
  getMyLeaderCircleList,
  getRecommendCircleNewList,
  signOutCircle,
  transferCircleGroupLeader,
  useIntegralExtensionCircle,
} from '@/api/circle-service'
import { caller } from '../testCaller'
import { movePoints, pointsOf } from '../user-service/points'
import { newUser } from '../user-service/users'
import { day, moveClock, now } from '../world'
import { openTestWorld } from '../worlds'
import { circles, membersOf } from './circles'

/**
 * Placeholders that give the variables their type; beforeEach replaces them with callers in the
 * new world.
 */
let [owner, stranger, invited] = [caller(), caller(), caller()]
let circleId = 0
let other = 0

beforeEach(async () => {
  openTestWorld()
  for (const place of [1, 2])
    newUser({ phone: `1390000000${place}`, name: `新人${place}`, registerState: 1, vipLevel: 1 })
  owner = caller('13800000001')
  stranger = caller('13900000001')
  invited = caller('13900000002')
  const circle = { circleIntroduce: '一起去', joinType: 1 as const }
  await owner(createCardCircle, { ...circle, title: '茶山行' })
  await caller('13800000002')(createCardCircle, { ...circle, title: '影友会' })
  ;[circleId, other] = circles.rows.map(({ id }) => id)
  // Gives the other community two members against one.
  await caller('13800000003')(applyJoinCircle, { circleId: other })
  // Moves the difference, so that 1500 remain whatever the new world gave.
  movePoints(1001, 1500 - pointsOf(1001), '')
})

const region = { extensionRegion: '不限' }
/**
 * A package by its id, or id 0 with minutes as text.
 */
const buy = (choice: { id: number; time?: string }) =>
  owner(useIntegralExtensionCircle, { circleId, ...region, ...choice })
const ended = async () => (await owner(getMyExtensionCircleList, { type: 1, toPage: 1 })).data
/**
 * A row without an id becomes false, so it would show up in the comparison.
 */
const inFront = async () =>
  (await stranger(getRecommendCircleNewList, { toPage: 1 })).data.map((row) => 'id' in row && row.id)

test('a promotion is paid once, puts its community in front, and counts whom it brings until it ends', async () => {
  expect(await inFront()).toEqual([other, circleId])
  expect(await buy({ id: 1 })).toMatchObject({ code: 0, message: expect.stringMatching('.') })
  // Refused while the first one runs, and not charged: 1500 - 1000 leaves 500.
  expect((await buy({ id: 1 })).code).toBe(1)
  expect([pointsOf(1001), await inFront()]).toEqual([500, [circleId, other]])

  // Counts one look: the owner is no outsider, the stranger's second look adds nothing, and the
  // invited user below came through somebody's share.
  for (const viewer of [owner, stranger, stranger]) await viewer(getJoinCardCircleInfo, { circleId })
  await invited(getJoinCardCircleInfo, { circleId, shareUserId: 1001 })
  // Both join, but joinNum becomes 1, since the invited user was never counted as a looker.
  for (const newcomer of [stranger, invited]) await newcomer(applyJoinCircle, { circleId })
  const circle = { extensionStatus: 1, seeNum: 1, joinNum: 1 }
  expect((await owner(getCircleDetails, { circleId })).data).toMatchObject(circle)
  // Plain members learn that it runs, but neither its order, its end nor its figures.
  const forMembers = { extensionStatus: 1, extensionOrderId: 0, extensionExpireTime: '', seeNum: 0, joinNum: 0 }
  expect((await stranger(getCircleDetails, { circleId })).data).toMatchObject(forMembers)

  // Package 1 lasts one day, and a promotion whose end is exactly now no longer runs.
  moveClock(now() + day)
  const [{ orderId }] = await ended()
  expect(await ended()).toMatchObject([{ circleId, extensionStatus: 1, seeNum: 1, joinNum: 1 }])
  expect((await owner(getIntegralExtensionCircleOrderInfo, { orderId })).data.packageId).toBe(1)
  // The new promotion counts from zero; the figures of the ended one stay with that one.
  await buy({ id: 0, time: '60' })
  expect((await owner(getCircleDetails, { circleId })).data).toMatchObject({ seeNum: 0, joinNum: 0 })
})

// 59 and 1001 lie just outside the range of 60 to 1000; 90 minutes cost 90 points, 1500 - 90 =
// 1410.
test.each([
  { time: '59', code: 1, left: 1500 },
  { time: '1001', code: 1, left: 1500 },
  { time: '90.5', code: 1, left: 1500 },
  { time: '90', code: 0, left: 1410 },
])('$time minutes of promotion leave $left points', async ({ time, code, left }) => {
  expect([(await buy({ id: 0, time })).code, pointsOf(1001)]).toEqual([code, left])
})

test('too few points, and nobody but the owner, promote nothing', async () => {
  // Package 2 costs 2400 points, more than the 1500 there are.
  expect((await buy({ id: 2 })).code).toBe(6666)
  await stranger(applyJoinCircle, { circleId })
  expect((await stranger(useIntegralExtensionCircle, { circleId, ...region, id: 0, time: 60 })).code).toBe(1)
  expect((await owner(getMyLeaderCircleList, { toPage: 1 })).data).toMatchObject([{ extensionStatus: 0 }])
})

test('promotions go to a new owner, and with a dissolved community', async () => {
  await buy({ id: 0, time: '60' })
  moveClock(now() + day)
  await stranger(applyJoinCircle, { circleId })
  // The stranger joined last and so stands at the end of the members.
  await owner(transferCircleGroupLeader, { circleId, groupLeaderUserId: membersOf({ id: circleId }).at(-1)!.userId })
  expect(await ended()).toEqual([])
  expect((await stranger(getMyExtensionCircleList, { type: 1, toPage: 1 })).data).toHaveLength(1)
  // Now the owner, the stranger leaves as such, which ends the community although 1001 is still in
  // it.
  await stranger(signOutCircle, { circleId, memberType: 1 })
  expect((await stranger(getMyExtensionCircleList, { type: 1, toPage: 1 })).data).toEqual([])
})
