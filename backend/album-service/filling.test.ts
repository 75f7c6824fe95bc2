/*
 * Fills albums through the calls of the app and checks the rules for uploads, storage space,
 * membership, groups and edits. Each test starts in a freshly opened world, with `owner` and
 * `helper` calling as users 1001 and 1002 and `id` set to the owner's first album. The calls do
 * the work under test, while rows are written directly to reach states such as a full storage or
 * an ended album. What a call has stored is then read from the tables or through another call.
 */
import { beforeEach, expect, test } from 'vitest'
import {
  addAlbumPhoto,
  changeOpenStatus,
  checkUserAlbumSpace,
  createAlbum,
  delGroup,
  editAlbum,
  exchangeSortsGroup,
  getAlbumGroup,
  getAlbumInfo,
  getAlbumPhotoList,
  getGroupAllPhotoName,
  manageGetAlbumPhotoList,
} from '@/api/album-service'
import type { AlbumForm } from '@/api/records/album'
import { actions } from '../backstage'
import { caller } from '../testCaller'
import { dateTime } from '../time'
import { users } from '../user-service/users'
import { now } from '../world'
import { openTestWorld } from '../worlds'
import { eventPhotos } from '../worlds/eventPhotos'
import { albumHelpers, albums } from './albums'
import { albumGroups, albumPhotos } from './photos'

let owner: ReturnType<typeof caller>
let helper: typeof owner
let id: number

beforeEach(() => {
  openTestWorld('home')
  owner = caller('13800000001')
  helper = caller('13800000002')
  id = albums.where('userId', 1001)[0].id
})

/**
 * The entries differ only in `url`, so overlapping ranges send a photo again: `files(0, 3)` after
 * `files(0, 2)` brings one new photo.
 */
const files = (from: number, to: number) =>
  JSON.stringify(
    eventPhotos.slice(from, to).map(({ url }) => ({ url, width: 3, height: 2, size: 1, fileName: ' a.JPG' })),
  )
/**
 * `id` is read at each call, so a test that assigns another album to it uploads there from then
 * on.
 */
const fromPhone = (photos: string, groupId = 0) => ({ id, groupId, uploadSource: 1, photos }) as const

const form: AlbumForm = {
  title: encodeURIComponent('春茶开采'),
  describes: '第一天',
  coverImg: eventPhotos[0].url,
  province: '浙江省',
  city: '杭州市',
  area: '',
  privacyStatus: 0,
  startPageStatus: 0,
  skinId: 1,
  activityTime: '2026-05-01 00:00:00',
}

test('an album takes each photo once, however often it is sent, and knows its size by itself', async () => {
  expect(await owner(addAlbumPhoto, fromPhone(files(0, 2)))).toMatchObject({ code: 0 })
  // An ended album still answers 0 to photos that it already has, since nothing is added.
  albums.existing(id).status = 1
  expect(await owner(addAlbumPhoto, fromPhone(files(0, 2)))).toMatchObject({ code: 0 })
  // Of these three photos only the last is new; it is enough to have the call refused, and the
  // count stays at 2.
  expect(await owner(addAlbumPhoto, fromPhone(files(0, 3)))).toMatchObject({ message: '相册已结束！' })
  expect(albumPhotos.rows).toHaveLength(2)
  // The upload told a size of 1, so a stored size above 1000 can't come from the caller.
  expect(albumPhotos.rows[0].size).toBeGreaterThan(1000)

  const elsewhere = files(3, 4).replace('bucket://', 'https://elsewhere.example/')
  // Reopened, so that the two refusals below are due to the addresses and not to the end of the
  // album.
  albums.existing(id).status = 0
  expect((await owner(addAlbumPhoto, fromPhone(elsewhere))).code).not.toBe(0)
  expect((await owner(addAlbumPhoto, fromPhone(files(3, 4).replace('.jpg', 'x.jpg')))).code).not.toBe(0)
})

test('photographers upload until they are taken off, and learn what they themselves have sent', async () => {
  // Without a role in the album the helper may not upload, although the same photo is accepted
  // from the owner below.
  expect((await helper(addAlbumPhoto, fromPhone(files(0, 1)))).code).not.toBe(0)
  const role = albumHelpers.add({ albumId: id, userId: 1002, role: 'photographer' })
  await owner(addAlbumPhoto, fromPhone(files(0, 1)))
  // The owner's photo is in the album by now, but the list names only what the caller has sent.
  expect((await helper(getGroupAllPhotoName, { albumId: id, uploadSource: 1 })).data).toEqual([])
  await helper(addAlbumPhoto, fromPhone(files(1, 2)))
  expect((await helper(getGroupAllPhotoName, { albumId: id, uploadSource: 1 })).data).toEqual([
    { originalName: ' a.JPG', originalPhotoTime: '' },
  ])
  albumHelpers.remove(role)
  // The answer may have been lost before.
  expect((await helper(addAlbumPhoto, fromPhone(files(1, 2)))).code).toBe(0)
  // A photo that the album doesn't have yet needs the role, while the repeated one above got its 0
  // without it.
  expect((await helper(addAlbumPhoto, fromPhone(files(2, 3)))).message).toBe('您没有该相册的权限')
  expect(albumPhotos.rows).toHaveLength(2)
})

