/*
 * Examines pictures that the app draws itself: the first test reads colours out of a finished
 * card, the second counts how many image files two quick taps produce.
 */
import type { Page } from '@playwright/test'
import { expect, test, tryout } from '../phone'

const poster = tryout('poster')
const redDot = 'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mP8z8DwHwAFBQIAX8jx0gAAAABJRU5ErkJggg=='

/** Red, green and blue of the drawn card, at a place told in the units of its layout. */
const cardColour = (page: Page, x: number, y: number) =>
  page
    .locator('uni-image img')
    .first()
    .evaluate(
      async (image: HTMLImageElement, [left, top]) => {
        // Before decoding is done, the width may be 0 and nothing would be drawn.
        await image.decode()
        const pen = document.createElement('canvas').getContext('2d')!
        const scale = image.naturalWidth / 250
        // Shifts the image so that the wanted place lands on the canvas's first pixel. For an
        // image 750 wide the scale is 3, and place (30, 30) is drawn from (-90, -90).
        pen.drawImage(image, -left * scale, -top * scale)
        // Rounding to multiples of 16 swallows small differences in colour; full light, 255,
        // becomes 256.
        return [...pen.getImageData(0, 0, 1, 1).data.slice(0, 3)].map((light) => Math.round(light / 16) * 16)
      },
      [x, y],
    )

test('a shared card shows the face, and stays readable when its background is gone', async ({ page, signIn }) => {
  await signIn()
  await page.route('**/demo/people/1.png', (route) => route.fulfill({ body: Buffer.from(redDot, 'base64') }))
  await page.route('**/cardBg/*', (route) => route.abort())
  await page.goto(poster)
  await expect(page.locator('uni-image img')).toHaveCount(2)
  expect(await cardColour(page, 30, 30)).toEqual([256, 0, 0])
  // The background request was aborted, so this is the colour the card falls back to.
  expect(await cardColour(page, 200, 100)).toEqual([48, 96, 224])
})

test('a poster asked for twice at once is drawn once', async ({ page, signIn }) => {
  await signIn()
  await page.goto(poster)
  await expect(page.locator('uni-image img')).toHaveCount(2)
  const files = await page.evaluate(async () => {
    let made = 0
    const save = HTMLCanvasElement.prototype.toBlob
    // Counts the files being made and still calls the real method, so the drawing can finish as
    // usual.
    HTMLCanvasElement.prototype.toBlob = function (...options) {
      made++
      save.apply(this, options)
    }
    const button = document.querySelector<HTMLElement>('.sar-button')!
    button.click()
    // Follows in the same turn, before anything asynchronous from the first tap can have finished.
    button.click()
    await new Promise((resolve) => setTimeout(resolve, 1000))
    return made
  })
  expect(files).toBe(1)
})
