import type { Route } from '@playwright/test'
import { expect, fill, seen, tap, test } from '../phone'

test.use({ world: 'parcel' })

const loseAnswer = async (route: Route) => (await route.fetch(), route.abort())

test('buyer and shop act on one order at once, or hear no answer, and both see where it stands', async ({
  page: buyer,
  browser,
  baseURL,
  signIn,
  backstage,
}) => {
  const phone = await browser.newContext({ baseURL, viewport: { width: 390, height: 844 }, hasTouch: true })
  await signIn('13800000001', phone)
  const keeper = await phone.newPage()
  await keeper.goto('/#/pages/order/sellOrderDetail?orderId=1001')
  await tap(keeper, '修改物流')
  await fill(keeper, '请填写物流单号', 'SF2')

  await signIn('13800000002')
  await buyer.goto('/#/pages/order/orderDetail?orderId=1001')
  await buyer.route('**/confirmReceivingGoods', loseAnswer, { times: 1 })
  await tap(buyer, '确认收货')
  await tap(buyer, '确定')
  await tap(keeper, '确定')
  await seen(keeper, '订单状态已变化，请刷新后再试').waitFor()
  await expect(seen(keeper, '修改物流')).toHaveCount(0)

  await tap(buyer, '退款退货')
  await tap(buyer, '请选择原因')
  await tap(buyer, '质量问题')
  await tap(buyer, '确定')
  await fill(buyer, '为尽快处理你的售后，请填写详细的描述（10~300字）', '茶叶受潮了，有一股霉味')
  const chooser = buyer.waitForEvent('filechooser')
  await tap(buyer, '添加图片')
  await (await chooser).setFiles('backend/bucket/demo/people/2.png')
  await buyer.locator('.i-ri-close-line').filter({ visible: true }).waitFor()
  await buyer.route('**/applyGoodsRefund', loseAnswer, { times: 1 })
  await tap(buyer, '提交')
  await seen(buyer, '网络超时').waitFor()
  await tap(buyer, '提交')
  await buyer.waitForURL(/refundDetails/)

  await keeper.goto('/#/pages/order/sellRefundDetails?goodsOrderRefundId=1001')
  await keeper.route('**/agreeGoodsOrderRefund', loseAnswer, { times: 1 })
  await tap(keeper, '同意买家申请')
  await tap(keeper, '确定')
  await keeper.getByText('等待买家寄出商品').waitFor()
  await buyer.reload()
  await tap(buyer, '填写物流单号')
  await tap(buyer, '请选择物流公司')
  await tap(buyer, '顺丰速运')
  await tap(buyer, '确定')
  await fill(buyer, '请填写物流单号', 'SF3')
  await backstage('clock', { time: '2026-06-08 12:00' })
  await tap(buyer, '确定')
  await seen(buyer, '售后状态已变化，请刷新后再试').waitFor()
  await expect(seen(buyer, '填写物流单号')).toHaveCount(0)
})