test('new photos stay hidden until they are retouched, and those that the owner hides beyond', async () => {
  // In this mode an upload is stored but not shown: the guest's list is empty, while the owner's
  // managed list has the photo.
  albums.existing(id).retouchingMode = 1
  await owner(addAlbumPhoto, fromPhone(files(0, 1)))
  expect((await caller()(getAlbumPhotoList, { id, toPage: 1, type: 0, sort: 1, groupId: 0 })).data).toEqual([])
  const managed = await owner(manageGetAlbumPhotoList, { albumId: id, toPage: 1, groupId: 0, sort: 0, type: 3 })
  expect(managed.data).toHaveLength(1)

  await owner(addAlbumPhoto, fromPhone(files(1, 2)))
  // The second photo is now held back for two reasons, the pending retouching and the owner's
  // choice.
  await owner(changeOpenStatus, { albumId: id, ids: String(albumPhotos.rows[1].id), isOpen: 1 })
  actions.get('retouch')!.run({ albumId: String(id) })
  // Both count as retouched, but only the first is opened: `isOpen` 1 stays where the owner has
  // set it.
  expect(albumPhotos.rows.map(({ isOpen, isRetouching }) => [isOpen, isRetouching])).toEqual([
    [0, 1],
    [1, 1],
  ])
})

// The two numbers are the codes expected for phone and camera, where 0 means accepted. The empty
// state leaves the owner as the world made them. Somebody who never was a member is refused only
// for the camera, a lapsed member for both, and a gold member gets a camera code of their own,
// 6602.
test.each([
  ['a diamond member', {}, 0, 0],
  ['somebody who never was a member', { vipLevel: 0, isVipExpire: -1 }, 0, 6601],
  ['a gold member', { vipLevel: 1 }, 0, 6602],
  ['a lapsed member', { vipLevel: 0, isVipExpire: 1 }, 6601, 6601],
] as const)('%s uploads from phone and camera', async (_, state, phone, camera) => {
  Object.assign(users.existing(1001), state)
  // The space check names no source and is expected to answer just as an upload from a phone does.
  expect((await owner(checkUserAlbumSpace, { albumId: id, size: 1 })).code).toBe(phone)
  expect((await owner(addAlbumPhoto, fromPhone(files(0, 1)))).code).toBe(phone)
  expect((await owner(addAlbumPhoto, { ...fromPhone(files(1, 2)), uploadSource: 2 })).code).toBe(camera)
})

test('space is the owner’s; whoever helps reads that it is full', async () => {
  albumHelpers.add({ albumId: id, userId: 1002, role: 'photographer' })
  Object.assign(users.existing(1001), { vipLevel: 0, isVipExpire: -1 })
  await owner(addAlbumPhoto, fromPhone(files(0, 1)))
  const MB = 1024 * 1024
  // 499 MB and 1 MB make exactly 500 MB, which still fits; one byte more doesn't. The helper's
  // question is measured by the owner's space too.
  albumPhotos.rows[0].size = 499 * MB
  expect((await owner(checkUserAlbumSpace, { albumId: id, size: MB })).data).toBe(true)
  expect((await helper(checkUserAlbumSpace, { albumId: id, size: MB + 1 })).data).toBe(false)
  expect((await owner(addAlbumPhoto, fromPhone(files(1, 2)))).code).toBe(0)
  // Now 500 MB less one byte are taken, so the next photo, which is larger than a byte, is
  // refused.
  albumPhotos.rows[1].size = MB - 1
  expect((await owner(addAlbumPhoto, fromPhone(files(2, 3)))).code).toBe(5001)
  albumPhotos.rows[0].size = 500 * MB
  expect((await owner(checkUserAlbumSpace, { albumId: id, size: 1 })).code).toBe(5001)
  // The state is the same as for the owner's 5001, but a helper gets a code and a message of their
  // own.
  expect(await helper(addAlbumPhoto, fromPhone(files(2, 3)))).toMatchObject({
    code: 5002,
    message: '相册主人的存储空间不足',
  })
})

test('an album ends ten days after its 50th photo from a camera', async () => {
  const fromCamera = (from: number, to: number) =>
    owner(addAlbumPhoto, { ...fromPhone(files(from, to)), uploadSource: 2 })
  // Ten days are 864,000,000 ms; the minute on top puts the clock safely past the end, which is
  // counted from the 50th upload.
  const time = dateTime(now() + 10 * 86_400_000 + 60_000)
  const rest = { userId: 1001, groupId: 0, width: 1, height: 1, size: 1, createTime: 0, uploadSource: 2 } as const
  // These 48 rows skip the upload call and still count, because they carry `uploadSource` 2. The
  // next upload is the 49th and leaves `endTime` at 0; the one after it is the 50th and sets the
  // end.
  for (let count = 0; count < 48; count++) albumPhotos.add({ ...rest, albumId: id, url: `bucket://a${count}.jpg` })
  await fromCamera(0, 1)
  expect(albums.existing(id).endTime).toBe(0)
  await fromCamera(1, 2)
  actions.get('clock')!.run({ time })
  // No call ends the album: its status is 1 as soon as it is read after the deadline, and a
  // further photo is refused.
  expect((await owner(getAlbumInfo, { id })).data.status).toBe(1)
  expect((await fromCamera(2, 3)).code).not.toBe(0)
  actions.get('clock')!.run({})
})

