/*
 * Drives the bucket through the app's own routes. Each test gets fresh credentials by a signed
 * request, posts files with them as a form and reads them back by name. Where the routes can't
 * bring about a state, such as a file that is a day old, a test works directly in the folder that
 * openUploads answers.
 */
import { utimesSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import sharp from 'sharp'
import { beforeEach, expect, test } from 'vitest'
import type { CosCredentials } from '@/api/records/common'
import { signApi } from '@/lib/sign'
import { pictureSizes, sized } from '@/lib/media/sized'
import { uploadSignature } from '@/lib/media/uploadSignature'
import { app, open } from './app'
import { allOrNothing } from './changes'
import { openUploads } from './uploads'
import { table } from './world'

let credentials: CosCredentials

// Tests reuse names such as 1app1.png, and a taken name is refused, so each has to begin with an
// empty bucket.
beforeEach(async () => {
  open()
  const url = 'http://phone.test/api/common-service/upload/getAuthorization'
  let sign = ''
  // The digest arrives through a callback, which must have run before the next line builds the
  // body.
  signApi(url, {}, (digest) => (sign = digest))
  const answer = await app.request(url, { method: 'POST', body: JSON.stringify({ sign }) })
  credentials = (await answer.json()).data
})

async function upload(key: string, content: BlobPart = 'x', change: Record<string, string> = {}) {
  const form = new FormData()
  // The changes come last so that a test can spoil one field and leave the others valid.
  const fields = {
    key,
    Signature: uploadSignature(credentials),
    'x-cos-security-token': credentials.XCosSecurityToken,
    ...change,
  }
  Object.entries(fields).forEach(([name, value]) => form.append(name, value))
  form.append('file', new File([content], 'file'))
  return (await app.request('/bucket/', { method: 'POST', body: form })).status
}
const get = (key: string, init?: RequestInit) => app.request(`/bucket/${key}`, init)

test('credentials last a while, in seconds, and open the bucket for new files alone', async () => {
  // Credentials are granted for 30 * 60 seconds, so about 1800 are left here; a time in
  // milliseconds would far exceed the upper bound.
  const left = credentials.ExpiredTime - Date.now() / 1000
  expect(left).toBeGreaterThan(60)
  expect(left).toBeLessThan(2 * 3600)

  expect(await upload('1app1.png', 'first')).toBe(200)
  expect(await upload('1app1.png', 'second')).not.toBe(200)
  expect(await (await get('1app1.png')).text()).toBe('first')

  // A wrong signature fails against the credentials found, while a wrong token finds none at all;
  // both end in 403 and store nothing.
  expect(await upload('1app2.png', 'x', { Signature: 'made up' })).toBe(403)
  expect(await upload('1app2.png', 'x', { 'x-cos-security-token': 'made up' })).toBe(403)
  expect((await get('1app2.png')).status).toBe(404)
})

test('the app’s own files stay what they are, also where somebody has put another one of that name', async () => {
  const folder = openUploads()
  const names = ['activityStyle.json', 'skin.json', 'cities.json', '1645174971964app898.png']
  for (const name of names) {
    const before = await (await get(name)).text()
    expect(await upload(name)).toBe(409)
    // Written past the route, which has just refused this name, to show that the app's own file
    // wins even then.
    writeFileSync(join(folder, name), 'x')
    expect(await (await get(name)).text()).toBe(before)
  }
})

test('what no record has taken within a day is shown to nobody, until one does', async () => {
  const folder = openUploads()
  // Names that no other test has a record of.
  const photo = ['2app1.png', '2app2.png']
  const shown = async () => (await Promise.all(photo.map((key) => get(key)))).map(({ status }) => status)
  for (const key of photo) await upload(key)
  expect(await shown()).toEqual([200, 200])
  // An hour more than a day, and in seconds, as utimesSync takes them.
  const before = Date.now() / 1000 - 25 * 3600
  for (const key of photo) utimesSync(join(folder, key), before, before)
  expect(await shown()).toEqual([404, 404])
  // The second photo is named only inside the encoded watermark, so a search of the record's plain
  // text would miss it.
  const watermark = Buffer.from('bucket://2app2.png').toString('base64url')
  const picture = `bucket://2app1.png?watermark/1/image/${watermark}/gravity/center`
  allOrNothing(() => table('posts').add({ id: 1, picture } as { id: number }))
  // The files are as old as before: being mentioned outweighs their age.
  expect(await shown()).toEqual([200, 200])
})

// A key is word characters, one dot and word characters, at most 255 in all; the last one here has
// 252 + 4 = 256.
test.each(['../world.json', 'a/b.png', '..', 'a..png', '%2e%2e', '', `${'a'.repeat(252)}.png`])(
  'refuses the key "%s"',
  async (key) => {
    expect(await upload(key)).toBe(400)
  },
)

test('never serves an upload as a page', async () => {
  const page = '<script>alert(1)</script>'
  for (const key of ['1app1.png', '1app1.html', '1app1.svg', '1app1.HTML']) {
    // Any ending is accepted; what protects the reader is the type in the answer, where all but
    // .png here become mere data.
    expect(await upload(key, page)).toBe(200)
    const { headers } = await get(key)
    expect(headers.get('content-type')).toMatch(/^(image\/png|application\/octet-stream)$/)
    expect(headers.get('x-content-type-options')).toBe('nosniff')
  }
})

test('pictures come in the size that their address asks for, upright and never larger than they are', async () => {
  const noise = { type: 'gaussian', mean: 128, sigma: 40 } as const
  const photo = (width: number, height: number) =>
    sharp({ create: { width, height, channels: 3, background: 'white', noise } }).jpeg()
  // Cameras write their names like this, and this one was turned: the photo is 800 wide and 1200 high.
  await upload('1app1.JPG', new Uint8Array(await photo(1200, 800).withMetadata({ orientation: 6 }).toBuffer()))
  await upload('1app2.png', new Uint8Array(await photo(300, 200).toBuffer()))
  await upload('1app3.png', 'no picture')

  const size = async (address: string) => {
    // The metadata gives the stored sides without regard to the orientation tag, so 400 by 600
    // shows that the pixels themselves were turned.
    const { width, height } = await sharp(await (await get(address)).arrayBuffer()).metadata()
    return [width, height]
  }
  const thumbnail = sized('http', 'thumbnail').slice(5)
  // The size command alone, before another parameter, behind a watermark, and with the separator
  // encoded and a second question mark.
  const copies = [`?${thumbnail}`, `?${thumbnail}&v=1`, `?watermark/1|${thumbnail}`, `?watermark/1%7C${thumbnail}?v=1`]
  // Each address is asked twice, as a repeated request must get the same picture as the first.
  for (const asked of [...copies, ...copies]) expect(await size(`1app1.JPG${asked}`)).toEqual([400, 600])
  expect(await size(`1app2.png?${thumbnail}`)).toEqual([300, 200])
  // A size that isn't among the app's own is ignored, and the file comes back as stored, 1200 by
  // 800.
  expect(await size('1app1.JPG?imageView2/0/w/7/h/7/q/7')).toEqual([1200, 800])
  expect(await (await get(`1app3.png?${thumbnail}`)).text()).toBe('no picture')
  const typeFor = async (accept: string) =>
    (await get(`1app1.JPG?${thumbnail}`, { headers: { accept } })).headers.get('content-type')
  expect(await typeFor('image/avif,image/webp,*/*')).toBe('image/webp')
  expect(await typeFor('*/*')).toBe('image/jpeg')
  expect((await get(`1app4.png?${thumbnail}`)).status).toBe(404)
})

test('a picture of more pixels than any camera has stays as it is', async () => {
  // 11,000 squared is 121 million pixels, which in plain black still make a small file.
  const side = 11_000
  const black = sharp(Buffer.alloc(side * side), { raw: { width: side, height: side, channels: 1 } })
  const content = await black.png({ compressionLevel: 1 }).toBuffer()
  await upload('1app1.png', new Uint8Array(content))
  const answer = await get(`1app1.png?${pictureSizes.thumbnail}`)
  expect(Buffer.from(await answer.arrayBuffer()).equals(content)).toBe(true)
})
