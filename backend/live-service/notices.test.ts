/*
 * Plays announced lives through, from the notice to the figures and the poster of the live, mostly
 * by the calls that a phone makes. Where a test needs the record itself, or an event from
 * elsewhere, it uses `startLive`, `endLive`, `handOver` and `settle` directly. `beforeEach` opens
 * the world 'live' for each test, in which user 1001 owns circle 3001, 1002 is a member and 1003
 * is not. Time passes by `moveClock`, and what has fallen due happens only when `meetDeadlines` is
 * called.
 */
import { beforeEach, expect, test } from 'vitest'
import { applyJoinCircle, examineCircleApply } from '@/api/circle-service'
import {
  anchorGetLiveNoticeLast,
  createLiveNotice,
  generatePosterImg,
  getAnchorEndLiveStatistics,
  getLiveNoticeInfo,
  getLiveStatisticsData,
  getLiveVideotapeList,
  memberGetLiveStatisticsData,
  revokeLiveNotice,
  sendNoticeToLive,
  subscribeLiveNotice,
} from '@/api/live-service'
import { circles, memberIn } from '../circle-service/circles'
import { handOver, leave } from '../circle-service/leaving'
import { meetDeadlines } from '../deadlines'
import { onSale } from '../goods-service/goods'
import { addresses } from '../order-service/addresses'
import { goodsOrders } from '../order-service/goodsOrders'
import { placeOrder, settle } from '../order-service/orders'
import { purchase } from '../order-service/purchase'
import { caller, lastNews } from '../testCaller'
import { dateTime } from '../time'
import { users } from '../user-service/users'
import { openTestWorld } from '../worlds'
import { day, hour, moveClock, now } from '../world'
import { notices } from './notices'
import { endLive, startLive } from './steering'

let owner: ReturnType<typeof caller>
let member: ReturnType<typeof caller>
let stranger: ReturnType<typeof caller>
beforeEach(() => {
  openTestWorld('live')
  owner = caller('13800000001')
  member = caller('13800000002')
  stranger = caller('13800000003')
})

/**
 * The start time is reckoned from the clock at each call, twelve hours ahead, which the test of
 * the deadline counts on.
 */
const wish = (changes = {}) => ({
  circleId: 3001,
  title: '明早试茶',
  startTime: dateTime(now() + 12 * hour),
  ...changes,
})
const announced = async () => (await owner(createLiveNotice, wish())).data!
/**
 * Asks without a user, which works because `getLiveNoticeInfo` is registered with `answer` and not
 * with `answerUser`.
 */
const statusOf = async (id: number) => (await caller()(getLiveNoticeInfo, { id })).data!.status
/**
 * Starts the live without a call, so that the tests get the stored record, which `endLive` needs.
 * With 0 no notice is named, and `startLive` looks for one only in a live that it replaces.
 */
const begin = (liveNoticeId = 0) =>
  startLive(users.existing(1001), { circleId: 3001, title: '试茶', cover: 'bucket://demo/people/1.png', liveNoticeId })

test('an owner announces one live at a time, for a time to come', async () => {
  expect((await member(createLiveNotice, wish())).code).not.toBe(0)
  expect((await owner(createLiveNotice, wish({ startTime: dateTime(now() - hour) }))).code).not.toBe(0)
  // Kept for the second attempt: `createLiveNotice` knows a repeated request by its equal title
  // and start time.
  const told = wish()
  const { data: id } = await owner(createLiveNotice, told)
  // The first answer was lost.
  expect((await owner(createLiveNotice, told)).data).toBe(id)
  expect((await owner(createLiveNotice, wish({ title: '另一场' }))).message).toBe('开播前，你只能创建一个直播预告')
  expect(notices.rows).toHaveLength(1)
})

test('people book a live until it begins or is called off', async () => {
  const id = await announced()
  await stranger(subscribeLiveNotice, { id })
  // Booking again is no error, but must not count twice: `subscribeNum` below stays 1.
  await stranger(subscribeLiveNotice, { id })
  expect((await stranger(getLiveNoticeInfo, { id })).data).toMatchObject({ subscribeStatus: 1, subscribeNum: 1 })
  // The same notice for somebody unknown: their own `subscribeStatus` is 0, although one person
  // has booked.
  expect((await caller()(getLiveNoticeInfo, { id })).data).toMatchObject({ subscribeStatus: 0, status: 0 })
  expect((await member(revokeLiveNotice, { id })).code).not.toBe(0)
  // As after a lost answer, the second time changes nothing.
  for (let times = 0; times < 2; times++) expect((await owner(revokeLiveNotice, { id })).code).toBe(0)
  expect(await statusOf(id)).toBe(3)
  expect((await member(subscribeLiveNotice, { id })).code).not.toBe(0)

  // Possible only because the first notice now has status 3. The second one goes the other way,
  // from 0 to 1 when its live starts, and to 2 when that ends.
  const next = await announced()
  const live = begin(next)
  expect(await statusOf(next)).toBe(1)
  expect((await owner(revokeLiveNotice, { id: next })).code).not.toBe(0)
  endLive(live)
  expect(await statusOf(next)).toBe(2)
})

