/*
 * Checks the launch page and the contact bar through the same calls that the app makes, in a fresh
 * album world for each test. The first caller may edit album 1001 and the second may not. Refusals
 * are told by a code other than 0, not by their message.
 */
import { beforeEach, expect, test } from 'vitest'
import { editBottomSuspensionText, editStartPageData, getAlbumInfo } from '@/api/album-service'
import { caller } from '../testCaller'
import { openTestWorld } from '../worlds'

const id = 1001
beforeEach(() => openTestWorld('album'))

test('a launch page that was switched off comes back as it was', async () => {
  const owner = caller('13800000001')
  const style = { url: '', startPageStatus: true, bottom: '60', backgroundColor: '#ee5558', enterMode: 2, btnStyle: 1 }
  // `animated` and `transparent` are sent as well but left out of `style`, so the comparison below
  // says nothing about them.
  const startPageData = JSON.stringify({ ...style, animated: false, transparent: '90' })
  await owner(editStartPageData, { id, startPageStatus: 1, startPageData })
  await owner(editStartPageData, { id, startPageStatus: 0 })
  const { data } = await owner(getAlbumInfo, { id })
  expect(data.startPageStatus).toBe(0)
  expect(JSON.parse(data.startPageData!)).toMatchObject(style)
  // Without a design, visitors would stand before an empty page.
  expect((await owner(editStartPageData, { id, startPageStatus: 1 })).code).not.toBe(0)
  expect((await caller('13800000002')(editStartPageData, { id, startPageStatus: 0 })).code).not.toBe(0)
})

test('the contact bar has a text while it is shown, of ten characters at most', async () => {
  const owner = caller('13800000001')
  const edit = async (text: string, status: 0 | 1) =>
    (await owner(editBottomSuspensionText, { albumId: id, text, status })).code
  expect(await edit('', 0)).toBe(0)
  expect(await edit('', 1)).not.toBe(0)
  // Eleven characters, one more than fit.
  expect(await edit('一二三四五六七八九十一', 1)).not.toBe(0)
  expect(await edit('找我们拍照片', 1)).toBe(0)
})
