import type { Page } from '@playwright/test'
import { expect, test } from '../phone'

test.use({ world: 'shop' })

const seen = (page: Page, text: string) => page.getByText(text, { exact: true }).filter({ visible: true })
const percents = (page: Page) => page.locator('.w-12 input').filter({ visible: true })

test('a keeper opens a group buy on own goods, changes its cashback, and finds the way home', async ({
  page,
  signIn,
}) => {
  await signIn()
  await page.goto('/#/pages/assemble/openAssemble')
  await seen(page, '我要开团').click()
  await expect(page.getByText('请选择开团商品')).toBeVisible()
  await page.locator('.i-ri-add-line').first().click()
  await page.locator('.line-clamp-2').filter({ visible: true }).first().click()
  await expect(seen(page, '规格')).toBeVisible()
  for (const [place, percent] of ['21', '20', '10'].entries()) await percents(page).nth(place).fill(percent)
  await seen(page, '我要开团').click()
  await expect(page.getByText('请填写返现比例，且不超过20%')).toBeVisible()
  await percents(page).first().fill('8')
  await seen(page, '我要开团').click()
  await expect(page).toHaveURL(/groupPurchasing/)
  await page.locator('.line-clamp-2').filter({ visible: true }).first().click()
  await seen(page, '编辑商品').click()
  await expect(percents(page).first()).toHaveValue('8')
  await percents(page).first().fill('10')
  await seen(page, '确认编辑').click()
  await expect(page).toHaveURL(/groupPurchasing/)
  await expect(page.getByText(/^购买省/)).toContainText('购买省10元')
  await seen(page, '返回首页').click()
  await expect(page).toHaveURL(/index\/index/)
})
