/*
 * Tests the timing of questions on the order list: one that replaces another, one that a login
 * interrupts, and one that returns while it is still fading out. The moments are forced by a held
 * answer and by clicks inside the page.
 */
import type { Page } from '@playwright/test'
import { expect, seen, tap, test } from '../phone'

test.use({ world: 'demo' })

const question = (page: Page) => seen(page, '是否取消订单？')
const cancel = (page: Page) => seen(page, '取消').first()

test('whoever is asked something else meanwhile can be asked again; a login covers no question', async ({
  page,
  signIn,
}) => {
  await signIn()
  let expire = () => {}
  // Takes the resolver out of the promise, so that the test decides when the held request is
  // answered.
  const expired = new Promise<void>((done) => (expire = done))
  await page.route(
    '**/getUserOrderList',
    async (route) => {
      await expired
      await route.fulfill({ json: { code: 1005, message: '登录已过期' } })
    },
    { times: 1 },
  )
  await page.goto('/#/pages/order/order')
  await tap(page, '待付款')
  await cancel(page).click()
  await question(page).waitFor()
  // The open question covers this button, so an ordinary click would wait in vain; a dispatched
  // event reaches it all the same.
  await seen(page, '去付款').first().dispatchEvent('click')
  await seen(page, '是否模拟支付成功？').waitFor()
  await tap(page, '取消')
  await cancel(page).click()
  await question(page).waitFor()
  expire()
  await expect(page).toHaveURL(/login/)
  await expect(question(page)).toBeHidden()
})

test('what comes again while it fades can be closed', async ({ page, signIn }) => {
  await signIn()
  await page.goto('/#/pages/order/order')
  await tap(page, '待付款')
  await cancel(page).click()
  await question(page).waitFor()
  // Runs inside the page, since calls from the test would blur the short pauses. The question is
  // closed, asked again 200 ms later and closed at once; then a loop blocks the page for 300 ms,
  // so that timers come late.
  await cancel(page).evaluate(async (button: HTMLElement) => {
    const wait = (time: number) => new Promise((done) => setTimeout(done, time))
    const no = document.querySelector<HTMLElement>('.uni-modal__btn_default')!
    await wait(300)
    no.click()
    await wait(200)
    button.click()
    await wait(0)
    no.click()
    // A busy phone.
    for (const start = Date.now(); Date.now() < start + 300;);
  })
  await expect(question(page)).toBeHidden()
})
