/*
 * Saves watermarks through the app's calls, fetches the pictures from `app` and looks at their
 * pixels. The photo is plain white, 800 by 400, and the marks are plain red and blue squares, so a
 * colour tells which mark was drawn at a place. Uploads and finished copies lie in new temporary
 * folders for each test, so none meets the copies of another. `save` and `colours` do the repeated
 * work.
 */
import { mkdtempSync, readFileSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import sharp from 'sharp'
import { beforeEach, expect, test } from 'vitest'
import {
  editDisableStatus,
  getAlbumPhotoList,
  getAlbumWatermarkList,
  newGenerateWatermark,
  saveAlbumWatermarkInfo,
  setAlbumCover,
} from '@/api/album-service'
import type { AlbumWatermark } from '@/api/records/album'
import { sized } from '@/lib/media/sized'
import { app } from '../app'
import { keepCopies } from '../pictureCopies'
import { caller } from '../testCaller'
import { openUploads } from '../uploads'
import { users } from '../user-service/users'
import { openTestWorld } from '../worlds'
import { albums } from './albums'
import { albumPhotos } from './photos'
import { watermarkFor } from './watermarks'

let owner: ReturnType<typeof caller>
let uploads: string
let copies: string
const albumId = 1001
const mark = { gravity: 'southeast', dx: 0, dy: 0, spcent: 10, dissolve: 100, batch: 0, degree: 0 } as const

const plain = (width: number, height: number, background: string) =>
  sharp({ create: { width, height, channels: 3, background } })
    .png()
    .toBuffer()

beforeEach(async () => {
  openTestWorld('album')
  owner = caller('13800000001')
  // The files must lie in the folder that `openUploads` returns, since uploads under `/bucket/`
  // are served from there.
  uploads = openUploads(mkdtempSync(join(tmpdir(), 'orlimo-')))
  copies = mkdtempSync(join(tmpdir(), 'orlimo-'))
  keepCopies(copies)
  writeFileSync(join(uploads, '1app1.png'), await plain(800, 400, 'white'))
  writeFileSync(join(uploads, '1app2.png'), await plain(50, 50, 'red'))
  writeFileSync(join(uploads, '1app3.png'), await plain(50, 50, 'blue'))
})

/**
 * Adds a red mark unless `change` says otherwise; with an `id` in it, that mark is edited.
 */
const save = (change: Partial<AlbumWatermark>) =>
  owner(saveAlbumWatermarkInfo, { albumId, url: 'http://phone.test/bucket/1app2.png', ...mark, ...change })

/** The colours at these places of the picture, from 0 to 1 of its width and height. */
async function colours(address: string, ...places: [number, number][]) {
  const answer = await app.request(address.replace('http://phone.test', ''))
  const { data, info } = await sharp(await answer.arrayBuffer())
    .removeAlpha()
    .raw()
    .toBuffer({ resolveWithObject: true })
  const found = places.map(([x, y]) => {
    // Raw pixels lie row by row: the middle of an 800 by 400 picture is row 199, column 399, so
    // with 3 channels it starts at (199 × 800 + 399) × 3 = 478797.
    const at = (Math.floor(y * (info.height - 1)) * info.width + Math.floor(x * (info.width - 1))) * info.channels
    const [red, , blue] = data.subarray(at, at + 3)
    // Green isn't needed for telling the three apart; what is neither white nor red counts as
    // blue.
    return red > 200 && blue > 200 ? 'white' : red > 200 ? 'red' : 'blue'
  })
  return [info.width, ...found]
}

test('an album’s watermarks are drawn in a row, on each copy of its photos alike', async () => {
  await save({})
  await save({ url: 'http://phone.test/bucket/1app3.png', gravity: 'northwest' })
  const photo = albumPhotos.rows[0]
  photo.url = 'bucket://1app1.png'
  expect(await owner(newGenerateWatermark, { albumId })).toMatchObject({ code: 0 })

  const list = await owner(getAlbumPhotoList, { id: albumId, toPage: 1, type: 0, sort: 0, groupId: 0 })
  const { url } = list.data.find(({ id }) => id === photo.id)!
  const corners: [number, number][] = [
    [0, 0],
    [0.5, 0.5],
    [1, 1],
  ]
  expect(await colours(url, ...corners)).toEqual([800, 'blue', 'white', 'red'])
  // Places are fractions, so the same three fit a copy of half the width.
  expect(await colours(sized(url, 'thumbnail'), ...corners)).toEqual([400, 'blue', 'white', 'red'])
  // A cover keeps them, however many there are.
  expect((await owner(setAlbumCover, { albumId, id: photo.id })).code).toBe(0)
  expect(albums.existing(albumId).coverImg).toMatch(/^bucket:\/\/1app1\.png\?watermark\/1\/.*\|watermark\/1\//)
})

test('a watermark that is sent again, for want of an answer, is there once', async () => {
  for (let count = 0; count < 2; count++) expect((await save({})).code).toBe(0)
  expect((await owner(getAlbumWatermarkList, { albumId })).data).toHaveLength(1)
})

test('an album’s photos don’t wait for all the watermarks that somebody tries out', async () => {
  await save({})
  const photo = albumPhotos.rows[0]
  Object.assign(photo, { url: 'bucket://1app1.png', watermark: watermarkFor(albums.existing(albumId)) })
  let tried = 0
  // Each `dx` asks for a different picture, and none is awaited yet, so all twenty are under way
  // when the photo's own address is asked for.
  const trials = Array.from({ length: 20 }, (_, dx) =>
    colours(`/bucket/1app1.png?${photo.watermark}/dx/${dx}`).then(() => tried++),
  )
  await colours(`/bucket/1app1.png?${photo.watermark}`)
  expect(tried).toBeLessThan(10)
  // Lets the rest finish, so that none reaches into the next test.
  await Promise.all(trials)
})

test('watermarks read pictures of the bucket alone', async () => {
  // A red picture one folder above the uploads: if it were read, the middle would turn red.
  const secret = join(uploads, '..', 'secret.png')
  writeFileSync(secret, readFileSync(join(uploads, '1app2.png')))
  const asked = (address: string) =>
    colours(
      `/bucket/1app1.png?watermark/1/image/${Buffer.from(address).toString('base64url')}/gravity/center/spcent/100/dissolve/100/batch/0`,
      [0.5, 0.5],
    )
  // The host makes no difference: the path `/bucket/1app2.png` leads to the upload here.
  expect(await asked('http://other.test/bucket/1app2.png')).toEqual([800, 'red'])
  for (const address of [secret, `file://${secret}`, 'bucket://../secret.png', 'http://other.test/secret.png'])
    expect(await asked(address)).toEqual([800, 'white'])
})

test('five watermarks are the owner’s to have, and those switched off stay off new photos', async () => {
  const album = albums.existing(albumId)
  // A differing `dx` keeps each from passing for a repeat of the one before.
  for (let count = 0; count < 5; count++) expect((await save({ dx: count })).code).toBe(0)
  expect((await save({ dx: 5 })).code).not.toBe(0)

  const { data } = await owner(getAlbumWatermarkList, { albumId })
  // An edit still goes through with five there, as it adds none.
  expect((await save({ id: data[0].id, dx: 77 })).code).toBe(0)
  for (const { id } of data.slice(1)) await owner(editDisableStatus, { albumId, id, status: 1 })
  // `[^|]*` leaves room for one instruction only, that of the edited mark; its `spcent` of 10
  // reads 25 here.
  expect(watermarkFor(album)).toMatch(/^watermark\/1\/[^|]*\/spcent\/25\/[^|]*\/dx\/77\/dy\/0$/)

  const other = caller('13800000002')
  expect((await other(getAlbumWatermarkList, { albumId })).code).not.toBe(0)
  // Another's album doesn't lend its owner's rights to this one's watermarks.
  const { id: own } = albums.add({ ...album, id: 0, userId: 1002 })
  expect((await other(editDisableStatus, { albumId: own, id: data[0].id, status: 1 })).code).not.toBe(0)

  // One level below what `newGenerateWatermark` asks for.
  users.existing(1001).vipLevel = 1
  expect((await owner(newGenerateWatermark, { albumId })).code).not.toBe(0)
})
