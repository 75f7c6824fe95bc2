import { expect, test, tryout } from '../phone'

test('pictures are dragged into order, and a finger that scrolls the page moves none', async ({ page }) => {
  await page.goto(tryout('pictureField'))
  const tiles = page.locator('.aspect-square > uni-image')
  const names = async () =>
    (await tiles.locator('img').evaluateAll((images) => images.map((image) => (image as HTMLImageElement).src))).map(
      (src) => /(\w+)\.jpg/.exec(src)![1],
    )
  const finger = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: { x: number; y: number }[]) =>
    finger.send('Input.dispatchTouchEvent', { type, touchPoints })
  /** By its handle, or by its middle. */
  const drag = async (from: number, to: number, at = 0.5) => {
    const [start, end] = await Promise.all([from, to].map(async (place) => (await tiles.nth(place).boundingBox())!))
    const point = (share: number) => ({
      x: start.x + start.width * at + (end.x - start.x) * share,
      y: start.y + start.height * at + (end.y - start.y) * share,
    })
    await touch('touchStart', point(0))
    for (let step = 1; step <= 10; step++) await touch('touchMove', point(step / 10))
    await touch('touchEnd')
  }
  await expect(tiles).toHaveCount(5)
  await drag(0, 2)
  await expect.poll(names).toEqual(['forest', 'sunrise', 'lake', 'pier', 'maple'])
  await drag(0, 3, 0.9)
  await expect.poll(names).toEqual(['sunrise', 'lake', 'pier', 'forest', 'maple'])
  await drag(0, 3)
  await page.waitForTimeout(300)
  expect(await names()).toEqual(['sunrise', 'lake', 'pier', 'forest', 'maple'])
})

test('the limit counts what is being uploaded, and a removed picture makes room again', async ({ page }) => {
  await page.goto(tryout('pictureField'))
  const tiles = page.locator('.aspect-square > uni-image')
  const add = page.getByText('添加图片')
  const file = 'backend/bucket/default_face/1.png'
  const chooser = page.waitForEvent('filechooser')
  await add.click()
  await (await chooser).setFiles([file, file, file])
  await expect(tiles).toHaveCount(7)
  await expect(add).toBeHidden()
  await page.locator('.i-ri-close-line').first().click()
  await expect(tiles).toHaveCount(6)
  await expect(add).toBeVisible()
})
