/*
 * Uses one tryout page for three things: HTML from outside shown with its media, a region picked
 * from columns, and links that open in a frame or are turned down.
 */
import { expect, test, tryout } from '../phone'

test.beforeEach(async ({ page }) => {
  await page.goto(tryout('content'))
})

test('HTML shows with its videos, and nothing in it runs', async ({ page }) => {
  await expect(page.locator('uni-rich-text img').first()).toHaveCSS('width', /^35\d/)
  await page.locator('[src*="bofang.png"]').first().click()
  await expect(page.locator('video[src*="tea.mp4"]')).toBeVisible()
  // The title serves as a trace: it would have changed if code inside the HTML had run.
  await expect(page).not.toHaveTitle('不该发生')
})

test('a region is chosen by its names', async ({ page }) => {
  await page.getByText('浙江省-杭州市-西湖区').click()
  const districts = page.locator('uni-picker-view-column').nth(2)
  // The wheel acts where the mouse is, hence the hover. Turning it by 34 pixels moves the column
  // one district on, from 西湖区 to 滨江区.
  await districts.hover()
  await page.mouse.wheel(0, 34)
  await page.getByText('确定').click()
  await expect(page.getByText('浙江省-杭州市-滨江区')).toBeVisible()
})

test('only addresses of the web open inside the app', async ({ page }) => {
  await page.getByText('不是网页').click()
  await expect(page.getByText('无法打开这个链接')).toBeVisible()
  await expect(page.locator('iframe')).toHaveCount(0)
  await page.reload()
  // Needs the exact text, since '不是网页' contains '网页'.
  await page.getByText('网页', { exact: true }).click()
  await expect(page.locator('iframe[src*="bee.jpg"]')).toBeVisible()
})
