/*
 * Plays a demand for photographers through from publishing and enrolling to choosing, ending and
 * deleting. Each test begins with `open`, which builds the world, sets the shared `publisher` and
 * returns three providers who are ready to enrol. `publish` gives the id that `applicants` and
 * `adopt` work with, while `inHall` and `stateFor` show the outcome as a guest and as a provider
 * see it. States depend on the clock, so tests move it rather than wait.
 */
import { expect, test } from 'vitest'
import {
  addDispatch,
  closeDispatch,
  delDispatch,
  editDispatch,
  eliminate,
  getDispatchInfo,
  getDispatchList,
  getDispatchOrderTakingList,
  getMyDispatchList,
  getMyOrderTakingList,
  getUserOrderTakingCaseInfoList,
  orderTakingEnroll,
  orderTakUse,
  saveUserOrderTakingCaseInfo,
} from '@/api/bespoke-service'
import type { DispatchDemandType } from '@/api/records/dispatch'
import { systemMessages } from '../common-service/systemMessages'
import { merchants } from '../pay-service/merchants'
import { caller, closeAccount } from '../testCaller'
import { dateTime } from '../time'
import { newUser, users } from '../user-service/users'
import { day, hour, moveClock, now } from '../world'
import { openTestWorld } from '../worlds'
import { register } from '../worlds/tests/dispatches'

let publisher: ReturnType<typeof caller>
const phones = ['13800000002', '13800000003', '13800000004']

/** A certified publisher, and three certified photographers with an offer for live photos. */
async function open() {
  openTestWorld()
  newUser({ phone: phones[2], registerState: 1, name: '三号' })
  users.rows.forEach(({ id }) => register(id, 3))
  publisher = caller('13800000001')
  const providers = phones.map((phone) => caller(phone))
  // Each provider needs an offer of the demand's type, here 3, or enrolling is refused with 4444.
  for (const provider of providers) await offer(provider, 800)
  return providers
}

const offer = (provider: typeof publisher, quotationAmount: number, demandType: DispatchDemandType = 3) =>
  provider(saveUserOrderTakingCaseInfo, {
    demandType,
    quotationAmount,
    great: '会议',
    caseContent: '年会',
    caseImg: 'bucket://a.jpg,bucket://b.jpg',
    recommendReason: '快',
  })

/**
 * Times are taken from the clock at each call, so two calls may differ. A test that sends the same
 * demand twice has to keep one form and reuse it. There are two seats unless `more` says
 * otherwise.
 */
const form = (more: object = {}) => ({
  demandType: '3' as const,
  title: '年会摄影',
  describeContent: '两个机位',
  budgetStart: '500',
  budgetEnd: '1000',
  provinceName: '浙江省',
  cityName: '杭州市',
  address: '龙井路 1 号',
  seatNum: '2',
  startTime: dateTime(now() + hour),
  endTime: dateTime(now() + 5 * hour),
  ...more,
})

async function publish(more?: object) {
  expect(await publisher(addDispatch, form(more))).toMatchObject({ code: 0 })
  const { data } = await publisher(getMyDispatchList, { status: -1, toPage: 1 })
  // The list has the newest first, so this is the demand just published.
  return data[0].id
}

const applicants = async (id: number) => (await publisher(getDispatchOrderTakingList, { id, toPage: 1 })).data
/**
 * `place` counts within the list of applicants as it stands now. The price has to be the one that
 * the provider enrolled with, or the choice is refused.
 */
const adopt = async (dispatchId: number, place: number, price = 800) =>
  publisher(orderTakUse, { id: (await applicants(dispatchId))[place].id, dispatchId, quotationAmount: price })
/**
 * Asks as a guest, with 0 for all types.
 */
const inHall = async (endStatus: 0 | 1 | 2, more = {}) =>
  (await caller()(getDispatchList, { endStatus, demandType: 0, toPage: 1, ...more })).data.map(({ id }) => id)
