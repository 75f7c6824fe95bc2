/*
 * Tests paying for points in a mini program that the app shows in an iframe. Each test starts
 * signed in with payments online, opens the payment dialog and cancels it. Then either the money
 * arrives through the backstage or the login inside the frame expires, and the balance on the
 * app's own page is checked at the end.
 */
import type { Page } from '@playwright/test'
import { expect, stored, tap, test, tryout } from '../phone'

const points = (page: Page, balance: number) => expect(page.getByText(`我的积分：${balance}`)).toBeVisible()

/** Points are bought, and the mini program asks for the money. */
async function openMiniProgram(page: Page) {
  await page.goto(tryout('recharge'))
  await points(page, 0)
  await tap(page, '积分充值')
  await page.getByText('确认支付').click()
  const miniProgram = page.frameLocator('iframe')
  await expect(miniProgram.locator('dialog')).toContainText('微信支付')
  return miniProgram
}

test.beforeEach(async ({ signIn, backstage }) => {
  await signIn()
  await backstage('payments', { online: '1' })
})

test('money that came meanwhile is not asked for again, and a double tap leaves the mini program alone', async ({
  page,
  backstage,
}) => {
  const miniProgram = await openMiniProgram(page)
  await miniProgram.locator('dialog').getByText('取消').click()
  // Dropping all but the digits leaves the bare order number, by which the backstage marks this
  // order as paid.
  const orderNum = (await miniProgram.getByText('订单编号：').innerText()).replace(/\D/g, '')
  await backstage('paid', { orderNum })
  await miniProgram.getByText('继续支付').click()
  await expect(miniProgram.getByText('支付成功').first()).toBeVisible()
  // The second click mustn't lead the app beyond the tryout page, which the URL check would show.
  await miniProgram.getByText('确定', { exact: true }).dblclick()
  await points(page, 100)
  await expect(page).toHaveURL(/tryouts/)
})

test('a login that has ended there goes on in the app, to which the back key leads', async ({ page }) => {
  const miniProgram = await openMiniProgram(page)
  await miniProgram.locator('dialog').getByText('取消').click()
  const token = await stored(page, 'token')
  const frame = page.frame('mini program')!
  // Only the frame's token is spoilt; the app's, read before, must come out unchanged.
  await frame.evaluate(() => localStorage.setItem('token', 'expired'))
  await miniProgram.getByText('继续支付').click()
  await expect(miniProgram.getByText('该微信未注册，请先注册')).toBeVisible()
  await expect(miniProgram.getByText('继续支付')).toBeVisible()
  expect(await stored(page, 'token')).toBe(token)

  await page.goBack()
  await expect(page.locator('iframe')).toHaveCount(0)
  await expect(page).toHaveURL(/tryouts/)
  await points(page, 0)
})
