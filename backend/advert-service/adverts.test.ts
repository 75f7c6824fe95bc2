/*
 * These tests play adverts through from purchase to their end, calling the API as a shop keeper, a
 * friend and a guest, and taking staff decisions by running backstage actions directly. The
 * callers and the goods' id are shared variables that are set anew before each test, and the
 * helpers read them when they are called. An advert is bought with points through `launch` or with
 * money through `order`, waits for `decide`, and is then looked for in the feed with `met` and in
 * the advertiser's lists with `tab`.
 */
import { beforeEach, expect, test } from 'vitest'
import {
  againLaunchRefuseAdvert,
  getAdvertInfo,
  getAdvertSeeUserList,
  getMyAdvertList,
  integralLaunchGoodsAdvert,
  saveSeeAdvertRecord,
} from '@/api/advert-service'
import { getMyCircleFeed, getRecommendCircleNewList } from '@/api/circle-service'
import { delGoods, editShelfGoods, getSureLaunchAdvertGoodsList } from '@/api/goods-service'
import { callWxXcxOrAlipayOrderPay, getOrderToken, saveLaunchAdvertOrder } from '@/api/order-service'
import type { AdvertTab } from '@/api/records/advert'
import { actions } from '../backstage'
import { circles, enter } from '../circle-service/circles'
import { systemMessages } from '../common-service/systemMessages'
import { goods } from '../goods-service/goods'
import { refunds, settle } from '../order-service/orders'
import { caller, closeAccount } from '../testCaller'
import { movePoints, pointsOf } from '../user-service/points'
import { users } from '../user-service/users'
import { openTestWorld } from '../worlds'
import { adverts } from './adverts'

let [keeper, friend, guest] = [caller(), caller(), caller()]
let goodsId = 0

beforeEach(() => {
  // The world has to be open first, as the goods, points and users below are read from it.
  openTestWorld('home')
  ;[keeper, friend] = ['13800000001', '13800000002'].map((phone) => caller(phone))
  guest = caller()
  goodsId = goods.where('shopId', 2001)[0].id
  // Brings the balance to exactly 1000 whatever it was: from 300 it moves 700, from 1200 it moves
  // -200. The sums expected below depend on it.
  movePoints(1001, 1000 - pointsOf(1001), '')
  const circle = circles.add({ title: '茶', circleIntroduce: '', ownerId: 1001 })
  enter(circle, users.existing(1001), 0, 1)
})

/**
 * The default is worked out at each call, so without an id the decision falls on the advert added
 * last. The id goes in as text, as the fields of a backstage form do.
 */
const decide = (answer: string, advertId = adverts.rows.at(-1)!.id) =>
  actions.get('advert')!.run({ advertId: String(advertId), answer })
const launch = (more = {}) =>
  keeper(integralLaunchGoodsAdvert, { shopId: 2001, goodsId, extensionRegion: '不限', id: 1, content: '新茶', ...more })
/**
 * In these tests 3 holds what waits for staff, 1 what they agreed to, 2 what has ended and 4 what
 * they rejected. A paid advert is in 0 even before it is decided on.
 */
const tab = async (type: AdvertTab) => (await keeper(getMyAdvertList, { type, toPage: 1 })).data
/**
 * Keeps only the ids of adverts from the feed, as other rows become empty lists that `flatMap`
 * drops. The page asked for stays 1, so what moves the adverts on is `lastAdvertId` alone.
 */
const met = async (person = friend, lastAdvertId: number | '' = '') =>
  (await person(getRecommendCircleNewList, { toPage: 1, lastAdvertId })).data.flatMap((row) =>
    row.dataType === 1 ? row.advertId : [],
  )
/** Another advert that runs, which so many people have seen. */
function running(seen: number, exposureNum = 100) {
  // Added as already agreed to, so it runs without a staff decision.
  const advert = adverts.add({ userId: 1003, content: '', packageId: 1, exposureNum, examineStatus: 1 })
  // The action wants at least one person, so 0 must skip it. These people are strangers, so no
  // reader of the tests counts as having opened the advert.
  if (seen) actions.get('exposures')!.run({ advertId: String(advert.id), people: String(seen) })
  return advert.id
}

test('goods are paid for once, meet readers once staff agree, and are free again when all have seen them', async () => {
  // The first answer may have been lost; another text is another advert.
  const codes = [(await launch()).code, (await launch()).code, (await launch({ content: '春茶' })).code]
  // The repeated launch answers 0 but takes no points again, and the one with other text is
  // refused because the goods already wait for an advert. One launch costs 100, so 1000 becomes
  // 900.
  expect([codes, pointsOf(1001)]).toEqual([[0, 0, 1], 900])
  const [{ id: advertId }] = await tab(3)
  expect(await met()).toEqual([])
  decide('同意')
  expect(await tab(1)).toMatchObject([{ launchStatus: 0, goodsTitle: '明前龙井', preferentialPrice: 89 }])
  expect([await met(), await met(guest)]).toEqual([[advertId], [advertId]])
  expect(systemMessages.rows.at(-1)).toMatchObject({ userId: 1001, jumpUrl: '/pages/advert/advertList' })

  // Four calls leave a count of 1: the friend's second one is a repeat, the keeper is the
  // advertiser, and the guest is not counted.
  for (const viewer of [friend, friend, keeper, guest]) await viewer(saveSeeAdvertRecord, { advertId })
  expect(await tab(1)).toMatchObject([{ launchStatus: 1, currentExposureNum: 1, packageExposureNum: 100 }])
  expect((await keeper(getAdvertSeeUserList, { advertId, toPage: 1 })).data).toMatchObject([{ userName: '周明远' }])
  expect((await friend(getAdvertSeeUserList, { advertId, toPage: 1 })).code).toBe(1)

  const isLaunch = async () => (await keeper(getSureLaunchAdvertGoodsList, { shopId: 2001 })).data.at(-1)!.isLaunch
  expect(await isLaunch()).toBe(1)
  // One person has seen it, so only 99 of the 5000 are added. The count stops at 100, which ends
  // the advert and frees its goods.
  actions.get('exposures')!.run({ advertId: String(advertId), people: '5000' })
  expect(await tab(2)).toMatchObject([{ launchStatus: 2, currentExposureNum: 100 }])
  expect([await isLaunch(), await met()]).toEqual([0, []])
})

