/*
 * Plays the life of a pack through the app's calls and the page behind its link: packing,
 * download, expiry, wrong codes and failure. Each test opens a fresh world and moves the clock
 * instead of waiting, because a pack is finished by a deadline 8 seconds after it was asked for.
 * The archive is read back by hand from its directory, so names and contents are checked as they
 * are stored.
 */
import { crc32 } from 'node:zlib'
import { expect, test } from 'vitest'
import { createPackTask, delPackTack, getPackTaskList } from '@/api/album-service'
import { app } from '../app'
import { actions } from '../backstage'
import { caller } from '../testCaller'
import { openTestWorld } from '../worlds'
import { day, moveClock, now } from '../world'
import { albumPhotos } from './photos'

const owner = () => caller('13800000001')
const originals = { albumId: 1001, taskList: JSON.stringify([{ conditionType: 7, groupId: 0 }]) }
const tasks = async () => (await owner()(getPackTaskList, { albumId: 1001 })).data

/** As a browser sends the form behind the link. */
const download = (url: string, code: string) =>
  app.request(url, { method: 'POST', body: new URLSearchParams({ code }) })

/** The files that an archive's directory names, as other programs find them. */
function unpacked(zip: Buffer) {
  // The closing record of a ZIP takes 22 bytes if it has no comment. It holds the number of
  // entries at 10 and the start of the directory at 16.
  const end = zip.length - 22
  let place = zip.readUInt32LE(end + 16)
  return Array.from({ length: zip.readUInt16LE(end + 10) }, () => {
    const [checksum, size] = [zip.readUInt32LE(place + 16), zip.readUInt32LE(place + 20)]
    const [nameLength, offset] = [zip.readUInt16LE(place + 28), zip.readUInt32LE(place + 42)]
    const name = zip.toString('utf8', place + 46, place + 46 + nameLength)
    // 30 bytes of local header and the name precede the content. The checksum is that of the
    // unpacked file, so it matches these bytes only if they are stored without compression.
    const content = zip.subarray(offset + 30 + nameLength).subarray(0, size)
    place += 46 + nameLength
    return { name, isWhole: size > 0 && crc32(content) === checksum }
  })
}

test('the link of a pack gives the photos to whoever knows its code, until it expires', async () => {
  openTestWorld('album')
  const [first, second, third] = albumPhotos.rows
  first.fileName = 'DCIM/照片.JPG'
  second.fileName = '照片.jpg'
  // Condition type 7 is odd, so `isIn` takes photos with `isOpen` 0 and passes over this one.
  third.isOpen = 1
  // The first answer may have been lost.
  for (let count = 0; count < 2; count++) expect((await owner()(createPackTask, originals)).code).toBe(0)
  const [packing, ...others] = await tasks()
  expect(others).toEqual([])
  expect([packing.status, packing.extractedUrl]).toEqual([0, ''])
  expect((await owner()(delPackTack, { id: packing.id })).message).toBe('链接正在生成中！')

  moveClock(now() + 10_000)
  // Tasks come newest first. If this repeat had started another pack, the row read next would have
  // status 0 and not 1.
  await owner()(createPackTask, originals)
  const [{ status, extractedUrl, extractedCode }] = await tasks()
  expect(status).toBe(1)
  expect(await (await app.request(extractedUrl)).text()).toContain('共 11 张照片')
  const zip = await download(extractedUrl, extractedCode)
  const content = Buffer.from(await zip.arrayBuffer())
  expect(zip.headers.get('content-length')).toBe(String(content.length))
  const files = unpacked(content)
  expect(files.length).toBe(11)
  // The folder is cut off, and names are compared in lower case: the second finds its name taken
  // and gets "(1)", though the endings differ in case.
  expect(files.slice(0, 2).map(({ name }) => name)).toEqual(['照片.JPG', '照片(1).jpg'])
  expect(files.every(({ isWhole }) => isWhole)).toBe(true)

  moveClock(now() + 10 * day)
  expect((await download(extractedUrl, extractedCode)).status).toBe(410)
})

test('who guesses the code of a pack has to wait, and then the right one waits as well', async () => {
  openTestWorld('album')
  await owner()(createPackTask, originals)
  moveClock(now() + 10_000)
  const [{ extractedUrl, extractedCode }] = await tasks()
  for (let guess = 0; guess < 5; guess++) {
    // The "<" closes the short message. The longer one about too many errors goes on after the
    // same characters, so all five guesses must still be answered as plain mistakes.
    expect(await (await download(extractedUrl, `${guess}`)).text()).toContain('提取码错误<')
  }
  expect(await (await download(extractedUrl, extractedCode)).text()).toContain('提取码错误次数过多')
  moveClock(now() + 16_000)
  expect((await download(extractedUrl, extractedCode)).headers.get('content-type')).toBe('application/zip')
})

test('packs are the owner’s alone, and one can fail', async () => {
  openTestWorld('album')
  expect((await caller('13800000002')(createPackTask, originals)).code).not.toBe(0)
  // Leaves one failure waiting, which the deadline takes when the clock moves past it.
  actions.get('packFails')!.run({})
  await owner()(createPackTask, originals)
  moveClock(now() + 10_000)
  const [{ id, status }] = await tasks()
  expect(status).toBe(2)
  await owner()(delPackTack, { id })
  expect(await tasks()).toEqual([])
})
