/*
 * Checks that the browser's history, the framework's pages and whatever covers a page stay in step
 * when someone goes back. The tests go back with covers open, while scripts are still pending,
 * after a reload, and faster than the app can follow. Where the address alone would not prove the
 * point, a tap on the page that should be there does.
 */
import { expect, seen, tap, test } from '../phone'

test.use({ world: 'demo' })

test('the back key closes what lies over a page before it leaves the page', async ({ page, signIn }) => {
  await signIn()
  await page.goto('/#/pages/activity/activityList')
  await tap(page, /^周六茶咖实验室/)

  // `open` is a function, so each cover appears only in its own turn, after the one before has
  // been closed.
  const covers = [
    // A question, a panel, and a picture.
    { open: () => tap(page, '删除'), cover: page.getByText('确定要删除该活动') },
    { open: () => tap(page, '分享'), cover: seen(page, '二维码分享') },
    { open: () => page.locator('uni-swiper img').first().click(), cover: page.locator('#u-a-p > *') },
  ]
  for (const { open, cover } of covers) {
    await open()
    await expect(cover).toBeVisible()
    await page.goBack()
    await expect(cover).toBeHidden()
    // The step back must be used up by the cover; otherwise the list would be here already.
    await expect(page).toHaveURL(/activityDetail/)
  }
  await page.goBack()
  await expect(page).toHaveURL(/activityList/)
})

test('who leaves a page before it has loaded finds the one below as it was', async ({ page, signIn }) => {
  await signIn()
  await page.goto('/#/pages/index/personal')
  await seen(page, '设置').waitFor()
  // A request without an answer stays pending instead of failing, so the page is left while it
  // still loads.
  await page.route('**/*.js', () => {}) // Never answered.
  await tap(page, '设置')
  await expect(page).toHaveURL(/personalSet/)
  await page.goBack()
  await page.unroute('**/*.js')

  await tap(page, '我的活动')
  await seen(page, /^周六茶咖实验室/).waitFor()
  // This goes back by the button in the title bar. It reaches the personal page only if the
  // abandoned one has left no entry behind.
  await page.locator('.uni-page-head-btn').filter({ visible: true }).click()
  await expect(page).toHaveURL(/index\/personal/)
})

test('back leads from a page that was opened while the app loaded anew, before its own script has come', async ({
  page,
  signIn,
}) => {
  await signIn()
  await page.goto('/#/pages/index/personal')
  await seen(page, '设置').waitFor()
  // The script is held until the address has changed, so the app starts at another page than the
  // one that was reloaded.
  await page.route('**/first*.js', async (route) => {
    await page.evaluate(() => (location.hash = '#/pages/personal/personalSet'))
    await route.fallback()
  })
  await page.route('**/personalSet.*.js', () => {}) // Never answered.
  // Waiting for the load to end could take forever, as one script never comes.
  await page.reload({ waitUntil: 'commit' })
  await page.locator('.uni-async-loading').waitFor()
  await page.goBack()
  await expect(seen(page, '设置')).toBeVisible()
})

test('what follows a question that the back key closes begins at its page', async ({ page, signIn }) => {
  await page.goto('/#/pages/association/associationInviteJoin?circleId=3001')
  await page.goto('/#/pages/livePlayer/liveOrder?id=1001&circleId=3001')
  await tap(page, '开始预约')
  await seen(page, /还没登录/).waitFor()
  await page.goBack()
  // Closing the question by the back key leads to the login, which must lie over the order page:
  // the next step back returns there.
  await expect(page).toHaveURL(/wxlogin/)
  await page.goBack()
  await expect(page).toHaveURL(/liveOrder/)

  await signIn('13800000002')
  // An address that differs only after the "#" would not load the document again; the detour
  // starts the app anew for the new user.
  await page.goto('about:blank')
  await page.goto('/#/pages/shop/otherGoodsDetail?goodsId=200101')
  await tap(page, '立即购买')
  await tap(page, '500g')
  await tap(page, '确定')
  await tap(page, '提交订单')
  await seen(page, '是否模拟支付成功？').waitFor()
  await page.goBack()
  await expect(page).toHaveURL(/orderDetail/)
  await page.reload()
  await seen(page, '订单详情').waitFor()
  // One step must lead from the order to the goods, with neither the closed question nor the
  // submitting of the order left in between.
  await page.goBack()
  await expect(page).toHaveURL(/otherGoodsDetail/)
})

test('quick presses and taps leave the page that the address names', async ({ page, signIn }) => {
  await signIn()
  await page.goto('/#/pages/index/personal')
  await tap(page, '我的活动')
  await tap(page, /^周六茶咖实验室/)
  await tap(page, '分享')
  await seen(page, '二维码分享').waitFor()
  // Both calls run in one go, before the app can react to the first. The page must survive them,
  // for its share button is tapped again next.
  await page.evaluate(() => {
    history.back()
    history.back()
  })
  await expect(seen(page, '二维码分享')).toBeHidden()
  await tap(page, '分享')
  await page.goBack()
  await expect(seen(page, '二维码分享')).toBeHidden()

  // Only one click of the two may count: the list must show, and the personal page must still be
  // one step below it.
  await page.locator('.uni-page-head-btn').filter({ visible: true }).dblclick()
  await seen(page, /^周六茶咖实验室/).waitFor()
  await page.goBack()
  await expect(page).toHaveURL(/index\/personal/)
})
