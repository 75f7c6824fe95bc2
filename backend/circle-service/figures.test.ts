/*
 * Checks the daily figures, the chart, the recognition of regions in addresses and the ranking by
 * region. Each test gets a fresh world with a new community, and a clock set by hand, so that
 * "today" and "yesterday" are known dates. Activity is made through the same calls that the app
 * uses, and then read back as the owner.
 */
import { beforeEach, expect, test } from 'vitest'
import {
  applyJoinCircle,
  createCardCircle,
  getChartData,
  getCircleDetails,
  getLatelyTwoDaysTatolData,
  getRegionPeopleNumRanking,
  sendCircleMessage,
  signOutCircle,
} from '@/api/circle-service'
import { regionIn } from '../regions'
import { caller } from '../testCaller'
import { timeOf } from '../time'
import { users } from '../user-service/users'
import { day, moveClock, now } from '../world'
import { openTestWorld } from '../worlds'
import { circles } from './circles'

let owner: ReturnType<typeof caller>
let circleId: number

beforeEach(async () => {
  // The clock stands at a fixed evening, so what the tests do falls on 2026-06-01 until they move
  // it.
  openTestWorld('people', timeOf('2026-06-01 23:00:00'))
  owner = caller('13800000001')
  await owner(createCardCircle, { title: '茶山行', circleIntroduce: '一起去茶山', joinType: 1 })
  // New rows are added at the end, so the last one is the community just created.
  circleId = circles.rows.at(-1)!.id
})

test('who joins, talks, visits and leaves counts at once, once a day', async () => {
  const newcomer = caller('13800000003')
  // The whole visit happens twice, yet each figure below stays at 1, because a person's id is kept
  // once a day.
  for (let time = 0; time < 2; time++) {
    await newcomer(applyJoinCircle, { circleId })
    await newcomer(getCircleDetails, { circleId })
    await newcomer(sendCircleMessage, { circleId, type: 0, content: '在' })
    await newcomer(signOutCircle, { circleId })
  }
  const once = { addCircleUserNum: 1, quitCircleUserNum: 1, interactionUserNum: 1, activeUserNum: 1 }
  expect((await owner(getLatelyTwoDaysTatolData, { circleId })).data).toMatchObject({
    daysData: { ...once, addCircleDemandNum: 0 },
    yesterday: { addCircleUserNum: 0 },
  })

  // Nothing is done on the new day, so the figures of the old one have to turn up as yesterday's.
  moveClock(now() + day)
  expect((await owner(getLatelyTwoDaysTatolData, { circleId })).data.yesterday).toMatchObject(once)
  const chart = async (fields: Partial<Parameters<typeof getChartData>[0]>) =>
    (await owner(getChartData, { circleId, dataType: 2, timeType: 1, ...fields })).data
  // The seven days end today, so yesterday's leaving stands in the last place but one.
  expect((await chart({})).series[0].data).toEqual([0, 0, 0, 0, 0, 1, 0])
  const range = { startTime: '2026-06-01 00:00:00', endTime: '2026-06-02 23:59:59' }
  expect(await chart({ timeType: 3, ...range })).toMatchObject({
    categories: ['06-01', '06-02'],
    series: [{ data: [1, 0] }],
  })
  // A start a thousand years earlier goes far beyond 366 days; the call is refused and brings no
  // data.
  expect(await chart({ timeType: 3, ...range, startTime: '1026-06-01 00:00:00' })).toBeFalsy()
})

// Two cities here have a 西湖区, so the city has to decide which is meant. A missing province is
// filled in from the city, 上海市 serves as both province and city, and a street alone yields
// nothing.
test.each([
  ['浙江省杭州市西湖区龙井路 88 号', ['浙江省', '杭州市', '西湖区']],
  ['上海市徐汇区武康路 376 号', ['上海市', '上海市', '徐汇区']],
  ['南昌市西湖区', ['江西省', '南昌市', '西湖区']],
  ['龙井路 88 号', [undefined, undefined, undefined]],
])('%s lies in %j', (address, names) => {
  expect(([1, 2, 3] as const).map((level) => regionIn(address, level)?.label)).toEqual(names)
})

test('regions are ranked by the members whose cards name one', async () => {
  for (const phone of ['13800000002', '13800000003']) await caller(phone)(applyJoinCircle, { circleId })
  // Gives this member a city that is sure to be recognised. The full 100% shows that the share is
  // taken from members with a known city, not from all.
  users.existing(1002).address = '杭州市上城区'
  expect((await owner(getRegionPeopleNumRanking, { circleId, dataType: 2 })).data).toEqual([
    { title: '杭州市', peopleNum: 2, percentage: '100.0%' },
  ])
})
