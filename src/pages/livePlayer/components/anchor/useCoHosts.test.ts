/*
 * Plays requests, co-host lists and acceptances into useCoHosts and checks which rows remain, in
 * which order. Signals go in through hears, just as the room's messages would bring them, and the
 * backend's answer is set by a mock. Fake timers let the 15 seconds pass at once.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { anchorAcceptAudienceConnectMicrophone } from '@/api/live-service'
import type { CoHost } from '@/api/records/live'
import { Signal } from '@/api/records/liveRoom'
import { showTipsModel } from '@/lib/tips'
import { firstSwitches } from '../room/onAir'
import { useCoHosts } from './useCoHosts'

// Vitest lifts these mocks above the imports, so useCoHosts already gets them when it is loaded.
vi.mock('@/api/live-service', () => ({ anchorAcceptAudienceConnectMicrophone: vi.fn() }))
vi.mock('@/lib/tips', () => ({ showTipsModel: vi.fn(), tellFailure: vi.fn() }))
vi.mock('@/lib/storage', () => ({}))
vi.mock('@/store/me', () => ({ useMe: () => ({ id: 1001 }) }))

const person = (userId: number) => ({ userId, userName: `茶友${userId}`, face: '' })
const coHost = (userId: number): CoHost => ({
  ...person(userId),
  playStreamUrl: '',
  cdnPlayStreamUrl: '',
  muted: false,
})

let coHosts: ReturnType<typeof useCoHosts>
const asks = (userId: number) => coHosts.hears[Signal.coHostRequest]!(person(userId))
/**
 * The list is complete each time: whoever isn't in it is no co-host now. outUserId names somebody
 * who has just left.
 */
const stand = (userIds: number[], outUserId?: number) =>
  coHosts.hears[Signal.coHosts]!({ outUserId, commonMixStreamList: userIds.map(coHost) })
const ids = () => coHosts.rows.map(({ userId }) => userId)
/**
 * Holds for all later calls until it is set again; mockRejectedValueOnce takes precedence for a
 * single one.
 */
const answer = (code: number) =>
  vi.mocked(anchorAcceptAudienceConnectMicrophone).mockResolvedValue({ code, message: '申请已失效' } as never)

beforeEach(() => {
  vi.useFakeTimers()
  // Calls from an earlier test would otherwise count in toHaveBeenCalledOnce.
  vi.mocked(showTipsModel).mockClear()
  // The scope gives the composable's effects an owner, as there is no component here.
  coHosts = effectScope().run(() => useCoHosts(() => ({ liveId: 7 }), { ...firstSwitches }))!
  answer(0)
})
afterEach(() => vi.useRealTimers())

test('each who asks has one row, the latest first, and loses it on leaving, also when nobody told of that', () => {
  for (const userId of [1, 2, 2]) asks(userId)
  stand([1])
  // User 1 is a co-host already, so asking again neither adds a row nor moves the old one, and
  // only user 2 is waiting.
  asks(1)
  expect(ids()).toEqual([2, 1])
  expect(coHosts.waiting).toBe(1)
  // The room was loaded anew, or cut off for a while.
  stand([3, 4])
  // User 1 is missing from the list and goes without a word of leaving; 3 and 4 never asked here
  // and still get rows, in front of 2, who is waiting.
  expect(ids()).toEqual([4, 3, 2])
  stand([3], 4)
  expect(ids()).toEqual([3, 2])
})

test('whoever is accepted has 15 seconds, and whoever asks anew meanwhile begins anew', async () => {
  for (const userId of [1, 2, 3]) asks(userId)
  // Goes through a copy, since accepting may change the rows during the loop.
  for (const row of [...coHosts.rows]) await coHosts.accept(row)
  stand([1])
  stand([1], 2)
  // User 2 was accepted, left and asks anew, so the time that ran for the first request mustn't
  // remove the second.
  asks(2)
  vi.advanceTimersByTime(15_000)
  // User 1 is connected and 2 is waiting anew; only 3 let the time pass, hence a single message.
  expect(ids()).toEqual([2, 1])
  expect(showTipsModel).toHaveBeenCalledOnce()
  expect(showTipsModel).toHaveBeenCalledWith('连接超时')
})

test('a request that no longer stands goes, any other refusal leaves it', async () => {
  asks(1)
  vi.mocked(anchorAcceptAudienceConnectMicrophone).mockRejectedValueOnce(new Error('offline'))
  await coHosts.accept(coHosts.rows[0])
  answer(1)
  await coHosts.accept(coHosts.rows[0])
  // Neither a failed call nor code 1 uses up the request: the row stays and can be accepted again.
  expect(coHosts.rows).toMatchObject([{ userId: 1, isAccepted: false }])
  // This code alone says that the request has lapsed, so its row goes.
  answer(2222)
  await coHosts.accept(coHosts.rows[0])
  expect(ids()).toEqual([])
})
