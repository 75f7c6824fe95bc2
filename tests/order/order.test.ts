import type { Page, Route } from '@playwright/test'
import { logIn } from '../login/forms'
import { expect, fill, seen, tap, test } from '../phone'

test.use({ world: 'orders' })

async function toCheckout(page: Page) {
  await page.goto('/#/pages/shop/otherGoodsDetail?goodsId=200101')
  await tap(page, '立即购买')
  await tap(page, '确定')
  await seen(page, '周明远').waitFor()
}

test('goods are ordered once though an answer is lost, then paid, shipped and received', async ({
  page: buyer,
  browser,
  baseURL,
  signIn,
}) => {
  await signIn('13800000002')
  await toCheckout(buyer)
  await buyer.route('**/saveGoodsOrder', async (route) => void (await route.fetch(), await route.abort()), { times: 1 })
  await tap(buyer, '提交订单')
  await seen(buyer, '网络超时').waitFor()
  await buyer.reload()
  await seen(buyer, '周明远').waitFor()
  await tap(buyer, '提交订单')
  await tap(buyer, '确定')
  await tap(buyer, '查看我的订单')
  await expect(seen(buyer, '待发货')).toHaveCount(2)
  await expect(seen(buyer, '待付款')).toHaveCount(1)

  const phone = await browser.newContext({ baseURL, viewport: { width: 390, height: 844 }, hasTouch: true })
  await signIn('13800000001', phone)
  const keeper = await phone.newPage()
  await keeper.goto('/#/pages/order/sellOrder')
  await keeper.getByText('待发货').click()
  await tap(keeper, '明前龙井')
  await tap(keeper, '发货')
  await tap(keeper, '请选择物流公司')
  await keeper.reload()
  await fill(keeper, '请输入物流公司名称', '圆通')
  await tap(keeper, '圆通速递')
  await tap(keeper, '确定')
  await tap(keeper, '发货')
  await fill(keeper, '请填写物流单号', 'YT1')
  await tap(keeper, '确定')
  await seen(keeper, '还没有订单').waitFor()

  await buyer.reload()
  await tap(buyer, '待评价')
  await seen(buyer, '还没有订单').waitFor()
  await tap(buyer, '待收货')
  await buyer.route('**/getOrderLogistics', (route) => route.abort(), { times: 1 })
  await tap(buyer, '查看物流')
  await tap(buyer, '重新加载')
  await buyer.getByText('物流公司：圆通速递').waitFor()
  await buyer.goBack()
  await tap(buyer, '确认收货')
  await tap(buyer, '确定')
  await expect(buyer).toHaveURL(/order\/appraise/)
  await buyer.goBack()
  await tap(buyer, '待评价')
  await expect(seen(buyer, '评价')).toHaveCount(1)
})

for (const [when, address] of [
  ['at once', /shop\/orderComfirm/],
  ['from the list', /order\/order\?/],
] as const)
  test(`whoever has ordered on delivery finds the order again, also where a phone loads it anew ${when}`, async ({
    page,
    signIn,
  }) => {
    await signIn('13800000002')
    await toCheckout(page)
    await tap(page, '货到付款')
    await tap(page, '提交订单')
    await tap(page, '确定')
    await seen(page, '下单成功').waitFor()
    await expect(page).toHaveURL(address)
    await page.reload()
    await seen(page, '明前龙井').waitFor()
    if (when === 'from the list') await page.goBack()
    await expect(page).toHaveURL(/order\/orderDetail/)
  })

test('whoever looks at the order before they pay in WeChat reads that it is paid', async ({
  page,
  signIn,
  backstage,
}) => {
  await signIn('13800000002')
  await backstage('payments', { online: '1' })
  await toCheckout(page)
  await tap(page, '提交订单')
  await tap(page, '关闭')
  const [orderNum] = /\d{10,}/.exec(await page.getByText('订单编号').filter({ visible: true }).innerText())!
  await page.evaluate(() => window.virtualPhone.cover(true))
  await backstage('paid', { orderNum })
  await page.evaluate(() => window.virtualPhone.cover(false))
  await seen(page, '支付成功').waitFor()
})

