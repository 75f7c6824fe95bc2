/*
 * Measures how the app copes with large photos and long galleries, and reports numbers more than
 * it checks them. The upload measurement first takes the usual delay of a small tap, then repeats
 * that tap while photos are on their way and samples the memory of the browser's page processes.
 * The gallery measurement scrolls through 10,000 made-up entries. Memory is read from /proc, so
 * the first one needs Linux.
 */
import { mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import sharp from 'sharp'
import type {} from '../../src/platform/virtualPhone'
import { test } from '../bench/bench'
import { expect, seen, tap } from '../phone'

test.use({ world: 'demo' })

/**
 * COUNT in the environment sets how many photos are uploaded, 20 without it.
 */
const count = Number(process.env.COUNT ?? 20)

/** As a phone takes it, with the noise that makes its file large. */
async function photo() {
  const size = { width: 6000, height: 4000 }
  const noise = { type: 'gaussian', mean: 128, sigma: 40 } as const
  // The grain is only an intermediate picture, so it is kept as PNG without spending time on
  // compression.
  const grain = await sharp({ create: { ...size, channels: 3, background: 'gray', noise } })
    .png({ compressionLevel: 0 })
    .toBuffer()
  return sharp('backend/bucket/demo/event/08.jpg')
    .resize({ ...size, fit: 'cover' })
    .composite([{ input: grain, blend: 'soft-light' }])
    .jpeg({ quality: 92 })
    .toBuffer()
}

/** The memory of all processes below this one that show pages, in MB. */
function pagesMemory() {
  // A process can end between the listing and the reading, and some entries of /proc aren't
  // processes. Both give an empty text, which matches none of the patterns.
  const read = (pid: string, file: string) => {
    try {
      return readFileSync(`/proc/${pid}/${file}`, 'latin1')
    } catch {
      return ''
    }
  }
  const parents = new Map(readdirSync('/proc').map((pid) => [pid, /^PPid:\s+(\d+)/m.exec(read(pid, 'status'))?.[1]]))
  // Climbs from parent to parent until it meets this process. An unknown parent ends the climb
  // with false, so browsers started by others don't count.
  const isOurs = (pid?: string): boolean => pid === String(process.pid) || Boolean(pid && isOurs(parents.get(pid)))
  // The kernel gives RssAnon in kB, so 204800 adds 200 MB. Anonymous memory leaves out mapped
  // files, which processes can share.
  return [...parents.keys()]
    .filter((pid) => read(pid, 'cmdline').includes('--type=renderer') && isOurs(pid))
    .reduce((sum, pid) => sum + Number(/^RssAnon:\s+(\d+)/m.exec(read(pid, 'status'))?.[1] ?? 0) / 1024, 0)
}

test('photos of 24 megapixels from the pick to the album', async ({ page, signIn, longestWaits, tell }) => {
  const folder = mkdtempSync(join(tmpdir(), 'photos-'))
  const picture = await photo()
  const files = Array.from({ length: count }, (_, place) => join(folder, `IMG_${place}.jpg`))
  // One picture is written under many names, as making the noise anew for each would take long.
  files.forEach((file) => writeFileSync(file, picture))
  tell('a file', `${(picture.length / 1024 / 1024).toFixed(1)} MB`)

  await signIn()
  await page.goto('#/pages/album/albumIndex?id=1001')
  await page.evaluate(() => window.virtualPhone.set({ os: 'ios' }))
  /** A small tap, which costs next to nothing by itself. */
  async function unfold() {
    await page.locator('[class*=i-ri-arrow-][class*=-s-line]').first().click()
    await page.waitForTimeout(300)
  }
  // The same tap before the upload gives the value that the later one is compared with.
  const { paint: usual } = await longestWaits(page, async () => {
    for (let taps = 0; taps < 10; taps++) await unfold()
  })
  await tap(page, '本地上传')
  await tap(page, '茶席')
  const before = pagesMemory()
  let most = before
  // Peaks are shorter than the upload, so memory is sampled ten times a second and the highest sum
  // is kept.
  const watching = setInterval(() => (most = Math.max(most, pagesMemory())), 100)

  const begin = Date.now()
  const { paint, work } = await longestWaits(page, async () => {
    const chooser = page.waitForEvent('filechooser')
    await tap(page, '确定')
    await (await chooser).setFiles(files)
    const bar = seen(page, /^正在/)
    await expect(bar).toBeVisible()
    // Taps go on for as long as the progress bar stands, so the longest wait covers the whole
    // upload.
    while (await bar.isVisible()) await unfold()
  })
  clearInterval(watching)
  rmSync(folder, { recursive: true })
  // An offer to upload again would mean that a photo failed, and the numbers would then be worth
  // little.
  await expect(seen(page, '重新上传')).toHaveCount(0)
  tell('each photo', `${((Date.now() - begin) / 1000 / count).toFixed(1)} s`)
  tell('most memory', `${Math.round(most)} MB, ${Math.round(before)} MB before`)
  tell('a tap meanwhile', `${paint} ms to the next paint, ${usual} ms before; ${work} ms of work at a time`)
})

test('choosing among 10,000 pictures', async ({ page, signIn, longestWaits, tell }) => {
  await signIn()
  // Has to be in place before the page's own scripts look for devices. The addresses repeat eight
  // pictures: place 0 gives 01.jpg, place 7 gives 08.jpg and place 8 gives 01.jpg again.
  await page.addInitScript(() => {
    const size = { size: 1_000_000, width: 1200, height: 800 }
    const gallery = Array.from({ length: 10_000 }, (_, place) => ({
      ...size,
      name: `IMG_${place}.jpg`,
      url: `/bucket/demo/event/0${1 + (place % 8)}.jpg`,
    }))
    const camera = { isPlugged: false, sendsAtOnce: false, card: [], tell() {} }
    window.devices = { gallery, camera, ftpFails: false }
  })
  await page.goto('#/pages/album/albumUploadChoose?albumId=1001&isUpload=false')
  await seen(page, '没有更多了').waitFor({ state: 'attached' })
  const { work } = await longestWaits(page, async () => {
    // 250 steps of 500 pixels go down by up to 125,000 pixels, with a pause in each for the page
    // to load and draw.
    for (let steps = 0; steps < 250; steps++) {
      await page.evaluate(() => scrollBy(0, 500))
      await page.waitForTimeout(50)
    }
  })
  tell('scrolling', `${work} ms of work at a time`)
})
