import type { Page } from '@playwright/test'
import { expect, test } from '../phone'

test.use({ world: 'shop' })

const goodsPage = (query: string) => `/#/pages/shop/otherGoodsDetail?${query}`
const tap = (page: Page, text: string) => page.getByText(text, { exact: true }).last().click()
const handedOver = (page: Page) => JSON.parse(new URL(page.url().replace('#/', '')).searchParams.get('params')!)

test('the checkout gets what was chosen, of the goods shown last, and who shared the first ones', async ({ page }) => {
  await page.goto(goodsPage('goodsId=200102&shareUserId=1003'))
  await page.getByText('进入店铺').waitFor()
  await tap(page, '明前龙井')
  await expect(page.getByText('1/2')).toBeVisible()
  await tap(page, '立即购买')
  await tap(page, '500g')
  await expect(page.getByText('190', { exact: true })).toBeVisible()
  await tap(page, '确定')
  await expect(page).toHaveURL(/shop\/orderComfirm/)
  expect(handedOver(page)).toMatchObject({
    ...{ goodsId: 200101, goodsName: '明前龙井', skuString: '500g,简装', skuPreferentialPrice: 190, stock: 60 },
    ...{ frankingPrice: 8, cashOnDelivery: true, shareUserId: '1003' },
  })
})

test('a combination that nobody sells leads to no checkout', async ({ page }) => {
  await page.goto(goodsPage('goodsId=200101'))
  await tap(page, '立即购买')
  await tap(page, '500g')
  await tap(page, '礼盒')
  await expect(page.getByText('库存 0 件')).toBeVisible()
  await tap(page, '确定')
  await expect(page.getByText('该规格暂不可购买')).toBeVisible()
  await expect(page).toHaveURL(/otherGoodsDetail/)
})

test('keepers see their own goods as keepers, and goods that are gone lead back', async ({ page, signIn }) => {
  await signIn()
  await page.goto('/#/pages/index/index')
  await page.getByText('明前龙井').waitFor()
  await page.evaluate(() => uni.navigateTo({ url: '/pages/shop/otherGoodsDetail?goodsId=200101' }))
  await expect(page.getByText('编辑商品')).toBeVisible()
  await page.goBack()
  await expect(page).toHaveURL(/index\/index/)

  await page.evaluate(() => uni.navigateTo({ url: '/pages/shop/otherGoodsDetail?goodsId=7' }))
  await expect(page.getByText('该商品已下架').first()).toBeVisible()
  await expect(page).toHaveURL(/index\/index/)
})
