/*
 * Leaves pages while something of theirs is still under way, and checks that it doesn't reach the
 * page that shows next: a late step back, a loading notice, a title or a colour. One test stays on
 * its page instead and looks for the notice that a new background is saved.
 */
import { expect, field, fill, seen, tap, test } from '../phone'

test.use({ world: 'demo' })

test('whoever has scanned a ticket in vain and gone back writes on undisturbed', async ({ page, signIn }) => {
  await signIn('13800000003')
  await page.goto('/#/pages/journal/journalEdit')
  await fill(page, '这一刻,你想说点什么', '今天的茶会')
  await page.goto('/#/pages/activity/ticket?activityId=1001&recommendUserId=1004')
  await seen(page, '你不是管理人，无法通过扫码进入当前页面').waitFor()
  await page.goBack()
  // Gives a delayed step of the page that was left the time to happen. Checked at once, the text
  // would still be there in any case.
  await page.waitForTimeout(1500)
  await expect(field(page, '这一刻,你想说点什么')).toHaveValue('今天的茶会')
})

test('a new background is saved by the card below, which says so', async ({ page, signIn }) => {
  await signIn()
  await page.goto('/#/pages/card/cardEdit')
  await tap(page, '名片背景：')
  await page.locator('.bg-cover').filter({ visible: true }).nth(2).click()
  await tap(page, '确定')
  await expect(seen(page, '保存成功')).toBeVisible()
  await expect(page).toHaveURL(/cardEdit$/)
})

test('what a page waits for covers no other one', async ({ page, signIn }) => {
  await signIn()
  await page.goto('/#/pages/index/personal')
  await page.goto('/#/pages/journal/journalEdit')
  await fill(page, '这一刻,你想说点什么', '今天的茶会')
  await page.route('**/addJournal', () => {}) // Never answered.
  await tap(page, '发布日志')
  // The notice has to show first, or its absence further down would prove nothing.
  await seen(page, '加载中').waitFor()
  await page.goBack()
  await expect(page).toHaveURL(/index\/personal/)
  await expect(seen(page, '加载中')).toBeHidden()
})

test('a shop and an activity whose records come late neither name nor colour the page over them', async ({
  page,
  signIn,
}) => {
  await signIn()
  const openWallet = () => page.goto('/#/pages/wallet/wallet')
  const head = page.locator('.uni-page-head').filter({ visible: true })
  const look = () => head.evaluate((bar) => [document.title, bar.textContent, getComputedStyle(bar).backgroundColor])
  await openWallet()
  await seen(page, '立即提现').waitFor()
  const own = await look()
  await page.route('**/api/**', async (route) => {
    await new Promise((done) => setTimeout(done, 1500))
    await route.continue().catch(() => {})
  })
  for (const below of ['shop/otherIndex?shopId=2002', 'activity/activityDetail?activityId=1001']) {
    // So that its script is there.
    await page.goto(`/#/pages/${below}`)
    await expect.poll(look).not.toEqual(own)
    await page.goBack()
    await page.goto(`/#/pages/${below}`)
    // Each request is held for 1500 ms, so after 500 the page is left with its records still on
    // their way. The 2500 ms on the wallet then let them arrive before the comparison.
    await page.waitForTimeout(500)
    await openWallet()
    await page.waitForTimeout(2500)
    expect(await look()).toEqual(own)
  }
})
