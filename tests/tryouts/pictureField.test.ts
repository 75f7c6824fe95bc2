/*
 * Reorders, adds and removes pictures in a field of tiles, by finger and by mouse. Order is judged
 * by the pictures' file names or addresses as the tiles stand on the page, and room by the number
 * of tiles.
 */
import { drag } from '../finger'
import { expect, test, tryout } from '../phone'

test('pictures are dragged into order, and a finger that scrolls the page moves none', async ({ page }) => {
  await page.goto(tryout('pictureField'))
  const tiles = page.locator('.aspect-square > uni-image')
  const names = async () =>
    (await tiles.locator('img').evaluateAll((images) => images.map((image) => (image as HTMLImageElement).src))).map(
      (src) => /(\w+)\.jpg/.exec(src)![1],
    )
  /** By its handle, or by its middle. */
  const move = async (from: number, to: number, at = 0.5) => {
    const [start, end] = await Promise.all([from, to].map(async (place) => (await tiles.nth(place).boundingBox())!))
    // `at` is the same fraction across and down: 0.5 is the middle, 0.9 a point near the lower
    // right corner, where the handle is.
    const point = ({ x, y, width, height }: typeof start) => ({ x: x + width * at, y: y + height * at })
    await drag(page, point(start), point(end))
  }
  await expect(tiles).toHaveCount(5)
  await move(0, 2)
  await expect.poll(names).toEqual(['forest', 'sunrise', 'lake', 'pier', 'maple'])
  // 'forest' goes from place 0 to 3 and the three pictures between move up by one. It is an
  // insertion, not a swap.
  await move(0, 3, 0.9)
  await expect.poll(names).toEqual(['sunrise', 'lake', 'pier', 'forest', 'maple'])
  // The same way as the last move, but from the middle: this counts as scrolling and must leave
  // the order alone.
  await move(0, 3)
  // There is no change to poll for, so a wrong one gets time to appear before the names are read
  // once.
  await page.waitForTimeout(300)
  expect(await names()).toEqual(['sunrise', 'lake', 'pier', 'forest', 'maple'])
})

test('a computer’s mouse drags a picture as a finger does', async ({ page }) => {
  await page.goto(tryout('pictureField'))
  const [first, third] = [0, 2].map((place) => page.locator('.aspect-square > uni-image').nth(place))
  const picture = await first.locator('img').getAttribute('src')
  await first.hover()
  await page.mouse.down()
  // The button is held still for a moment before the mouse moves, so that the press can count as
  // the start of a drag.
  await page.waitForTimeout(300)
  // `force` skips the check that the target receives the pointer, which the dragged picture may
  // cover.
  await third.hover({ force: true })
  await page.mouse.up()
  await expect(third.locator('img')).toHaveAttribute('src', picture!)
})

test('of too many pictures at once the first ones come, as is said; a removed one makes room again', async ({
  page,
}) => {
  await page.goto(tryout('pictureField'))
  const tiles = page.locator('.aspect-square > uni-image')
  const add = page.getByText('添加图片')
  const file = 'backend/bucket/default_face/1.png'
  const chooser = page.waitForEvent('filechooser')
  await add.click()
  // Five tiles stand there and seven is the limit, so two of these three are taken. The same file
  // thrice counts as three pictures.
  await (await chooser).setFiles([file, file, file])
  await expect(page.getByText('图片最多能选择2张')).toBeVisible()
  await expect(tiles).toHaveCount(7)
  await expect(add).toBeHidden()
  await page.locator('.i-ri-close-line').first().click()
  await expect(tiles).toHaveCount(6)
  await expect(add).toBeVisible()
})