const lastTitle = (userId: number) => systemMessages.where('userId', userId).at(-1)?.title
const stateFor = async (provider: typeof publisher) =>
  (await provider(getMyOrderTakingList, { status: -1, toPage: 1 })).data[0].status

test('two photographers for one evening: the second place stays open until it is taken', async () => {
  const [first, second, third] = await open()
  const id = await publish()
  for (const provider of [first, second]) expect((await provider(orderTakingEnroll, { id })).code).toBe(0)
  expect((await adopt(id, 0)).code).toBe(0)
  // Choosing the same person again must not use up the second seat.
  expect((await adopt(id, 0)).code).toBe(1)
  expect(await inHall(0)).toEqual([id])
  expect((await third(orderTakingEnroll, { id })).code).toBe(0)
  await adopt(id, 1)

  // With both seats taken the demand moves from the open list to the ended one, and the third, who
  // was still waiting, is turned down.
  expect([await inHall(0), await inHall(1)]).toEqual([[], [id]])
  expect(await Promise.all([first, second, third].map(stateFor))).toEqual([1, 1, 2])
  expect((await publisher(delDispatch, { id })).code).toBe(1)
  // One hour past the end of the demand: the two who were chosen go from 1 to 3 and count as a
  // turnover, the third stays at 2.
  moveClock(now() + 6 * hour)
  expect(await Promise.all([first, second, third].map(stateFor))).toEqual([3, 3, 2])
  expect((await applicants(id)).map(({ turnover }) => turnover)).toEqual([1, 1, 0])
})

test('a demand that nobody was chosen for is cancelled or over, and can be deleted; who enrolled still finds it', async () => {
  const [provider, other] = await open()
  const closed = await publish()
  await provider(orderTakingEnroll, { id: closed })
  expect((await provider(closeDispatch, { id: closed })).code).toBe(1)
  await publisher(closeDispatch, { id: closed })
  expect(lastTitle(1002)).toBe('您报名的任务已取消')
  const over = await publish({ title: '发布会' })
  moveClock(now() + day)
  // A demand that its publisher closed ends with 2, one whose time ran out with 1.
  expect([await inHall(2), await inHall(1)]).toEqual([[closed], [over]])
  const own = await publisher(getMyDispatchList, { status: -1, toPage: 1 })
  // Newest first: 3 is the one that ran out with nobody chosen, 2 the cancelled one.
  expect(own.data.map(({ businessStatus }) => businessStatus)).toEqual([3, 2])

  await publisher(delDispatch, { id: closed })
  expect(await inHall(2)).toEqual([])
  expect(await stateFor(provider)).toBe(2)
  expect((await provider(getDispatchInfo, { id: closed })).data.title).toBe('年会摄影')
  // For somebody who never enrolled, the deleted demand is gone.
  expect((await other(getDispatchInfo, { id: closed })).code).toBe(1)
})

test('whoever enrols hears what is missing, the first thing first', async () => {
  const [provider] = await open()
  // The offers from `open` are for type 3, so this demand also lets the missing offer be tested.
  const id = await publish({ demandType: 2 })
  const enrol = async () => (await provider(orderTakingEnroll, { id })).code
  const user = users.existing(1002)
  expect((await publisher(orderTakingEnroll, { id })).code).toBe(1)
  // The checks answer one after the other, and each step below mends just what the last answer
  // complained about. The order of the codes is therefore part of what is tested.
  const [person] = merchants.where('userId', 1002)
  person.status = 3
  expect(await enrol()).toBe(3333)
  person.status = 2
  expect(await enrol()).toBe(2222)
  register(1002, 2, 1)
  expect(await enrol()).toBe(1)
  merchants.where('userId', 1002)[1].status = 2
  // The same code as before the second registration, now because the membership is missing.
  expect(await enrol()).toBe(2222)
  Object.assign(user, { vipLevel: 1, isVipExpire: 0 })
  expect(await enrol()).toBe(4444)
  await offer(provider, 900, 2)
  expect([await enrol(), await enrol()]).toEqual([0, 1])
  const [enrolment] = await applicants(id)
  await publisher(eliminate, { id: enrolment.id, dispatchId: id })
  // An enrolment that was turned down still counts, so the provider can't try again.
  expect([await enrol(), await stateFor(provider)]).toEqual([1, 2])
  expect(lastTitle(1002)).toBe('您的报名未被选中')
})

