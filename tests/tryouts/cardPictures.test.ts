/*
 * Feeds files to the browser's file chooser on the pickPictures tryout and measures what comes
 * out. The first test pads one PNG to chosen sizes with `picture`, so that a byte count tells
 * which file is which. The second decodes the results with sharp to check format, dimensions and
 * ground colour.
 */
import { readFileSync } from 'node:fs'
import sharp from 'sharp'
import type {} from '../../src/platform/virtualPhone'
import { expect, test, tryout } from '../phone'

const png = readFileSync('backend/bucket/default_face/1.png')
/** What follows a picture's end in its file doesn't count. */
const picture = (size: number) => ({
  name: 'photo.jpg',
  mimeType: 'image/png',
  buffer: Buffer.concat([png, Buffer.alloc(size - png.length)]),
})

test('pictures chosen together are uploaded each under its own key, but for one that is too large', async ({
  page,
}) => {
  const calls: string[] = []
  page.on('request', (request) => calls.push(request.url()))
  await page.goto(tryout('pickPictures'))
  // Waiting for the chooser starts before the tap and is awaited after it; an event that fired
  // before anyone waited would be missed.
  const choose = async (...files: ReturnType<typeof picture>[]) => {
    const chooser = page.waitForEvent('filechooser')
    await page.getByText('添加').click()
    await (await chooser).setFiles(files)
  }
  // 10 MB is 10 × 1024 × 1024 = 10,485,760 bytes, so the second file is one byte over. The others
  // differ in size, which lets the check below prove their order too.
  await choose(picture(30_000), picture(10_485_761), picture(20_000), picture(10_000))
  await expect(page.getByText('大小不能大于 10MB')).toBeVisible()
  await page.getByText('确定').click()

  const shown = page.locator('uni-image img')
  await expect(shown).toHaveCount(3)
  const sizes = await shown.evaluateAll((images) =>
    Promise.all(images.map(async (image) => (await (await fetch((image as HTMLImageElement).src)).blob()).size)),
  )
  expect(sizes).toEqual([30_000, 20_000, 10_000])

  // Counts the requests for upload credentials so far; `calls` has been filling since before the
  // page was opened.
  const credentials = () => calls.filter((url) => url.includes('getAuthorization')).length
  const before = credentials()
  await choose(picture(20_000))
  await expect(shown).toHaveCount(4)
  // The fourth picture is shown by now, yet the count must not have risen: a later upload reuses
  // the credentials at hand.
  expect(credentials()).toBe(before)
})

test('compressed pictures arrive as photos that every list can show', async ({ page }) => {
  await page.goto(tryout('pickPictures'))
  const chooser = page.waitForEvent('filechooser')
  await page.getByText('压缩').click()
  const drawing = sharp({ create: { width: 2400, height: 1600, channels: 4, background: '#0000' } })
  const photo = sharp({ create: { width: 900, height: 1200, channels: 3, background: 'red' } })
  // The GIF holds the PNG's bytes, so its name and type are what gets it refused. Two of the three
  // files remain.
  await (
    await chooser
  ).setFiles([
    { name: 'a.png', mimeType: 'image/png', buffer: await drawing.png().toBuffer() },
    { name: 'b.gif', mimeType: 'image/gif', buffer: png },
    { name: 'c.jpg', mimeType: 'image/jpeg', buffer: await photo.jpeg().toBuffer() },
  ])
  await expect(page.getByText('图片只能上传 png、jpg、jpeg、bmp格式')).toBeVisible()
  await page.getByText('确定').click()

  const shown = page.locator('uni-image img')
  await expect(shown).toHaveCount(2)
  const files = await shown.evaluateAll((images) => images.map((image) => (image as HTMLImageElement).src))
  const [first, second] = await Promise.all(files.map(async (file) => sharp(await (await fetch(file)).arrayBuffer())))
  // 2400 × 1600 is halved to 1200 × 800, while 900 × 1200 below keeps its size. White comes out as
  // 248 because sharp takes the dominant colour from a histogram with steps of 16: 255 falls into
  // the step from 240, whose middle is 248.
  expect(await first.metadata()).toMatchObject({ format: 'jpeg', width: 1200, height: 800 })
  // No black ground where the drawing was transparent.
  expect((await first.stats()).dominant).toMatchObject({ r: 248, g: 248, b: 248 })
  expect(await second.metadata()).toMatchObject({ width: 900, height: 1200 })
})
