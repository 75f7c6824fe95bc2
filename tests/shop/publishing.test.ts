import { writeFileSync } from 'node:fs'
import type { Page } from '@playwright/test'
import { expect, seen, tap, test } from '../phone'

test.use({ world: 'shop' })

const inputs = (page: Page) => page.locator('uni-input input').locator('visible=true')

const photo = (name: string) => `backend/bucket/demo/photos/${name}.jpg`

async function pick(page: Page, tile: string, files: string[]) {
  const chooser = page.waitForEvent('filechooser')
  await tap(page, tile)
  await (await chooser).setFiles(files)
  await expect(page.getByText('上传中')).toBeHidden()
}

test('a keeper publishes goods, and a visitor finds them as they were described', async ({
  page,
  signIn,
  browser,
  baseURL,
}) => {
  test.slow() // Every upload takes its second.
  await signIn()
  await page.goto('/#/pages/shop/publishGoods')
  await inputs(page).first().fill('云雾新茶')
  await tap(page, '商品品类')
  await tap(page, '绿茶')

  await tap(page, '商品规格')
  await inputs(page).nth(0).fill('颜色')
  await inputs(page).nth(1).fill('红罐')
  await tap(page, '添加规格')
  await inputs(page).nth(2).fill('蓝罐')
  await tap(page, '保存')
  await expect(page.getByText('第2个卡片的信息填写不完整')).toBeVisible()
  for (const [button, number] of Object.entries({ 统一划线价: '120', 统一销售价: '99.995', 统一库存: '7' })) {
    await tap(page, button)
    await page.locator('.sar-popup input').locator('visible=true').pressSequentially(number)
    await tap(page, '确定')
    await expect(page.locator('.sar-popup').locator('visible=true')).toHaveCount(0)
  }
  await pick(page, '选择图片', [photo('cups')])
  await tap(page, '保存')

  await tap(page, '商品服务')
  await tap(page, '正品保障')
  await tap(page, '货到付款')
  await tap(page, '确认')
  await expect(page.getByText('正品保障,货到付款')).toBeVisible()
  await pick(page, '（必填）', [photo('pavilion')]) // The cover: its tile is the last one, and goes.
  await pick(page, '（必填）', ['coffee', 'bee', 'cups'].map(photo))
  await tap(page, '下一步')
  await page.locator('textarea').fill('<新茶>\n\n第二行')
  await pick(page, '添加详情图', ['coffee', 'bee'].map(photo))
  await tap(page, '发布商品')
  await expect(page.getByText('发布成功')).toBeVisible()

  const visitor = await browser.newPage({ baseURL })
  await visitor.goto('/#/pages/shop/otherGoodsDetail?goodsId=200202')
  await expect(visitor.getByText('1/3')).toBeVisible()
  await expect(visitor.getByText('正品保障·货到付款')).toBeVisible()
  await expect(visitor.getByText('<新茶>', { exact: true })).toBeVisible()
  await tap(visitor, '立即购买')
  await expect(visitor.getByText('库存 7 件')).toBeVisible()
  await visitor.close()
})

test('goods that are edited keep all that the keeper leaves alone', async ({ page, signIn }) => {
  await signIn()
  /** As the goods' page loads them, with the ids that buyers choose by. */
  const loaded = async () => {
    const answer = await page.waitForResponse(/getGoodsInfo/)
    const { skuProperty, ...goods } = (await answer.json()).data
    return goods
  }
  const before = loaded()
  await page.goto('/#/pages/shop/goodsDetail?goodsId=200101')
  expect((await before).goodsInfoSkuListVos).toHaveLength(3)
  await tap(page, '编辑商品')
  await expect(page.getByText('净含量,包装')).toBeVisible()
  await tap(page, '下一步')
  const after = page.waitForResponse(/updateGoods/).then(loaded)
  await tap(page, '发布商品')
  await expect(page.getByText('修改成功')).toBeVisible()
  await expect(page).toHaveURL(/goodsDetail\?/)
  expect(await after).toEqual(await before)
})

