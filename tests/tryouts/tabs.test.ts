/*
 * Drives the tabs tryout as a finger and a mouse would. The first test swipes between lists by raw
 * touch events; the second wheels one list to its end, changes tabs and comes back. Both judge by
 * which texts are in the viewport.
 */
import { expect, test, tryout } from '../phone'

test('a list loads when its tab is opened, and the finger changes tabs where it scrolls nothing', async ({ page }) => {
  await page.goto(tryout('tabs'))
  const finger = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: { x: number; y: number }[]) =>
    finger.send('Input.dispatchTouchEvent', { type, touchPoints })
  // Starts 150 px to the right of the text's left edge and moves in eight steps: a way of -140
  // goes 17.5 px to the left each time.
  const swipe = async (text: string, way: number) => {
    const { x, y } = (await page.getByText(text).filter({ visible: true }).first().boundingBox())!
    await touch('touchStart', { x: x + 150, y: y + 5 })
    for (let step = 1; step <= 8; step++) await touch('touchMove', { x: x + 150 + (step * way) / 8, y: y + 5 })
    await touch('touchEnd')
  }
  const shown = (text: string) => expect(page.getByText(text, { exact: true })).toBeInViewport()

  await shown('全部 1')
  await expect(page.getByText('待付款 1')).toHaveCount(0)
  await swipe('全部 1', -140)
  await shown('待付款 1')
  await swipe('商品 1', -140)
  // The goods row has moved away while the tab stayed: the finger scrolled the row instead.
  await expect(page.getByText('商品 1').filter({ visible: true }).first()).not.toBeInViewport()
  await shown('待付款 1')
  await swipe('待付款 1', 140)
  await shown('全部 1')
  await swipe('全部 1', 140)
  await shown('全部 1')
})

test('a list goes on at its end; from there the next one begins at its top, and it is found where it was left', async ({
  page,
}) => {
  await page.goto(tryout('tabs'))
  const last = page.getByText('全部 45', { exact: true })
  // Each round wheels on and looks 300 ms for entry 45, which needn't exist before.
  await expect(async () => {
    await page.mouse.wheel(0, 2000)
    await expect(last).toBeAttached({ timeout: 300 })
  }).toPass()
  await last.scrollIntoViewIfNeeded()
  const name = page.getByText('待付款', { exact: true })
  const { y } = (await name.boundingBox())!
  await name.click()
  await expect(page.getByText('待付款 1')).toBeInViewport()
  // With 0 digits, the heights may differ by less than half a pixel.
  expect((await name.boundingBox())!.y).toBeCloseTo(y, 0)
  await page.getByText('全部', { exact: true }).click()
  await expect(last).toBeInViewport()
})
