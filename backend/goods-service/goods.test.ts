/*
 * Checks who may see and order goods, how stock moves, and which ids survive an edit. Some tests
 * go through calls made as a visitor, an owner or another user; others use the SKU functions
 * directly. The test world is opened again before each test, so they can change stored records
 * such as isOnSale without restoring them.
 */
import { beforeEach, expect, test } from 'vitest'
import {
  getGoodsAppraiseList,
  getGoodsInfo,
  getRecommendGoodsList,
  getShopAndRecommendGoods,
} from '@/api/goods-service'
import { editCollectionShop, getIndexShop, getShopData, goodsShareCallback } from '@/api/shop-service'
import { caller } from '../testCaller'
import { openTestWorld } from '../worlds'
import { goods } from './goods'
import { moveStock, skuOf, withIds } from './skus'

beforeEach(() => openTestWorld('home'))

const [shopId, goodsId] = [2001, 200101]

test('whoever opens a shared link sees the goods and their shop without a login', async () => {
  const visitor = caller()
  const answers = await Promise.all([
    visitor(getGoodsInfo, { goodsId }),
    visitor(getGoodsAppraiseList, { goodsId, toPage: 1 }),
    visitor(getShopAndRecommendGoods, { shopId }),
    visitor(getRecommendGoodsList, { shopId }),
    visitor(getIndexShop, { shopId }),
    visitor(getShopData, { shopId }),
    visitor(goodsShareCallback, { shopId }),
  ])
  // Comparing the codes as lists makes a failure show which of the seven calls was refused.
  expect(answers.map(({ code }) => code)).toEqual(answers.map(() => 0))
  // The 89 is in yuan while cents are stored, so this also checks the conversion, for the goods
  // and for their SKU.
  expect(answers[0].data).toMatchObject({ preferentialPrice: 89, goodsInfoSkuListVos: [{ preferentialPrice: 89 }] })
})

test('goods off sale open for their owner alone, and nobody can order them', async () => {
  const [sku] = goods.existing(goodsId).skus
  goods.existing(goodsId).isOnSale = false
  // This number belongs to the shop's owner.
  expect(await caller('13800000001')(getGoodsInfo, { goodsId })).toMatchObject({ code: 0 })
  for (const buyer of [caller(), caller('13800000002')])
    expect(await buyer(getGoodsInfo, { goodsId })).toMatchObject({ code: 1015, message: '该商品已下架' })
  // Goods that don't exist give the same code as goods off sale.
  expect(await caller()(getGoodsInfo, { goodsId: 7 })).toMatchObject({ code: 1015 })
  expect(() => skuOf(goodsId, sku.id)).toThrow('该商品已下架')
})

test('the last piece is sold once', () => {
  // `skuOf` returns the stored SKU itself, so setting its stock here changes what `moveStock`
  // sees.
  const { sku } = skuOf(goodsId, goods.existing(goodsId).skus[0].id)
  sku.stock = 1
  moveStock(goodsId, sku.id, -1)
  expect(() => moveStock(goodsId, sku.id, -1)).toThrow('库存不足')
  goods.existing(goodsId).isOnSale = false
  // Stock can come back even while the goods are off sale. The count goes 1, 0, 1, which also
  // shows that the refused sale took nothing.
  moveStock(goodsId, sku.id, 1)
  expect(sku.stock).toBe(1)
})

test('after an edit, values and SKUs that stay keep their ids', () => {
  const property = (name: string, ...values: string[]) => ({
    name,
    skuPropertyValues: values.map((propertyValue) => ({ propertyValue, sort: 0 as const })),
  })
  const card = (...sku: string[]) => ({ sku, stock: 1, img: '', originalPrice: 200, preferentialPrice: 100 })
  // Red and blue, both in one size. The edit below replaces red with green and keeps blue.
  const former = withIds([property('颜色', '红', '蓝'), property('尺寸', '大')], [card('红', '大'), card('蓝', '大')])
  const edited = withIds(
    [property('颜色', '绿', '蓝'), property('尺寸', '大')],
    [card('绿', '大'), card('蓝', '大')],
    former,
  )
  expect(edited.skus[1]).toEqual(former.skus[1])
  // The green SKU stands where the red one stood, but must not take over its id: ids follow
  // values, not places.
  expect(former.skus.map(({ id }) => id)).not.toContain(edited.skus[0].id)
  const [colours, sizes] = edited.skuProperty.map(({ skuPropertyValues }) => skuPropertyValues)
  // skuNum joins the value ids in the order of the properties, so it must use the id that green
  // has just been given.
  expect(edited.skus[0].skuNum).toBe(`${colours[0].id}-${sizes[0].id}`)
})

test('a favourite shop is one for who chose it', async () => {
  const fan = caller('13800000002')
  // Type 0 adds the shop to the favourites, as the next check shows.
  await fan(editCollectionShop, { shopId, type: 0 })
  expect((await fan(getIndexShop, { shopId })).data.isShopCollection).toBe(1)
  expect((await caller()(getIndexShop, { shopId })).data.isShopCollection).toBe(0)
})