test('what somebody else changes while a description is written stays', async ({ page, context, signIn }) => {
  await signIn()
  async function edit(keeper: Page, title = '') {
    await keeper.goto('/#/pages/shop/goodsDetail?goodsId=200101')
    await tap(keeper, '编辑商品')
    if (title) await inputs(keeper).first().fill(title)
    await tap(keeper, '下一步')
    await keeper.locator('textarea').waitFor()
  }
  await edit(page)
  const colleague = await context.newPage()
  await edit(colleague, '雨前龙井')
  await tap(colleague, '发布商品')
  await expect(colleague).toHaveURL(/goodsDetail\?/)
  await page.locator('textarea').fill('明前采摘')
  await tap(page, '发布商品')
  await expect(seen(page, '雨前龙井')).toBeVisible()
  await expect(seen(page, '明前采摘')).toBeVisible()
})

test('edited goods have their new name wherever the shop lists them', async ({ page, signIn }) => {
  await signIn()
  await page.goto('/#/pages/shop/index')
  await expect(page.getByText('明前龙井')).toHaveCount(2)
  await tap(page, '明前龙井')
  await tap(page, '编辑商品')
  await inputs(page).first().fill('雨前龙井')
  await tap(page, '下一步')
  await tap(page, '发布商品')
  await expect(page).toHaveURL(/goodsDetail\?/)
  await page.goBack()
  await expect(page.getByText('雨前龙井').locator('visible=true')).toHaveCount(2)
})

test('pictures of a description come together or not at all', async ({ page, signIn }, testInfo) => {
  await signIn()
  await page.goto('/#/pages/shop/goodsDetailsEdit?param={}')
  // A file by its name: 11 MB handed to the browser take a busy machine 20 seconds.
  const tooLarge = testInfo.outputPath('large.jpg')
  writeFileSync(tooLarge, Buffer.alloc(11_000_000))
  await pick(page, '添加详情图', [photo('cups'), tooLarge])
  await tap(page, '确定')
  await expect(page.locator('textarea')).toHaveValue('')
  await pick(page, '添加详情图', ['cups', 'bee'].map(photo))
  await expect(page.locator('textarea')).toHaveValue(/^(!\[\]\(http\S+\) ){2}$/)
})

test('leaving unsaved variants takes two presses, also of the browser’s own back key', async ({ page, signIn }) => {
  await signIn()
  await page.goto('/#/pages/shop/publishGoods')
  await tap(page, '商品规格')
  await page.getByText('添加规格分类').waitFor()
  await page.goBack()
  await expect(page.getByText('返回将不保存任何信息')).toBeVisible()
  await expect(page).toHaveURL(/goodsAttribute/)
  await page.goBack()
  await expect(page).toHaveURL(/publishGoods/)
  await expect(page.getByText('下一步')).toBeVisible()
})

test('of 10,000 variants only those in sight are drawn', async ({ page, signIn }) => {
  await signIn()
  const values = Array.from({ length: 10 }, (_, place) => ({ propertyValue: `值${place}`, sort: 0 }))
  const skuProperty = ['一', '二', '三', '四'].map((name) => ({ name, sort: 0, skuPropertyValues: values }))
  await page.goto(`/#/pages/shop/goodsAttribute?specData=${encodeURIComponent(JSON.stringify({ skuProperty }))}`)
  await inputs(page).first().fill('零')
  await expect(page.getByText('1/10000', { exact: true })).toBeVisible()
  await tap(page, '保存')
  await expect(page.getByText('第10000个卡片的信息填写不完整')).toBeVisible()
  await expect(page.getByText('10000/10000', { exact: true })).toBeInViewport()
  expect(await page.getByText('销售价', { exact: true }).count()).toBeLessThan(40)
})
