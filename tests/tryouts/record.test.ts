/*
 * Lets a record fail, load and fail again: the first failure takes the record's place with a retry
 * button, the later one is a toast over the record that stays.
 */
import { expect, test, tryout } from '../phone'

test('a record that does not load says why, and what is there outlives a failed reload', async ({ page }) => {
  await page.goto(tryout('record'))
  await expect(page.getByText('系统维护中')).toBeVisible()
  await page.getByText('重新加载').click()
  await expect(page.getByText('春日茶会，2 次浏览')).toBeVisible()
  await expect(page.getByText('重新加载')).toHaveCount(0)
  await page.getByText('看看有没有变化').click()
  await expect(page.locator('uni-toast').getByText('系统维护中')).toBeVisible()
  await expect(page.getByText('春日茶会，2 次浏览')).toBeVisible()
})
