import { expect, seen, tap, test } from '../phone'

test.use({ world: 'orders' })

test('a gift from the membership centre is ordered and paid', async ({ page, signIn }) => {
  await signIn('13800000002')
  await page.goto('/#/pages/member/index')
  await tap(page, '高山百花蜜')
  await tap(page, '购买任意商品赠送会员')
  await tap(page, '确定')
  await seen(page, '周明远').waitFor()
  await tap(page, '提交订单')
  await tap(page, '确定')
  await expect(seen(page, '查看我的会员')).toBeVisible()
})

test('a gift brings its own membership, whatever its link says', async ({ page, signIn }) => {
  await signIn('13800000002')
  await page.goto('/#/pages/member/goodsDetail?goodsId=200102&tabindex=2')
  await expect(seen(page, '购买该商品，立即送一年黄金会员')).toBeVisible()
  await tap(page, '立即购买')
  await tap(page, '确定')
  const banner = (place: number) => page.locator(`[style*="image/song${place}.png"]`)
  await expect(banner(1)).toBeVisible()
  const params = JSON.parse(decodeURIComponent(page.url().split('params=')[1]))
  await page.goto('about:blank')
  await page.goto(
    `/#/pages/member/orderComfirm?params=${encodeURIComponent(JSON.stringify({ ...params, tabindex: 2 }))}`,
  )
  await expect(banner(1)).toBeVisible()
  await expect(banner(3)).toHaveCount(0)
})