test('a live that never comes is forgotten after a day, and with its owner', async () => {
  const id = await announced()
  await member(subscribeLiveNotice, { id })
  // The live was due after 12 hours, and its notice expires a day later, after 36. So it still
  // stands at 24 hours and has been called off at 48.
  moveClock(now() + day)
  meetDeadlines()
  expect(await statusOf(id)).toBe(0)
  moveClock(now() + day)
  meetDeadlines()
  // The wide colon stands between the anchor's name and the title in the message that
  // `tellBookers` writes, so the member who had booked has been told.
  expect([await statusOf(id), lastNews(1002)]).toEqual([3, expect.stringContaining('：')])

  const next = await announced()
  const circle = circles.existing(3001)
  // The notice was the former owner's, and handing over the circle calls it off long before its
  // deadline.
  handOver(circle, memberIn(circle, { id: 1002 })!)
  expect(await statusOf(next)).toBe(3)
})

test('during a live its anchor announces the next one', async () => {
  // Starting the live sets its notice to 1. It is no longer pending, so the next answer is null,
  // and the owner may announce another one while on air.
  const { id: liveId } = begin(await announced())
  expect((await owner(anchorGetLiveNoticeLast, undefined)).data).toBeNull()
  const liveNoticeId = await announced()
  expect((await owner(anchorGetLiveNoticeLast, undefined)).data).toMatchObject({ id: liveNoticeId })
  expect((await member(sendNoticeToLive, { liveId, liveNoticeId })).code).not.toBe(0)
  expect((await owner(sendNoticeToLive, { liveId, liveNoticeId })).code).toBe(0)
  const { data } = await member(getLiveVideotapeList, { circleId: 3001, toPage: 1 })
  // The live still runs, so it isn't among the videotapes yet.
  expect(data).toMatchObject({ liveList: [], liveNotice: { id: liveNoticeId } })
})

test('a live counts whom and what it has brought, and tells the amount to its owner alone', async () => {
  const live = begin()
  const circle = circles.existing(3001)
  circle.joinType = 2
  const wanted = { circleId: 3001, importUserId: 1002, liveId: live.id, content: '想学炒茶' }
  const newcomer = users.existing(1003)
  // The newcomer joins, leaves and joins again by the same live, and the figures below must still
  // count one person and one invitation.
  for (let times = 0; times < 2; times++) {
    await stranger(applyJoinCircle, wanted)
    await owner(examineCircleApply, { circleId: 3001, type: 0, ids: '1003' })
    if (!times) leave(memberIn(circle, newcomer)!)
  }

  const [item] = onSale(users.existing(1001).shopId)
  const place = { userName: '陈雨', phone: newcomer.phone, province: '上海市', city: '上海市', area: '徐汇区' }
  const { id: expressId } = addresses.add({ ...place, userId: 1003, address: '武康路 376 号', isDefault: 1 })
  const order = (liveId: number) => {
    const chosen = { goodsId: item.id, goodsSkuId: item.skus[0].id, expressId, num: 1 }
    return placeOrder(
      goodsOrders,
      newcomer,
      'xcx',
      purchase({ ...chosen, payType: 0, liveId, shareUserId: 0 }, newcomer),
    )
  }
  // Three orders, of which only the first may count: the second is paid but names no live, and the
  // third names the live but is never paid.
  const paid = order(live.id)
  settle(paid.orderNum)
  settle(order(0).orderNum)
  order(live.id)
  endLive(live)

  const liveId = live.id
  // The order keeps its price in hundredths of the amount that the figures show.
  const figures = { joinCircleNum: 1, goodsSaleAmount: goodsOrders.rows[0].price / 100 }
  const ranking = [{ userName: users.existing(1002).name, inviteNum: 1 }]
  // The clock isn't moved between start and end, so the duration is zero.
  expect((await owner(getAnchorEndLiveStatistics, { liveId })).data).toMatchObject({
    ...figures,
    time: '00:00:00',
    inviteJoinCircleRankingList: ranking,
  })
  expect((await owner(getLiveStatisticsData, { liveId })).data!.liveSettlement).toMatchObject(figures)
  expect((await member(getLiveStatisticsData, { liveId })).code).not.toBe(0)
  const shown = (await member(memberGetLiveStatisticsData, { liveId })).data!
  expect(shown).toMatchObject({ title: '试茶', inviteJoinCircleRankingList: ranking })
  // The member's answer leaves the settlement out altogether; an amount of 0 would fail here.
  expect(shown.liveSettlement).toBeUndefined()
})

test('a live has a poster', async () => {
  const { id: liveId } = begin()
  const { data } = await member(generatePosterImg, { liveId, face: '', userName: '系统' })
  // A PNG holds its width as a big-endian number from byte 16 on. The layout is 600 wide and drawn
  // at 1.25, which makes 750.
  expect(Buffer.from(data!, 'base64').readUInt32BE(16)).toBe(750)
})