test('an offer keeps its price when the provider raises theirs', async () => {
  const [provider] = await open()
  const id = await publish()
  await provider(orderTakingEnroll, { id })
  await offer(provider, 1200)
  const { data } = await provider(getUserOrderTakingCaseInfoList, undefined)
  // A second offer of the same type replaces the first, but the enrolment made before keeps its
  // 800.
  expect(data.map(({ quotationAmount }) => quotationAmount)).toEqual([1200])
  expect((await applicants(id))[0]).toMatchObject({ quotationAmount: 800, caseImg: expect.stringContaining(',') })
  expect((await adopt(id, 0, 300)).code).toBe(1)
  expect((await adopt(id, 0)).code).toBe(0)

  const next = await publish({ title: '发布会' })
  await provider(orderTakingEnroll, { id: next })
  expect((await applicants(next))[0].quotationAmount).toBe(1200)
})

test('a demand can be corrected after it has begun, but not begin in the past', async () => {
  await open()
  const known = form()
  const id = await publish(known)
  // The start now lies an hour back, while the end is still three hours away.
  moveClock(now() + 2 * hour)
  expect((await publisher(editDispatch, { id, ...known, address: '龙井路 8 号' })).code).toBe(0)
  const past = { startTime: dateTime(now() - hour / 2) }
  expect((await publisher(editDispatch, { id, ...known, ...past })).message).toBe('开始时间必须大于当前时间')
  // The same form that may be kept when editing is refused here: `addDispatch` knows of no earlier
  // start, and it checks the times before it looks for a repeat.
  expect((await publisher(addDispatch, known)).code).toBe(1)
})

test('a demand is published once, however often its form is sent, and found by city, type and word', async () => {
  await open()
  const sent = form()
  const id = await publish(sent)
  await publish(sent)
  expect(await inHall(0)).toEqual([id])
  // The word is found in the description; the title doesn't contain it.
  expect(await inHall(0, { cityName: '杭州市', demandType: '3', key: '机位' })).toEqual([id])
  for (const other of [{ cityName: '上海市' }, { demandType: 4 }, { key: '婚礼' }])
    expect(await inHall(0, other)).toEqual([])
})

test('views leave out the publisher, and count nobody twice', async () => {
  const [provider] = await open()
  const id = await publish()
  const look = async (by: typeof publisher) => (await by(getDispatchInfo, { id })).data.browseNum
  // The array is awaited from left to right, so the visits count in this order: the publisher adds
  // nothing, the provider adds one however often they look, and the guest adds another.
  expect([await look(publisher), await look(provider), await look(provider), await look(caller())]).toEqual([
    0, 1, 1, 2,
  ])
})

test('who closes their account leaves no open demand and no enrolment that waits', async () => {
  const [provider, other] = await open()
  const id = await publish()
  await provider(orderTakingEnroll, { id })
  await other(orderTakingEnroll, { id })
  await closeAccount(phones[0])
  // The waiting enrolment of 1002 is gone from the list, and that of 1003 remains.
  expect((await applicants(id)).map(({ userId }) => userId)).toEqual([1003])
  await closeAccount('13800000001')
  // The demand ends as if its publisher had closed it, and the provider who still waited is turned
  // down.
  expect([await inHall(0), await inHall(2)]).toEqual([[], [id]])
  expect(await stateFor(other)).toBe(2)
})
