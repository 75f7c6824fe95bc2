/*
 * Opens the GIF page with two photos, one of them held back for a second, and checks that the
 * finished animation has two frames. The page reports through dialogs, first the start and then
 * the blob address of the result.
 */
import sharp from 'sharp'
import { expect, test } from '../phone'

test('a moving picture has every photo, also one that is late', async ({ page }) => {
  const told: string[] = []
  page.on('dialog', (dialog) => {
    told.push(dialog.message())
    return dialog.accept()
  })
  await page.route('**/02.jpg', async (route) => {
    await new Promise((resolve) => setTimeout(resolve, 1000))
    await route.continue()
  })
  const gifArr = encodeURIComponent(JSON.stringify(['demo/event/01.jpg', 'demo/event/02.jpg']))
  await page.goto(`localweb/gif/index.html?isDevelopment=1&gifArr=${gifArr}`)
  await expect.poll(() => told).toEqual(['开始生成动画', expect.stringContaining('blob:')])
  // A blob address is valid only within the page's own origin, so the page fetches it and hands
  // the bytes over as plain numbers.
  const bytes = await page.evaluate(async (url) => [...new Uint8Array(await (await fetch(url)).arrayBuffer())], told[1])
  expect(await sharp(Buffer.from(bytes)).metadata()).toMatchObject({ format: 'gif', pages: 2 })
})
