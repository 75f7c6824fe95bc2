/*
 * Checks who gets to see which photos of an album: strangers, holders of the password, helpers by
 * their role, and the owner. Before each test a fresh world is opened and an album of user 1001
 * without restrictions is filled with 51 photos, so the tests can change passwords, helpers and
 * accounts freely. The shared `owner`, `other` and `id` are set anew each time.
 */
import { beforeEach, expect, test } from 'vitest'
import {
  changeOpenStatus,
  checkAlbumPassword,
  editPrivacyStatus,
  getAlbumGroup,
  getAlbumInfo,
  getAlbumPhotoList,
  getPhotoInfo,
  manageGetAlbumPhotoList,
} from '@/api/album-service'
import { caller } from '../testCaller'
import { settleAll } from '../user-service/closing'
import { users } from '../user-service/users'
import { openTestWorld } from '../worlds'
import { albumHelpers, albums } from './albums'
import { addGroup, albumPhotos } from './photos'

const guest = caller()
let owner: typeof guest
let other: typeof guest
let id: number

beforeEach(() => {
  openTestWorld('home')
  owner = caller('13800000001')
  other = caller('13800000002')
  id = albums.rows.find(({ userId, privacyStatus }) => userId === 1001 && privacyStatus === 0)!.id
  // One more than `photosPerPage`, so that a first page of 50 differs from a total of 51.
  for (let count = 0; count < 51; count++) {
    const url = `bucket://app${count}.png`
    // A second apart, which gives the photos a definite order by time.
    const time = Date.parse('2026-06-01T02:00:00Z') + count * 1000
    albumPhotos.add({ albumId: id, groupId: 0, userId: 1001, url, width: 1200, height: 800, createTime: time, size: 1 })
  }
})

const list = { toPage: 1, type: 0, sort: 1, groupId: 0 } as const

test('photos of an album with a password go to whoever has told it, until it changes', async () => {
  await owner(editPrivacyStatus, { id, privacyStatus: 2, albumPassword: 'secret66' })
  const refused = await guest(getAlbumPhotoList, { id, ...list })
  expect(refused).toMatchObject({ code: 4401, data: null })
  expect((await owner(getAlbumPhotoList, { id, ...list })).totalCount).toBe(51)
  addGroup(albums.existing(id), '合影', 'bucket://app1.png')
  const covers = async (pass?: string) =>
    (await guest(getAlbumGroup, { albumId: id, pass })).data.map(({ cover }) => cover).join()
  // Without the pass no cover's address may show, so the joined text is empty.
  expect(await covers()).toBe('')

  const { data, pass } = await guest(checkAlbumPassword, { albumId: id, albumPassword: 'secret66' })
  expect(data).toBe(true)
  const seen = await guest(getAlbumPhotoList, { id, ...list, pass })
  expect(seen.data).toHaveLength(50)
  expect(await covers(pass)).toContain('app1.png')

  await owner(editPrivacyStatus, { id, privacyStatus: 2, albumPassword: 'secret67' })
  // The guest still sends the pass earned with the old password. A new password must make it
  // worthless, even for a photo already seen in a list.
  expect((await guest(getPhotoInfo, { albumId: id, id: seen.data[0].id, pass })).code).toBe(4401)
})

test('hidden photos are for those who work in the album, in lists and by their ids', async () => {
  const { id: photoId } = albumPhotos.rows[albumPhotos.rows.length - 1]
  expect((await other(changeOpenStatus, { albumId: id, ids: `${photoId}`, isOpen: 1 })).code).not.toBe(0)
  expect((await owner(changeOpenStatus, { albumId: id, ids: `${photoId}`, isOpen: 1 })).code).toBe(0)

  // Type -1 has no entry among the states, so the list is narrowed by nothing but the viewer's
  // rights.
  const managed = { albumId: id, toPage: 1, groupId: 0, sort: 0, type: -1 } as const
  // The role decides, not merely being a helper: as `shareUser` the other user still misses the
  // hidden photo, so 50 of 51 remain.
  albumHelpers.add({ albumId: id, userId: 1002, role: 'shareUser' })
  expect((await other(manageGetAlbumPhotoList, managed)).totalCount).toBe(50)
  expect((await other(getPhotoInfo, { albumId: id, id: photoId })).code).not.toBe(0)
  expect((await guest(getPhotoInfo, { albumId: id, id: photoId })).code).not.toBe(0)

  albumHelpers.add({ albumId: id, userId: 1002, role: 'retoucher' })
  // Type 1 lists hidden photos alone, so the first row must be the one hidden above.
  expect((await other(manageGetAlbumPhotoList, { ...managed, type: 1 })).data[0].id).toBe(photoId)
  // The visitors' list leaves hidden photos out for everybody, even for a retoucher.
  expect((await other(getAlbumPhotoList, { id, ...list })).totalCount).toBe(50)
})

test('the owner finds a photo by its number, and by any part of its file’s name', async () => {
  const { id: photoId } = Object.assign(albumPhotos.rows[3], { fileName: 'DSC_1333.JPG' })
  // The number must match as a whole, a name in any part. The space before 1333 is trimmed and
  // case is ignored; the other 50 photos have no file name, so exactly one row comes back.
  for (const key of [String(photoId), ' 1333', 'dsc_13'])
    expect(
      (await owner(manageGetAlbumPhotoList, { albumId: id, toPage: 1, groupId: 0, sort: 0, type: -1, key })).data,
    ).toMatchObject([{ id: photoId }])
})

test('an album is closed to strangers once its owner’s membership has run out', async () => {
  // A time long past, so the membership counts as run out. The owner still gets in, unlike the
  // guest.
  users.existing(1001).isVipExpire = 1
  expect((await guest(getAlbumInfo, { id })).code).toBe(2222)
  expect((await owner(getAlbumInfo, { id })).code).toBe(0)
})

test('the albums of a closed account close with it', async () => {
  // Closing the account gives others the same code 2222 as a lapsed membership.
  settleAll(users.existing(1001))
  expect((await other(getAlbumInfo, { id })).code).toBe(2222)
})
