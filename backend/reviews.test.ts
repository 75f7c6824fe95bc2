/*
 * Checks, through the app's own calls, that a publication held for review stays with its author
 * until the staff approve it. Each test opens a fresh world, has the next publication held back by
 * a staff action and then follows the notice that the author gets, whose link has to lead to what
 * waits.
 */
import { beforeEach, expect, test } from 'vitest'
import { getUserSystemMessageList } from '@/api/common-service'
import { addJournal, addUserVideo, getJournalInfo, getJournalList } from '@/api/user-service'
import { actions } from './backstage'
import { caller } from './testCaller'
import { openTestWorld } from './worlds'

beforeEach(() => openTestWorld())

test('what waits for its review is read by its author alone, until it is approved', async () => {
  const author = caller('13800000001')
  const friend = caller('13800000002')
  const post = async (content: string) =>
    author(addJournal, { journalType: 0, content, imgs: '', video: '', addressName: '', joinTypeJson: '[]' })
  const listed = async () =>
    (await friend(getJournalList, { seeUserId: 1001, toPage: 1 })).data.map(({ content }) => content)
  const notices = async () => (await author(getUserSystemMessageList, { toPage: 1, classifyId: 1 })).data

  // Holds one publication and no more, so the second post goes straight to the list.
  actions.get('holdNext')!.run({ phone: '13800000001' })
  expect((await post('新茶到了')).code).toBe(0)
  await post('欢迎来坐坐')
  expect(await listed()).toEqual(['欢迎来坐坐'])

  const [{ isJump, jumpUrl }, ...others] = await notices()
  // One notice for two posts. It has a link while the post waits; approval turns `isJump` to 0.
  expect([isJump, others]).toEqual([1, []])
  const journalId = jumpUrl!.split('=')[1]
  const read = { journalId, seeUserId: 1001 }
  expect((await author(getJournalInfo, read)).data).toMatchObject({ content: '新茶到了' })
  expect((await friend(getJournalInfo, read)).code).not.toBe(0)
  expect((await caller()(getJournalInfo, read)).code).not.toBe(0)

  actions.get('approve')!.run({ phone: '13800000001' })
  // Sorted on both sides, so that the order of the two posts doesn't matter.
  expect((await listed()).sort()).toEqual(['新茶到了', '欢迎来坐坐'].sort())
  expect((await friend(getJournalInfo, read)).code).toBe(0)
  expect(await notices()).toMatchObject([{ isJump: 0 }])
})

test('the notice about a video leads to the video', async () => {
  const author = caller('13800000001')
  actions.get('holdNext')!.run({ phone: '13800000001' })
  await author(addUserVideo, { type: 0, url: 'http://phone.test/bucket/1app1.mp4', time: '00:00:05', fileId: 'a' })
  const [{ jumpUrl }] = (await author(getUserSystemMessageList, { toPage: 1, classifyId: 1 })).data
  expect(new URLSearchParams(jumpUrl!.split('?')[1]).get('url')).toBe('http://phone.test/bucket/1app1.mp4')
})
