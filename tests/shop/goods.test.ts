import type { Page } from '@playwright/test'
import type {} from '../../src/platform/virtualPhone'
import { expect, sentTo, tap, test } from '../phone'

test.use({ world: 'shop' })

const goodsPage = (query: string) => `/#/pages/shop/otherGoodsDetail?${query}`
const handedOver = (page: Page) => JSON.parse(new URL(page.url().replace('#/', '')).searchParams.get('params')!)

test('the checkout gets what was chosen, of the goods shown last, and who shared the first ones', async ({
  page,
  signIn,
}) => {
  await signIn('13800000003')
  await page.goto(goodsPage('goodsId=200102&shareUserId=1003'))
  await page.getByText('进入店铺').waitFor()
  await tap(page, '明前龙井')
  await expect(page.getByText('1/2')).toBeVisible()
  await tap(page, '立即购买')
  await tap(page, '500g')
  await expect(page.getByText('¥190', { exact: true })).toBeVisible()
  await tap(page, '确定')
  await expect(page).toHaveURL(/shop\/orderComfirm/)
  expect(handedOver(page)).toMatchObject({
    goodsId: 200101,
    goodsName: '明前龙井',
    skuString: '500g,简装',
    skuPreferentialPrice: 190,
    stock: 60,
    frankingPrice: 8,
    cashOnDelivery: true,
    shareUserId: '1003',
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
  await page.evaluate(() => (location.hash = '/pages/shop/otherGoodsDetail?goodsId=200101'))
  await expect(page.getByText('编辑商品')).toBeVisible()
  await page.goBack()
  await expect(page).toHaveURL(/index\/index/)

  await page.evaluate(() => (location.hash = '/pages/shop/otherGoodsDetail?goodsId=7'))
  await expect(page.getByText('该商品已下架').first()).toBeVisible()
  await expect(page).toHaveURL(/index\/index/)
})

test('what is shared names who shared it, and the shop hears of it; visitors share without a poster', async ({
  page,
  signIn,
}) => {
  await page.goto(goodsPage('goodsId=200101'))
  await page.getByText('进入店铺').waitFor()
  await page.evaluate(() => window.virtualPhone.emit('menuShare', undefined))
  await tap(page, '分享')
  await expect(page.getByText('复制链接')).toBeVisible()
  await expect(page.getByText('生成海报')).toBeHidden()

  await signIn('13800000002')
  await page.reload()
  await tap(page, '分享')
  await expect(page.getByText('生成海报')).toBeVisible()
  const report = sentTo(page, 'goodsShareCallback')
  const shared = await page.evaluate(() => {
    window.virtualPhone.emit('menuShare', undefined)
    return window.virtualPhone.deeds.pop()!.details
  })
  const path = '/pages/index/index?pageType=1&recommendUserId=1002&goodsId=200101&shareUserId=1002'
  expect(shared).toMatchObject({ title: '明前龙井', path })
  expect(await report).toMatchObject({ shopId: 2001 })
})
