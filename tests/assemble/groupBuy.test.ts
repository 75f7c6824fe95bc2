/*
 * Follows group buys from both sides: a keeper who opens one and changes its cashback, and buyers
 * who order from it. The keeper's limits are tried first with a value that is too high. For
 * buyers, the terms in the order page's address or the backend's answers are altered between
 * steps, to see that the order page notices and doesn't offer an order twice.
 */
import type { Page } from '@playwright/test'
import { expect, seen, tap, test } from '../phone'

test.use({ world: 'orders' })

const percents = (page: Page) => page.locator('.w-12 input').filter({ visible: true })

/**
 * Adds the goods and fills the percentages in order; fields beyond the given terms keep what they
 * have.
 */
async function fillIn(page: Page, ...terms: string[]) {
  await page.locator('.i-ri-add-line').first().click()
  await seen(page, '明前龙井').click()
  await expect(seen(page, '规格')).toBeVisible()
  for (const [place, percent] of terms.entries()) await percents(page).nth(place).fill(percent)
}

test('a keeper opens a group buy on own goods, changes its cashback, and finds the way home', async ({
  page,
  signIn,
}) => {
  await signIn()
  await page.goto('/#/pages/assemble/openAssemble')
  await seen(page, '我要开团').click()
  await expect(page.getByText('请选择开团商品')).toBeVisible()
  // 21 is just above the limit of 20, so opening is refused. Correcting that one field to 8 is
  // then enough.
  await fillIn(page, '21', '20', '10')
  await seen(page, '我要开团').click()
  await expect(page.getByText('请填写返现比例，且不超过20%')).toBeVisible()
  await percents(page).first().fill('8')
  await seen(page, '我要开团').click()
  await expect(page).toHaveURL(/groupPurchasing/)
  await page.locator('.line-clamp-2').filter({ visible: true }).first().click()
  await seen(page, '编辑商品').click()
  await expect(percents(page).first()).toHaveValue('8')
  await percents(page).first().fill('10')
  await seen(page, '确认编辑').click()
  await expect(page).toHaveURL(/groupPurchasing/)
  // The goods cost 100 yuan, so a cashback of 10 percent saves 10 yuan.
  await expect(page.getByText(/^购买省/)).toContainText('购买省10元')
  await page.locator('.uni-page-head-btn').filter({ visible: true }).click()
  await expect(page).toHaveURL(/index\/index/)
})

test('nobody orders a group buy on terms that they have not seen', async ({ browser, baseURL, page, signIn }) => {
  await signIn()
  await page.goto('/#/pages/assemble/openAssemble')
  await fillIn(page, '10', '8', '5')
  await seen(page, '我要开团').click()
  await expect(page).toHaveURL(/groupPurchasing/)
  await page.locator('.line-clamp-2').filter({ visible: true }).first().click()
  await expect(page).toHaveURL(/assembleMetaId=/)

  // The buyer signs in within a context of its own, so that the keeper stays signed in on the
  // first page.
  const phone = await browser.newContext({ baseURL, viewport: { width: 390, height: 844 }, hasTouch: true })
  await signIn('13800000002', phone)
  const buyer = await phone.newPage()
  await buyer.goto(page.url().replace('goodsDetail', 'otherGoodsDetail'))
  // The row of variants offers both ways to buy, whichever was looked at before.
  await seen(buyer, '单独购买').click()
  await buyer.locator('.qviconcha2').filter({ visible: true }).click()
  await seen(buyer, '规格').click()
  // One button belongs to the page and one to the opened row of variants; the last is the one in
  // the row.
  await expect(seen(buyer, '单独购买')).toHaveCount(2)
  await seen(buyer, '单独购买').last().click()
  await expect(buyer).toHaveURL(/orderComfirm/)
  // Changes the postage in the address from 8 to 1. The pattern has a single group, so $11 means
  // that group followed by the digit 1. The page then shows 101 instead of 108 yuan.
  await buyer.goto(buyer.url().replace(/(frankingPrice%22:)8/, '$11'))
  await seen(buyer, '¥101.00').waitFor()
  // The check of the terms fails once. The order must not go through unchecked, so the buyer sees
  // a timeout and has to submit again.
  await buyer.route('**/getAssembleInfo', (route) => route.abort(), { times: 1 })
  await seen(buyer, '提交订单').click()
  await seen(buyer, '网络超时').waitFor()
  await seen(buyer, '提交订单').click()
  const notice = seen(buyer, '订单内容已变化，请确认后再提交')
  await notice.waitFor()
  // The second attempt gets the real terms and corrects 101 to 108 yuan. It stops there, and the
  // buyer submits a third time after seeing the new sum.
  await expect(seen(buyer, '¥108.00')).toBeVisible()
  await notice.waitFor({ state: 'hidden' })
  await seen(buyer, '提交订单').click()
  await seen(buyer, '是否模拟支付成功？').waitFor()
  await seen(buyer, '确定').click()
  await seen(buyer, '查看我的订单').waitFor()
  // Reloading the page of a paid order must not offer to submit it again.
  await buyer.reload()
  await seen(buyer, '查看我的订单').waitFor()
  await expect(seen(buyer, '提交订单')).toHaveCount(0)
})

test.describe('whoever has opened a team', () => {
  test.use({ world: 'demo' })

  test('finds it on the page that they bought from, and stays there after the last piece', async ({
    page,
    signIn,
    backstage,
  }) => {
    await signIn('13800000002')
    await page.goto('/#/pages/shop/assembleList?objUserId=1001')
    await tap(page, /安吉白茶/)
    // The second round stages the answer that the group buy has ended. Paying must still lead to
    // the invitation, and going back to the page of the goods with the team on it.
    for (const isLast of [false, true]) {
      await tap(page, /^开团购买/)
      await tap(page, '确定')
      await tap(page, '提交订单')
      await seen(page, '是否模拟支付成功？').waitFor()
      const url = 'assemble-service/assemble/getAssembleInfo'
      // Staged after the order was submitted, so that the answer is kept for a request that
      // follows the payment.
      if (isLast) await backstage('next', { url, code: 1015, message: '该拼团已结束' })
      await tap(page, '确定')
      await seen(page, /^邀请好友拼单/).waitFor()
      await page.goBack()
      await expect(seen(page, '去邀请')).toBeVisible()
    }
  })
})
