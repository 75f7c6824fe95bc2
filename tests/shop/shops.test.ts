import type { Page } from '@playwright/test'
import { expect, test } from '../phone'

test.use({ world: 'shop' })

const open = (page: Page, url: string) => page.evaluate((address) => (location.hash = address), url)
const shown = (page: Page, text: string) => page.getByText(text, { exact: true }).locator('visible=true')

test('the tab bar leads to the shop in front, also after a look at another one', async ({ page, signIn }) => {
  await signIn('13800000003')
  await page.goto('/#/pages/shop/otherIndex?shopId=2001')
  await expect(page).toHaveTitle('岚山茶业')
  await shown(page, '收藏').click()
  await expect(page.getByText('收藏成功')).toBeVisible()
  await open(page, '/pages/shop/otherGoodsDetail?goodsId=200201')
  await shown(page, '进入店铺').click()
  await expect(page).toHaveTitle('禾木咖啡')
  await page.goBack()
  await shown(page, '进入店铺').waitFor()
  await page.goBack()
  await shown(page, '客服').click()
  await expect(page).toHaveURL(/messageRoom\?userId=1001&/)
})

test('keepers land in their own shop, all others in the visited one', async ({ page, signIn }) => {
  await signIn()
  await page.goto('/#/pages/shop/otherIndex?shopId=2001')
  await expect(shown(page, '发布商品')).toBeVisible()
  await open(page, '/pages/shop/index?shopId=2002')
  await expect(page).toHaveTitle('禾木咖啡')
  await expect(page).toHaveURL(/shop\/otherIndex\?shopId=2002/)
})

test('a keeper gives the shop another look, and recommends goods or takes them off sale', async ({
  page,
  signIn,
  backstage,
}) => {
  await signIn()
  await page.goto('/#/pages/shop/index')
  await shown(page, '店铺模版').click()
  await shown(page, '模板五').click()
  await shown(page, '确定').click()
  await expect(page.getByText('设置成功')).toBeVisible()

  const tea = page.getByText('明前龙井')
  const menuOf = (place: number) => page.locator('.qvicongengduo').nth(place + 1)
  await expect(tea).toHaveCount(2)
  await menuOf(1).click()
  await shown(page, '取消店主推荐').click()
  await expect(tea).toHaveCount(1)
  const answer = { url: 'goods-service/goods/editShelfGoods', code: 3333, message: '有人在拼团' }
  await backstage('next', answer)
  await menuOf(2).click()
  await shown(page, '下架商品').click()
  await shown(page, '有人在拼团').waitFor()
  await page.locator('.uni-modal').getByText('取消').click()
  await expect(tea).toHaveCount(1)
  await backstage('next', answer)
  await menuOf(2).click()
  await shown(page, '下架商品').click()
  await page.locator('.uni-modal').getByText('确定').click()
  await expect(tea).toHaveCount(0)

  await page.reload()
  await expect(page.locator('img[src*="moudle4/bg.png"]')).toBeAttached()
  await expect(shown(page, '高山百花蜜')).toHaveCount(2)
})
