import { expect, seen, tap, test } from '../phone'

test.use({ world: 'demo' })

test('the back key closes what lies over a page before it leaves the page', async ({ page, signIn }) => {
  await signIn()
  await page.goto('/#/pages/activity/activityList')
  await tap(page, /^周六茶咖实验室/)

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
    await expect(page).toHaveURL(/activityDetail/)
  }
  await page.goBack()
  await expect(page).toHaveURL(/activityList/)
})

test('who leaves a page before it has loaded finds the one below as it was', async ({ page, signIn }) => {
  await signIn()
  await page.goto('/#/pages/index/personal')
  await seen(page, '设置').waitFor()
  await page.route('**/*.js', () => {}) // Never answered.
  await tap(page, '设置')
  await expect(page).toHaveURL(/personalSet/)
  await page.goBack()
  await page.unroute('**/*.js')

  await tap(page, '我的活动')
  await seen(page, /^周六茶咖实验室/).waitFor()
  await page.locator('.uni-page-head-btn').filter({ visible: true }).click()
  await expect(page).toHaveURL(/index\/personal/)
})
