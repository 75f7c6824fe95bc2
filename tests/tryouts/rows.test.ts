/*
 * Checks rows and cards on one tryout page: communities for members and outsiders, activities with
 * their countdown, the membership prompt and the service number. Most tests compare texts, while
 * the last reads from `window.virtualPhone.deeds` what the phone was asked to do.
 */
import type { Page } from '@playwright/test'
import { expect, test, tryout } from '../phone'

const open = (page: Page) => page.goto(tryout('rows'))

test('a community tells its last line by kind, and outsiders what joining costs', async ({ page }) => {
  await open(page)
  const rows = page.locator('.as-member > uni-view')
  const results = page.locator('.as-outsider > uni-view')
  for (const [index, text] of [
    '周明远:周六的茶会还有两个位置',
    '顾南:[图片]',
    '没有署名的一条消息，说了很多很多话，一行里怎么也放不下',
  ].entries()) {
    await expect(rows.nth(index).getByText(text, { exact: true })).toBeVisible()
  }
  // Compares the row's entire text, so a closed chat shows neither a last line nor a time.
  await expect(rows.nth(3)).toHaveText('关闭了聊天的社群1')
  await expect(rows.nth(4)).toHaveText('没有头像的社群0昨天 18:20')
  await expect(results.nth(0)).toContainText('免费')
  await expect(results.nth(1)).toContainText('¥99')
})

test('an activity counts down to the end of enrollment, and opens for whoever is signed in', async ({
  page,
  signIn,
}) => {
  await open(page)
  const [upcoming, running, undated, ended] = [0, 1, 2, 3].map((place) =>
    page.locator('.card', { hasText: '活动时间' }).nth(place),
  )
  // Accepts 4 down to 0 seconds, which leaves the page about five seconds to load and be read.
  await expect(upcoming).toContainText(/报名截止:1天2时3分[0-4]秒/)
  await expect(upcoming).toContainText('2026.06.12—2026.06.13')
  await expect(running).toContainText('0天0时0分0秒')
  // Without a date the zeros are doubled, unlike the countdown that has run out above.
  await expect(undated).toContainText('00天00时00分00秒')
  await expect(ended).toContainText('本活动已截止报名')
  await upcoming.click()
  await expect(page).toHaveURL(/try=rows/)
  await signIn()
  // The page was opened signed out, so it loads again to take up the session; the same tap then
  // leads to the activity.
  await page.reload()
  await upcoming.click()
  await expect(page).toHaveURL(/activityDetail\?activityId=1&showNav=true$/)
})

test('the membership prompt closes beside its card and on both buttons, not on the card', async ({ page }) => {
  await open(page)
  const prompt = page.getByText('开通会员即可创建收费社群')
  const button = page.locator('.sar-button').last()
  await page.getByText('开通会员', { exact: true }).click()
  await prompt.click()
  await expect(prompt).toBeVisible()
  // A point near the left edge of the window, beside the card.
  await page.mouse.click(5, 300)
  await expect(prompt).toBeHidden()
  await button.click()
  // Exact, because '开通会员' begins with the same word.
  await page.getByText('开通', { exact: true }).click()
  await expect(page).toHaveURL(/becomeMember/)
})

test('the number of customer service is dialled', async ({ page }) => {
  await open(page)
  await page.getByText('（点击拨号）').click()
  // Compares the whole list, so there must be one call and no other deed.
  expect(await page.evaluate(() => window.virtualPhone.deeds)).toEqual([
    { what: 'phone call', details: '400-555-0100' },
  ])
})
