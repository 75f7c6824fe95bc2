/*
 * Checks who gets to see an album and what its password lets through, with calls made as owner,
 * visitor and guest. Some tests reach into the stored rows to set a hash or read a count, while
 * the rest use answers alone. The world is opened before each test, so wrong guesses and changed
 * settings don't carry over.
 */
import { beforeEach, expect, test } from 'vitest'
import {
  addAlbumTotalBrowseNum,
  checkAlbumPassword,
  editPrivacyStatus,
  getMyAlbumList,
  getOthersAlbumList,
} from '@/api/album-service'
import { caller } from '../testCaller'
import { hashPassword } from '../user-service/users'
import { openTestWorld } from '../worlds'
import { albums } from './albums'

beforeEach(() => openTestWorld('home'))

test('an album password opens the album to guests too, and travels in no answer', async () => {
  const owner = caller('13800000001')
  const visitor = caller()
  const [{ id }] = (await owner(getMyAlbumList, { toPage: 1 })).data.list

  // Five characters are one short of the least allowed.
  expect(await owner(editPrivacyStatus, { id, privacyStatus: 2, albumPassword: '12345' })).not.toMatchObject({
    code: 0,
  })
  expect(await owner(editPrivacyStatus, { id, privacyStatus: 2, albumPassword: 'secret66' })).toMatchObject({ code: 0 })
  expect((await visitor(checkAlbumPassword, { albumId: id, albumPassword: 'secret67' })).data).toBe(false)
  expect((await visitor(checkAlbumPassword, { albumId: id, albumPassword: 'secret66' })).data).toBe(true)

  const seen = await visitor(getOthersAlbumList, { toPage: 1, beSeeUserId: 1001 })
  expect(seen.data.list).toContainEqual(expect.objectContaining({ id, privacyStatus: 2 }))
  // Searches the whole answers as text, so a field such as `passwordHash` would fail the test even
  // if its value were unreadable.
  expect(JSON.stringify([seen, await owner(getMyAlbumList, { toPage: 1 })])).not.toMatch(/password|secret66/i)
})

test('an album password can’t be guessed in a hurry', async () => {
  const [album] = albums.rows
  // Set on the stored row itself. The privacy status needn't change, as the password check looks
  // only at the hash.
  album.passwordHash = hashPassword('888888')
  // Each guess comes from a new guest, so the limit can't depend on one caller being remembered.
  const guess = (albumPassword: string) => caller()(checkAlbumPassword, { albumId: album.id, albumPassword })
  for (let count = 0; count < 5; count++) expect((await guess('000000')).data).toBe(false)
  // The right password is refused too after five wrong ones; otherwise the answer would still tell
  // a guesser when they hit it.
  expect((await guess('888888')).message).toMatch(/请\d+秒后再试/)
})

test('a private album is its owner’s alone, and so are its settings', async () => {
  const owner = caller('13800000001')
  const visitor = caller('13800000002')
  const [{ id }] = (await owner(getMyAlbumList, { toPage: 1 })).data.list
  // Refused although the visitor can see the album, as only the owner passes `albumFor`.
  expect((await visitor(editPrivacyStatus, { id, privacyStatus: 1 })).code).not.toBe(0)
  // As a page's query has it.
  expect((await owner(editPrivacyStatus, { id, privacyStatus: '1' as never })).code).toBe(0)
  const { list } = (await visitor(getOthersAlbumList, { toPage: 1, beSeeUserId: 1001 })).data
  // Others learn that it is there, and no more.
  expect(list.find((album) => album.id === id)).toMatchObject({ privacyStatus: 1, title: '', coverImg: '' })
})

test('views that are added again, for want of an answer, count once, as the last try has them', async () => {
  const owner = caller('13800000001')
  const [album] = albums.where('userId', 1001)
  // Copied as a number now, because `album` is the stored row and changes with each call.
  const before = album.totalBrowseNum
  const add = (num: number, key: string) => owner(addAlbumTotalBrowseNum, { albumId: album.id, num, key })
  await add(250, 'first')
  // The same key replaces 250 by 300, so the total rises by 300 and not by 550.
  await add(300, 'first')
  expect(album.totalBrowseNum).toBe(before + 300)
  // A new key counts in full, although the number is the same: 300 + 300 = 600.
  await add(300, 'second')
  expect(album.totalBrowseNum).toBe(before + 600)
})
