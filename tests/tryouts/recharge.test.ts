/*
 * Buys points on the recharge tryout and follows the payment to its end: at once, late, declined,
 * refused, never, or through the mini program in a frame. `backstage` sets how the server behaves
 * and has to be called before the purchase it is meant for. `recharge` goes as far as the confirm
 * button and leaves the question about the payment to the test.
 */
import type { Page } from '@playwright/test'
import { expect, tap, test, tryout } from '../phone'

const balance = (page: Page, points: number) =>
  expect(page.getByText(`我的积分：${points}`, { exact: true })).toBeVisible()

/**
 * Expects a signed-in user with no points yet, and chooses the package of 300.
 */
async function recharge(page: Page) {
  await page.goto(tryout('recharge'))
  await balance(page, 0)
  await tap(page, '积分充值')
  await page.getByText('300积分', { exact: true }).click()
  await page.getByText('确认支付').click()
}
/** The texts of all toasts, in their order. */
async function toasts(page: Page) {
  // An init script takes effect with the next page load, so `toasts` has to be called before
  // `recharge`, which opens the page.
  await page.addInitScript(() => {
    // `seen` and `window.toasts` are the same array, so later pushes are visible to the reader
    // returned below.
    const seen: string[] = Object.assign(window, { toasts: [] }).toasts
    new MutationObserver(() => {
      const text = document.querySelector('uni-toast .uni-simple-toast__text')?.textContent ?? ''
      // The observer fires for any change in the page, so a text is kept once as long as no
      // different one follows. Empty text, when no toast stands, is passed over.
      if (text && text !== seen.at(-1)) seen.push(text)
    }).observe(document, { childList: true, subtree: true, characterData: true })
  })
  return () => page.evaluate(() => (window as unknown as { toasts: string[] }).toasts)
}

test.beforeEach(({ signIn }) => signIn())

for (const arrives of ['now', 'late']) {
  test(`a simulated payment that arrives ${arrives} adds the package once`, async ({ page, backstage }) => {
    await backstage('payments', { online: '0', arrives })
    const shown = await toasts(page)
    await recharge(page)
    await expect(page.getByText('是否模拟支付成功？')).toBeVisible()
    await page.getByText('确定', { exact: true }).click()
    await expect(page.getByText('支付中')).toBeVisible()
    await balance(page, 300)
    // Time for a second credit or a further toast to turn up; were the package added twice, the
    // balance would read 600.
    await page.waitForTimeout(2500)
    expect(await shown()).toEqual(['支付成功'])
    await balance(page, 300)
  })
}

test('a declined simulation buys nothing, and the next attempt has a fresh token', async ({ page }) => {
  await recharge(page)
  await page.getByText('取消', { exact: true }).click()
  // The pop-up, which closes just now, has this title, too.
  await page.getByRole('button', { name: '积分充值' }).click()
  await page.getByText('确认支付').click()
  await page.getByText('确定', { exact: true }).click()
  // No package is tapped after reopening, so what is bought is the one selected then, 100 points,
  // and not the 300 of the declined attempt.
  await balance(page, 100)
})

test('a refused token says why and releases the button', async ({ page, backstage }) => {
  await backstage('next', { url: 'order-service/order/getOrderToken', code: '1', message: '暂停充值' })
  await recharge(page)
  await expect(page.getByText('暂停充值')).toBeVisible()
  // The second tap gets as far as the payment question, which shows that the button works again
  // and that one token request was refused, not all.
  await page.getByText('确认支付').click()
  await expect(page.getByText('是否模拟支付成功？')).toBeVisible()
})

test('money that never comes ends the wait after twenty questions', async ({ page, backstage }) => {
  // The wait for the timeout message alone may take 25 seconds, which leaves too little of
  // Playwright's usual 30 for the rest.
  test.setTimeout(60_000)
  await backstage('payments', { online: '0', arrives: 'never' })
  await recharge(page)
  await page.getByText('确定', { exact: true }).click()
  await expect(page.getByText('支付中')).toBeVisible()
  await expect(page.getByText('支付超时')).toBeVisible({ timeout: 25_000 })
  await balance(page, 0)
})

test('who has too few buys a package that is large enough, and what they have begun goes on by itself', async ({
  page,
  backstage,
}) => {
  // With '1' the payment runs through the mini program in a frame; with '0', as above, a dialog
  // asks whether to simulate it.
  await backstage('payments', { online: '1' })
  await page.goto(tryout('recharge'))
  await page.getByText('用200积分兑换').click()
  await page.getByText('立即购买').click()
  // 100 points do not cover the 200 needed, so this tap must not decide what is bought. From a
  // balance of 0, buying 100 could not end at 300.
  await page.getByText('100积分', { exact: true }).click()
  await page.getByText('确认支付').click()
  const miniProgram = page.frameLocator('iframe')
  await miniProgram.locator('dialog').getByText('付款').click()
  await miniProgram.getByText('确定', { exact: true }).click()
  const [launch] = await page.evaluate(() => window.virtualPhone.deeds)
  expect(launch).toMatchObject({
    details: { path: expect.stringMatching(/^pages\/wallet\/appPay\?message=online&orderNum=\d+&appPay=appPay$/) },
  })
  await balance(page, 300)
  // Nobody tapped the exchange again: it went on once the points had arrived.
  await expect(page.getByText('已兑换', { exact: true })).toBeVisible()
})