test('a guest who looks for the address at the checkout comes back to it from the login', async ({ page }) => {
  await page.addInitScript(() => localStorage.setItem('launchFlag', JSON.stringify({ type: 'boolean', data: true })))
  await page.goto('/#/pages/shop/otherGoodsDetail?goodsId=200101')
  await tap(page, '立即购买')
  await tap(page, '确定')
  await tap(page, '添加收货地址')
  await logIn(page, '13800000002')
  await seen(page, '周明远').waitFor()
  await expect(page).toHaveURL(/orderComfirm/)
  // The login has closed all other pages: the arrow leads home.
  await page.locator('.uni-page-head-btn').click()
  await page.waitForURL(/pages\/index|#\/$/)
})

test('the checkout shows the address and the stock as they are by now', async ({ page, signIn }) => {
  await signIn('13800000002')
  await toCheckout(page)
  await page.goto(page.url().replace(/(stock%22:)\d+/, '$1999'))
  await tap(page, '周明远')
  await tap(page, '编辑')
  await fill(page, '请输入街道门牌，楼层，房间信息等', '长乐路 1 号')
  await tap(page, '保存')
  await seen(page, '新增收货地址').waitFor()
  await page.goBack()
  await seen(page, '上海市上海市徐汇区长乐路 1 号').waitFor()

  const pieces = page.getByLabel('数量').locator('input')
  await pieces.fill('999')
  await tap(page, '提交订单')
  await seen(page, '订单内容已变化，请确认后再提交').waitFor()
  await expect(pieces).not.toHaveValue('999')
  await pieces.fill('')
  await pieces.blur()
  await expect(pieces).toHaveValue('1')
})

test('whoever submits before their address has come sees it first', async ({ page, signIn }) => {
  await signIn('13800000002')
  await page.route('**/getShippingAddressList', (route) => route.abort(), { times: 1 })
  await page.goto('/#/pages/shop/otherGoodsDetail?goodsId=200101')
  await tap(page, '立即购买')
  await tap(page, '确定')
  await tap(page, '提交订单')
  await seen(page, '订单内容已变化，请确认后再提交').waitFor()
  await expect(seen(page, '周明远')).toBeVisible()
})

test('nobody orders at a price that they have not seen', async ({ page, signIn }) => {
  await signIn('13800000002')
  await toCheckout(page)
  await page.goto(page.url().replace(/(skuPreferentialPrice%22:)\d+/, '$11'))
  await seen(page, '¥9.00').waitFor()
  await tap(page, '提交订单')
  const notice = seen(page, '订单内容已变化，请确认后再提交')
  await notice.waitFor()
  await expect(seen(page, '¥108.00')).toBeVisible()
  await notice.waitFor({ state: 'hidden' })
  await tap(page, '提交订单')
  await seen(page, '是否模拟支付成功？').waitFor()
})

test('a page whose address doesn’t say what it is about leads back', async ({ page, signIn }) => {
  await signIn('13800000002')
  for (const path of ['order/refundDetails', 'shop/orderComfirm']) {
    await page.goto(`/#/pages/${path}`)
    await tap(page, '返回')
    await page.waitForURL(/pages\/index|#\/$/)
  }
})

test.describe('somebody with two addresses', () => {
  test.use({ world: 'demo' })

  test('orders to the one they have chosen, also after a reload', async ({ page, signIn }) => {
    await signIn()
    await page.goto('/#/pages/shop/otherGoodsDetail?goodsId=200201')
    await tap(page, '立即购买')
    await tap(page, '确定')
    await tap(page, '林晓岚')
    await tap(page, '林妈妈')
    await expect(page).toHaveURL(/orderComfirm/)
    await expect(seen(page, '林妈妈')).toBeVisible()
    await page.reload()
    await expect(seen(page, '林妈妈')).toBeVisible()
  })
  test('finds no way to pay an order that has ended meanwhile, neither on its page nor back in the list', async ({
    page,
    signIn,
    backstage,
  }) => {
    await signIn()
    await page.goto('/#/pages/order/order?orderStatus=1')
    await seen(page, '去付款').first().waitFor()
    await backstage('clock', { time: '2026-06-01 11:00' })
    await tap(page, '待付款')
    await seen(page, '已取消').waitFor()
    await page.goBack()
    await seen(page, '还没有订单').waitFor()
  })

  test('sees an unpaid order end while its page is open', async ({ page, signIn, backstage }) => {
    await signIn()
    await page.goto('/#/pages/order/order?orderStatus=1')
    const soon = async (route: Route) => {
      const answer = await (await route.fetch()).json()
      answer.data.countDownTime = '00:00:03'
      await route.fulfill({ json: answer })
    }
    await page.route('**/getOrderInfo', soon, { times: 1 })
    await seen(page, '去付款').first().waitFor()
    await tap(page, '待付款')
    await seen(page, '待支付').waitFor()
    await backstage('clock', { time: '2026-06-01 11:00' })
    await seen(page, '已取消').waitFor()
    await page.goBack()
    await seen(page, '还没有订单').waitFor()
  })
})
