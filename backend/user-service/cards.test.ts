/*
 * Tests editing a card, hiding it and showing videos on it. Each test starts from a newly opened
 * world with two callers: owner, who is user 1001, and other, who looks on or tries what isn't
 * allowed. Privacy settings are written straight to the stored user, then read back through calls.
 */
import { beforeEach, expect, test } from 'vitest'
import {
  addUserVideo,
  delUserVideo,
  editUserCard,
  getUserCardInfo,
  getUserInfo,
  getUserVideoList,
  seeUserCard,
  setUserVideo,
} from '@/api/user-service'
import { caller } from '../testCaller'
import { openTestWorld } from '../worlds'
import { users } from './users'

type Ask = ReturnType<typeof caller>
let owner: Ask
let other: Ask

beforeEach(() => {
  openTestWorld()
  owner = caller('13800000001')
  other = caller('13800000002')
})

test('a card keeps what is sent of it, and refuses what it can’t be', async () => {
  // The name is sent encoded because a bare % before 林 can't be decoded as a URI.
  expect((await owner(editUserCard, { name: encodeURI('100%林') })).code).toBe(0)
  expect((await owner(editUserCard, { address: '', addressDetail: '西湖' })).code).toBe(0)
  await owner(editUserCard, { cardBackgroundId: 16 })
  const { data } = await owner(getUserInfo, undefined)
  // 16 is fourth among the ids and the fourth picture is 10, hence cardBg/10.jpg.
  expect([data.name, data.cardBackgroundUrl]).toEqual(['100%林', expect.stringContaining('cardBg/10.jpg')])
  // Refused in turn: no change at all, an empty name, an unknown background, a field that
  // editUserCard doesn't take, and a job of nine characters where eight are allowed.
  for (const change of [{}, { name: '' }, { cardBackgroundId: 999 }, { vipLevel: 3 }, { job: '一二三四五六七八九' }])
    expect((await owner(editUserCard, change as object)).code).not.toBe(0)
})

test('whoever hides the card from strangers hides all of it', async () => {
  Object.assign(users.existing(1001), { isStrangerVisible: 1, address: '龙井路1号', imNavigationLatitude: 30.2 })
  expect((await other(seeUserCard, { seeUserId: 1001 })).data).toMatchObject({ address: '', imNavigationLatitude: 0 })
  expect(await other(getUserCardInfo, { seeUserId: 1001 })).toMatchObject({ code: 1, message: '陌生人不可见' })
  // The card is open again, but masked still replaces the four middle digits of the phone.
  Object.assign(users.existing(1001), { isStrangerVisible: 0, isHidePhoneIntermediate: 1 })
  expect((await other(getUserCardInfo, { seeUserId: 1001 })).data.phone).toBe('138****0001')
})

test('a video on the card is one’s own, one of each kind, and leaves the card when it is deleted', async () => {
  const video = { type: 1 as const, url: 'bucket://a.mp4', time: '00:00:08', fileId: 'x1' }
  // The first answer may have been lost.
  for (let time = 0; time < 2; time++) await owner(addUserVideo, video)
  // The same upload was sent twice, so others has to be empty.
  const [{ id, cover }, ...others] = (await owner(getUserVideoList, { type: 1, toPage: 1 })).data
  expect(others).toEqual([])
  expect(cover).toMatch(/x1\.jpg$/)
  expect((await other(setUserVideo, { type: 1, id })).code).toBe(1)
  // Choosing the video twice must not show it twice.
  for (let time = 0; time < 2; time++) await owner(setUserVideo, { type: 1, id })
  const shown = async () => (await owner(getUserInfo, undefined)).data.videoVos.filter(({ type }) => type === 1).length
  expect(await shown()).toBe(1)
  expect((await other(delUserVideo, { id })).code).toBe(1)
  await owner(delUserVideo, { id })
  expect(await shown()).toBe(0)
})
