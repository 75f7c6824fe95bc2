import type { Page } from '@playwright/test'
import { expect, stored, test } from '../phone'

const userSetUp = 'user-service/user/userSetUp'
const row = (page: Page, title: string) => page.locator('.sar-list-item', { hasText: title })
const isOn = (page: Page, title: string) => expect(row(page, title).locator('.sar-switch_checked')).toBeVisible()
const isOff = (page: Page, title: string) =>
  expect(row(page, title).locator('.sar-switch:not(.sar-switch_checked)')).toBeVisible()

async function openSettings(page: Page) {
  await page.goto('/#/pages/index/personal')
  await page.getByText('我的订单').first().waitFor()
  await page.goto('/#/pages/personal/personalSet')
  await expect(row(page, '手机号码').last()).toContainText('13800000001')
}

test.beforeEach(({ signIn }) => signIn())

test('the home tab opens on one thing at most, and keeps it', async ({ page }) => {
  await openSettings(page)
  await row(page, '首页默认展示日志').click()
  await isOn(page, '首页默认展示日志')
  await row(page, '首页默认展示相册').click()
  await isOff(page, '首页默认展示日志')
  await page.reload()
  await isOn(page, '首页默认展示相册')
  await isOff(page, '首页默认展示日志')
})

test('a switch goes back when the backend refuses or is out of reach', async ({ page, backstage }) => {
  await openSettings(page)
  const stranger = '不让陌生人看到我的名片'
  await backstage('next', { url: userSetUp, code: 1, delay: 300 })
  await row(page, stranger).click()
  await isOn(page, stranger)
  await isOff(page, stranger)

  await page.route(`**/${userSetUp}`, (route) => route.abort())
  await row(page, stranger).click()
  await expect(page.getByText('网络超时')).toBeVisible()
  await isOff(page, stranger)
})

test('the range of the journal is chosen from four, and stays when it is refused', async ({ page, backstage }) => {
  const title = '允许朋友查看日志的范围'
  await openSettings(page)
  await row(page, title).click()
  await page.getByText('半年内可见').click()
  await expect(row(page, title)).toContainText('半年内可见')
  await backstage('next', { url: userSetUp, code: 1, message: '稍后再试' })
  await page.getByText('3天可见').click()
  await expect(page.getByText('稍后再试')).toBeVisible()
  await page.getByText('取消').click()
  await expect(row(page, title)).toContainText('半年内可见')
})

test('notifications are switched in the system, and shown as they stand there', async ({ page }) => {
  await openSettings(page)
  await isOn(page, '关闭定向推送')
  await row(page, '关闭定向推送').click()
  await page.locator('dialog').getByText('关闭', { exact: true }).click()
  await isOff(page, '关闭定向推送')
})

test('the browser’s back key says no to a question, and the page stays', async ({ page }) => {
  await openSettings(page)
  await page.getByText('退出', { exact: true }).click()
  const question = page.getByText('是否退出登录')
  await question.waitFor()
  await page.goBack()
  await expect(question).toBeHidden()
  await expect(page).toHaveURL(/personalSet$/)
})

test('a logout empties the phone, ends the login and closes every page', async ({ page, request }) => {
  await openSettings(page)
  const asked = page.waitForRequest('**/signOutLogin')
  await page.getByText('退出', { exact: true }).click()
  await page.getByText('确定').click()
  await expect(page).toHaveURL(/login\/login$/)
  expect(await page.evaluate(() => Object.keys(localStorage))).toEqual(['launchFlag'])

  await page.evaluate(() => history.back())
  await page.waitForTimeout(500)
  // "Back" leads nowhere, or out of the app.
  await expect(page).toHaveURL(/login\/login$|^about:blank$/)

  const last = await asked
  const again = await request.post(last.url(), { data: last.postDataJSON() })
  expect(await again.json()).toMatchObject({ code: 1005 })
})

test('the wish to cancel the account ends the login, unless it is refused', async ({ page, backstage }) => {
  await openSettings(page)
  const ask = async () => {
    await page.getByText('注销账号').click()
    await page.getByText('确定').click()
  }
  await backstage('next', { url: 'user-service/user/cancellationUser', code: 1, message: '您还有未完成的订单' })
  await ask()
  await expect(page.getByText('您还有未完成的订单')).toBeVisible()
  expect(await stored(page, 'token')).toBeTruthy()

  await ask()
  await expect(page.getByText('你注销帐户已经提交，请等待审核')).toBeVisible()
  await page.getByText('确定').click()
  await expect(page).toHaveURL(/login\/login$/)
  expect(await stored(page, 'token')).toBeNull()
})

test('the agreement and the hosted privacy policy can be read', async ({ page }) => {
  await openSettings(page)
  await page.getByText('隐私政策').click()
  await expect(page.frameLocator('iframe').getByText('Orlimo隐私政策')).toBeVisible()
  await page.goBack()
  await page.getByText('服务协议').click()
  await expect(page.getByText('Orlimo服务协议')).toBeVisible()
})