test('a new album has a group to upload into; sent twice, it is one album, and the only one without a membership', async () => {
  const create = (changes: Partial<AlbumForm>) => helper(createAlbum, { ...form, ...changes })
  // Forbidden words are all listed in one answer, and no album comes of it, as the single album
  // found below shows.
  expect(await create({ describes: '赌博和色情' })).toMatchObject({ code: 2222, data: { list: ['赌博', '色情'] } })
  expect((await create({})).code).toBe(0)
  expect((await create({})).code).toBe(0)
  const [album, ...others] = albums.where('userId', 1002)
  expect(others).toEqual([])
  expect(album).toMatchObject({ title: '春茶开采', activityTime: '2026-05-01 00:00:00' })
  expect((await helper(getAlbumGroup, { albumId: album.id })).data).toMatchObject([{ name: '分组一' }])
  // Another title makes it a second album instead of a repetition, and that takes a membership.
  expect((await create({ title: 'B' })).code).toBe(6601)
})

test('a small change leaves an album’s password and launch page alone', async () => {
  const album = albums.existing(id)
  // Written directly, so that any new hashing or overwriting by the edits below would show against
  // 'old' and '{}'.
  Object.assign(album, { privacyStatus: 2, passwordHash: 'old', startPageStatus: 1, startPageData: '{}' })
  const { albumPassword } = (await owner(getAlbumInfo, { id })).data
  expect(albumPassword).toBeTruthy()
  expect((await helper(getAlbumInfo, { id })).data.albumPassword).toBeUndefined()
  // No password, or the very value that `getAlbumInfo` told the owner, both mean that it is
  // unchanged. The form's `startPageStatus` of 0 doesn't reach the album either, which keeps its
  // 1.
  for (const told of [undefined, albumPassword]) {
    expect((await owner(editAlbum, { ...form, id, privacyStatus: 2, albumPassword: told })).code).toBe(0)
    expect(album).toMatchObject({ describes: '第一天', passwordHash: 'old', startPageStatus: 1, startPageData: '{}' })
  }
  // Opening the album to everybody gives up the password: returning to status 2 needs a new one,
  // and the refused edit leaves the status at 0.
  await owner(editAlbum, { ...form, id, privacyStatus: 0 })
  expect((await owner(editAlbum, { ...form, id, privacyStatus: 2 })).message).toBe('密码不能为空')
  expect(album.privacyStatus).toBe(0)
  expect((await helper(editAlbum, { ...form, id })).code).not.toBe(0)
})

test('photos outlive their group, also those on their way into it; groups change places', async () => {
  await helper(createAlbum, form)
  // From here on `fromPhone` uploads into the helper's new album, where `owner` is a stranger and
  // may not delete the group.
  id = albums.where('userId', 1002)[0].id
  const [{ id: groupId }] = (await helper(getAlbumGroup, { albumId: id })).data
  await helper(addAlbumPhoto, fromPhone(files(0, 1), groupId))
  expect(albumPhotos.rows[0].groupId).toBe(groupId)
  expect((await owner(delGroup, { albumId: id, id: groupId })).code).not.toBe(0)
  await helper(delGroup, { albumId: id, id: groupId })
  // The upload still names the deleted group; it is accepted, and the photo lands in group 0 like
  // the one that was there before.
  expect((await helper(addAlbumPhoto, fromPhone(files(1, 2), groupId))).code).toBe(0)
  expect(albumPhotos.rows.map((photo) => photo.groupId)).toEqual([0, 0])
})

test('two neighbouring groups exchange their places, once', async () => {
  const groups = ['甲', '乙'].map((name, place) =>
    albumGroups.add({ albumId: id, name, cover: eventPhotos[0].url, sorts: place + 5 }),
  )
  // The groups hold 5 and 6, and the list asks for 6 and 5.
  const groupList = JSON.stringify([
    { id: groups[0].id, sorts: 6 },
    { id: groups[1].id, sorts: 5 },
  ])
  // The first answer may have been lost.
  for (let count = 0; count < 2; count++) {
    // The second round finds the keys as asked and must not swap them back, so the order is the
    // same after both.
    expect((await owner(exchangeSortsGroup, { albumId: id, groupList })).code).toBe(0)
    expect((await owner(getAlbumGroup, { albumId: id })).data.map(({ name }) => name)).toEqual(['乙', '甲'])
  }
  // 9 is the key of neither group, as in a list loaded before the order changed.
  const outdated = groupList.replace('"sorts":6', '"sorts":9')
  expect((await owner(exchangeSortsGroup, { albumId: id, groupList: outdated })).code).not.toBe(0)
})
