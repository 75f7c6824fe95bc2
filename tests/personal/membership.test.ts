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