test('readers first meet what they have not opened, and of that what few have seen', async () => {
  // Their shares of people reached are 50/100 = 0.5, 100/1000 = 0.1 and 0, so `few` comes before
  // `most` although more people have seen it.
  const [most, few, none] = [running(50), running(100, 1000), running(0)]
  const turns = async () => {
    const seen = await met()
    // Each page passes on the advert of the page before, which is how the next one is found. With
    // three adverts, the fourth page wraps round to the first.
    for (let page = 2; page <= 4; page++) seen.push(...(await met(friend, seen.at(-1))))
    return seen
  }
  expect(await turns()).toEqual([none, few, most, none])
  // Once opened, `none` ranks at 1 + 0 and falls behind 0.1 and 0.5. Only while it is the advert
  // seen last does it keep its old rank of 0, so that `few` still follows it.
  await friend(saveSeeAdvertRecord, { advertId: none })
  // The page after it goes on where the reader was.
  expect(await met(friend, none)).toEqual([few])
  expect(await turns()).toEqual([few, most, none, few])
  const own = await keeper(getMyCircleFeed, { toPage: 1 })
  expect(own.data.map(({ dataType }) => dataType)).toEqual([0])
})

test('an advert rests while its goods are off sale, and ends when they are deleted', async () => {
  await launch()
  decide('同意')
  // Off sale, the advert leaves the feed, yet its own status doesn't change, so it stays in tab 1.
  await keeper(editShelfGoods, { goodsId, type: 1 })
  expect([await met(), (await tab(1)).length]).toEqual([[], 1])
  await keeper(delGoods, { goodsId })
  // The title and price come from the copy that the advert got just before its goods were deleted.
  expect(await tab(2)).toMatchObject([{ goodsTitle: '明前龙井', preferentialPrice: 89 }])
  expect(await met()).toEqual([])
})

test('a rejected advert is sent in again by its advertiser, unless its goods have another one', async () => {
  await launch()
  decide('文字有误')
  const [{ id: advertId }] = await tab(4)
  expect(await tab(4)).toMatchObject([{ examineRefuseContent: '文字有误' }])
  const info = (await keeper(getAdvertInfo, { advertId })).data
  // `toEqual` allows no further fields, so an advert for goods comes without a `packageId`, and
  // its picture is that of the goods.
  expect(info).toEqual({ advertType: 2, content: '新茶', imgs: expect.stringMatching('/coffee.jpg$') })

  const changes = { advertId, content: '春茶', imgs: info.imgs }
  expect((await friend(againLaunchRefuseAdvert, changes)).code).toBe(1)
  // A rejected advert doesn't hold its goods, so this launch succeeds. The new advert then waits
  // for staff, and that blocks the old one from being sent in again.
  await launch()
  expect((await keeper(againLaunchRefuseAdvert, changes)).code).toBe(1)
  // Falls on the newer advert and frees the goods once more.
  decide('图片不清楚')
  // The second time, because its answer got lost.
  for (let time = 0; time < 2; time++) expect((await keeper(againLaunchRefuseAdvert, changes)).code).toBe(0)
  expect(await tab(3)).toMatchObject([{ id: advertId, content: '春茶' }])
  // It waits for staff again by now: the same text would pass as a repeat, but another text is
  // refused.
  expect((await keeper(againLaunchRefuseAdvert, { ...changes, content: '别的' })).code).toBe(1)
})

async function order(person: typeof keeper) {
  const orderToken = (await person(getOrderToken, { type: 8 })).data
  const advert = { advertType: 0 as const, content: '试茶', imgs: 'bucket://tea.png', region: '不限', id: 2 }
  return person(saveLaunchAdvertOrder, { ...advert, orderToken, payChannels: 'xcx' })
}

test('a feed advert exists once it is paid, and only members buy one', async () => {
  expect((await order(friend)).code).toBe(1)
  const { orderNum } = (await order(keeper)).data
  expect(await tab(0)).toEqual([])
  // Paying the same order twice must leave one advert, as the list below has to match in length
  // too.
  for (let time = 0; time < 2; time++) await keeper(callWxXcxOrAlipayOrderPay, { orderNum })
  expect(await tab(0)).toMatchObject([
    { advertType: 0, imgList: [expect.stringMatching('/tea.png$')], packageExposureNum: 1000 },
  ])
  const [{ id: advertId }] = await tab(3)
  expect((await keeper(getAdvertInfo, { advertId })).data.packageId).toBe(2)
})

test('what is paid after its buyer has closed their account is paid back', async () => {
  const { orderNum } = (await order(keeper)).data
  // The order has to be placed before the account closes and settled after it, so that the money
  // arrives when nobody is left to own the advert.
  await closeAccount('13800000001')
  settle(orderNum)
  expect([adverts.rows, refunds.rows]).toMatchObject([[], [{ orderNum, amount: 98_00 }]])
})
