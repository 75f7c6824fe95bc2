import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import { useStore } from '@/store'
import { onPushTap } from '@/platform/push'
import { arrivedWith, openEntry, openPush, openTappedPushes } from './entry'

const openPage = vi.hoisted(() => vi.fn())
vi.mock('./navigation', async (original) => ({
  ...(await original<typeof import('./navigation')>()),
  openPage,
  openAddress: openPage,
}))
vi.mock('@/platform/launch', () => ({ launchArgument: () => '' }))
vi.mock('@/platform/push', () => ({ onPushTap: vi.fn() }))

let userInfo: object | undefined

beforeEach(() => {
  userInfo = { id: 5 }
  vi.stubGlobal('uni', { getStorageSync: () => userInfo })
  vi.stubGlobal('getCurrentPages', () => [])
  setActivePinia(createPinia())
  openPage.mockClear()
})

const host = import.meta.env.VITE_PRODUCTION_API_URL

test.each([
  ['index/8_12_99_12', '12', '/pages/association/associationInviteJoin?circleId=99&shareUserId=12'],
  ['index/3_12', '12', '/pages/member/index'],
  ['index/32_1_5', '1', '/pages/dispatchOrder/dispatch?recommendUserId=5'],
  ['index/0_12_a&b=1#c', '12', '/pages/index/otherIndex?userId=a%26b%3D1%23c'],
  ['index/8_12__7', '12', '/pages/association/associationInviteJoin?shareUserId=7'],
  ['index/3_12_99', '12', '/pages/member/index'],
  ['index/34_12_99', '12', undefined],
  ['otherIndex/34_12', '12', undefined],
])('the scanned code %s', (code, recommendUserId, page) => {
  for (const q of [host + code, encodeURIComponent(host + code)]) {
    openPage.mockClear()
    openEntry({ q })
    expect(openPage.mock.calls).toEqual(page ? [[page]] : [])
    expect(useStore().recommendUserId).toBe(recommendUserId)
  }
})

test.each([
  ['pageType=1&recommendUserId=5&goodsId=7&shareUserId=6', '/pages/shop/otherGoodsDetail?goodsId=7&shareUserId=6'],
  ['pageType=1&recommendUserId=5&goodsId=7', '/pages/shop/otherGoodsDetail?goodsId=7'],
  ['pageType=22&demandId=3&ghId=4', '/pages/association/associationNeedsDetailPc?demandId=3'],
  ['pageType=31&id=3&recommendUserId=5', '/pages/dispatchOrder/dispatchDetail?id=3&recommendUserId=5'],
  ['pageType=0&recommendUserId=5&from=weixin', '/pages/index/otherIndex'],
  ['pageType=4&recommendUserId=5', '/pages/index/associationList'],
  ['pageType=34&recommendUserId=5', undefined],
  ['recommendUserId=5', undefined],
])('the shared link %s', (link, page) => {
  openEntry(Object.fromEntries(new URLSearchParams(link)))
  expect(openPage.mock.calls).toEqual(page ? [[page]] : [])
  expect(useStore().recommendUserId).toBe(link.includes('recommendUserId') ? '5' : '')
})

test.each<[string, { userId?: string; recommendUserId?: string }]>([
  ['otherIndex/12_99', { userId: '12', recommendUserId: '99' }],
  ['otherIndex/?recommendUserId=99&userId=12', { userId: '12', recommendUserId: '99' }],
  ['otherIndex/12', { userId: '12' }],
  ['saoCircle/7_12', {}],
])('a page reads the scanned code %s', (code, values) => {
  for (const q of [host + code, encodeURIComponent(host + code)])
    expect(arrivedWith({ q }, 'otherIndex', 'userId', 'recommendUserId')).toEqual(values)
  expect(useStore().recommendUserId).toBe(values.recommendUserId ?? '')
})

test('a visitor sees the home tab for two seconds first', () => {
  vi.useFakeTimers()
  userInfo = undefined
  openEntry({ pageType: '3' })
  vi.advanceTimersByTime(1999)
  expect(openPage).not.toHaveBeenCalled()
  vi.advanceTimersByTime(1)
  expect(openPage).toHaveBeenCalledWith('/pages/member/index')
  vi.useRealTimers()
})

test.each([
  [0, '/pages/message/messageList?swiperCurrent=1'],
  ['4', '/pages/association/associationDetail?circleId=9&current=1'],
  [16, '/pages/livePlayer/liveOrder?liveNoticeId=8&circleId=9'],
  [17, '/pages/activity/activityDetail?showNav=true&activityId=7'],
  [19, '/pages/dispatchOrder/taskDetail?id=6'],
  [20, undefined],
  ['length', undefined],
  [undefined, undefined],
])('a tapped push with jumpType %s', (jumpType, page) => {
  openPush({ jumpType, circleId: 9, liveNoticeId: 8, activityId: 7, dispatchId: 6 })
  expect(openPage.mock.calls).toEqual(page ? [[page]] : [])
})

test('a tap is heard once, however often the home tab is loaded', () => {
  openTappedPushes()
  openTappedPushes()
  expect(onPushTap).toHaveBeenCalledOnce()
})
