/*
 * Follows a seller who ships a parcel: the first attempt stops at the shop's missing details, and
 * once these are saved the order can be confirmed. The wallet then shows the money as pending and
 * unsettled.
 */
import { expect, fill, tap, test } from '../phone'

test.use({ world: 'sale' })

test('a parcel waits until the shop says where returns go, and its money until the order is completed', async ({
  page,
  signIn,
}) => {
  await signIn('13800000002')
  await page.goto('/#/pages/order/sellOrder')
  await page.getByText('待发货').first().click()
  await tap(page, '禾木马克杯')
  await tap(page, '发货')
  await tap(page, '请选择物流公司')
  await tap(page, '顺丰速运')
  await tap(page, '确定')
  await fill(page, '请填写物流单号', 'SF1390275588642')
  await tap(page, '确定')
  await expect(page.getByText('尚未完善店铺信息')).toBeVisible()
  await tap(page, '确定')

  await fill(page, '请输入收货人名字', '周明远')
  await fill(page, '请输入联系电话', '13800000002')
  await fill(page, '请输入退货地址', '杭州市龙井路 1 号')
  await tap(page, '保存')
  // Saving leads back to the order, where confirming again is enough: carrier and parcel number
  // aren't entered twice.
  await expect(page).toHaveURL(/sellOrderDetail/)
  await tap(page, '确定')
  await expect(page.getByText('发货成功')).toBeVisible()

  await page.goto('/#/pages/wallet/wallet')
  await tap(page, '待收益')
  await expect(page.getByText('¥89.00')).toHaveCount(2)
  await expect(page.getByText('未结算余额').locator('..')).toContainText('89')
})
