/*
 * Sends requests to the goods service as a shopkeeper, a stranger or a guest, and checks both the
 * answers and the stored rows. Each test opens the test world first and starts from one valid
 * form, of which it changes only the fields it is about. Covered are publishing, editing, stock,
 * refusals, ownership, sale and recommendation, and goods that wait for a review.
 */
import { beforeEach, expect, test } from 'vitest'
import {
  addGoods,
  delGoods,
  editShelfAndRecommendGoods,
  editShelfGoods,
  getGoodsInfo,
  getMyShopAllGoods,
  getRecommendGoodsList,
  getShelfGoodsList,
  type GoodsForm,
  setShopRecommend,
  updateGoods,
} from '@/api/goods-service'
import { holdNext } from '../reviews'
import { caller } from '../testCaller'
import { users } from '../user-service/users'
import { openTestWorld } from '../worlds'
import { goodsCategories } from './catalogue'
import { goods } from './goods'
import { moveStock } from './skus'

/**
 * Both belong to the user whom `keeper` signs in as, who has the id 1001.
 */
const [shopId, goodsId] = [2001, 200101]
const picture = 'http://phone.test/bucket/1.jpg'

const property = (name: string, ...values: string[]) => ({
  name,
  skuPropertyValues: values.map((propertyValue) => ({ propertyValue })),
})
/**
 * A stock of 12.5 is sent on purpose: it has to be rounded down to 12. With 90 as the original
 * price, any higher selling price is refused.
 */
const card = (value: string, preferentialPrice: number, changes = {}) => ({
  sku: [value],
  originalPrice: 90,
  preferentialPrice,
  stock: '12.5',
  img: '',
  ...changes,
})
const skuProperty = JSON.stringify([property('颜色', '红', '蓝')])
const skuInfo = JSON.stringify([card('红', 80), card('蓝', 70.5)])

/**
 * Valid as it stands, so that a refusal in a test comes from the field that test has changed. The
 * category is taken from the third level, as a top one is refused.
 */
const form: GoodsForm = {
  shopId,
  title: '新茶',
  coverImage: picture,
  trundleImage: `${picture},${picture}?2`,
  frankingPrice: '',
  goodsClassifyId: goodsCategories[0].childList[0].childList[0].id,
  groupPurchasing: '',
  skuProperty,
  skuInfo,
  serviceId: '1,5',
  videoUrl: picture,
  paramJson: '[{"name":"产地","value":""}]',
  details: '<p>好茶</p>',
}

let keeper: ReturnType<typeof caller>
beforeEach(() => {
  openTestWorld('home')
  keeper = caller('13800000001')
})

test('goods are sold as their keeper describes them, and a field that is left out later is emptied', async () => {
  await keeper(addGoods, form)
  // The answer to addGoods carries no id, so it is read from the row that was added last.
  const { id } = goods.rows[goods.rows.length - 1]
  // Reads as a guest, which shows what buyers get and not only what the keeper may see.
  const read = async () => (await caller()(getGoodsInfo, { goodsId: id })).data
  const before = await read()
  // The prices are those of the cheaper card, 蓝 at 70.5, and the stock of 12.5 has become 12.
  expect(before).toMatchObject({
    preferentialPrice: 70.5,
    originalPrice: 90,
    frankingPrice: 0,
    coverVideo: picture,
    details: '<p>好茶</p>',
    trundleImage: [picture, `${picture}?2`],
    serviceClassfiys: [{ id: 1 }, { id: 5 }],
    goodsInfoSkuListVos: [{ sku: ['红'], title: ['颜色'], stock: 12 }, { sku: ['蓝'] }],
  })

  const { serviceId, videoUrl, paramJson, ...shorter } = form
  // 绿 takes the place of 红 while 蓝 stays, so one variant is new and one is known. The single space
  // in `details` must come through unchanged.
  const edited = { skuProperty: JSON.stringify([property('颜色', '绿', '蓝')]), details: ' ' }
  const cards = JSON.stringify([card('绿', 60), card('蓝', 50)])
  expect(await keeper(updateGoods, { ...shorter, ...edited, skuInfo: cards, goodsId: id })).toMatchObject({ code: 0 })
  const after = await read()
  expect(after).toMatchObject({ coverVideo: '', serviceClassfiys: [], paramJson: [], details: ' ' })
  // 蓝 keeps its id although its price fell from 70.5 to 50: a variant is recognised by its texts
  // alone.
  expect(after.goodsInfoSkuListVos[1].id).toBe(before.goodsInfoSkuListVos[1].id)
})

test('goods that are published once more, because the answer was lost, are there once; others that look like them are new', async () => {
  const before = goods.rows.length
  await keeper(addGoods, form)
  await keeper(addGoods, form)
  expect(goods.rows).toHaveLength(before + 1)
  // Only the stock of one card differs, 3 instead of 12, and that is enough to make these goods
  // new.
  await keeper(addGoods, { ...form, skuInfo: JSON.stringify([card('红', 80, { stock: 3 }), card('蓝', 70.5)]) })
  expect(goods.rows).toHaveLength(before + 2)
})

test('what is sold while goods are edited stays sold, unless the stock is counted anew', async () => {
  await keeper(addGoods, form)
  const item = goods.rows[goods.rows.length - 1]
  // Two pieces of each variant are sold, which leaves 10 of 12.
  item.skus.forEach((sku) => moveStock(item.id, sku.id, -2))
  // 红 sends 12 and found 12, so its stock wasn't edited and the current 10 stands. 蓝 sends 20
  // where it found 12, so 20 replaces what is left.
  const cards = [card('红', 80, { stockBefore: 12 }), card('蓝', 70, { stockBefore: 12, stock: 20 })]
  await keeper(updateGoods, { ...form, skuInfo: JSON.stringify(cards), goodsId: item.id })
  expect(item.skus.map(({ stock }) => stock)).toEqual([10, 20])
})

// Each row names the expected message and the fields that provoke it. 蓝 at 91 exceeds its original
// price of 90, two cards for 红 claim one combination, and an empty list of properties leaves no
// combination to sell.
test.each<[string, Partial<GoodsForm>]>([
  ['划线价不能低于销售价', { skuInfo: JSON.stringify([card('红', 80), card('蓝', 91)]) }],
  ['销售价不能小于0.01', { skuInfo: JSON.stringify([card('红', 0), card('蓝', 70)]) }],
  ['请填写商品规格属性', { skuInfo: '[]' }],
  ['请填写商品规格属性', { skuInfo: JSON.stringify([card('红', 80), card('红', 70)]) }],
  ['请填写商品规格属性', { skuProperty: '[]', skuInfo: JSON.stringify([card('红', 80, { sku: [] })]) }],
  ['规格名不能一样', { skuProperty: JSON.stringify([property('颜色', '红', '红')]) }],
  ['邮费应为金额，最多两位小数', { frankingPrice: '-1' }],
  ['请选择商品品类', { goodsClassifyId: goodsCategories[0].id }],
  ['只有店主可以操作', { shopId: 2002 }],
])('what can not be sold is refused: %s', async (message, changes) => {
  // Counted before the request, to show that a refusal leaves no row behind.
  const count = goods.rows.length
  expect(await keeper(addGoods, { ...form, ...changes })).toMatchObject({ message })
  expect(goods.rows).toHaveLength(count)
})

test('goods change by the hand of their shop’s owner alone, and after a membership are only taken off sale', async () => {
  // Sends all five kinds of change and gathers the distinct messages, so a set with a single
  // refusal proves that none of them got through.
  const tries = async (phone: string) => {
    const person = caller(phone)
    const answers = await Promise.all([
      person(updateGoods, { ...form, goodsId }),
      person(editShelfGoods, { goodsId, type: 1 }),
      person(editShelfAndRecommendGoods, { goodsId }),
      person(setShopRecommend, { goodsId, type: 1 }),
      person(delGoods, { goodsId }),
    ])
    return new Set(answers.map(({ message }) => message))
  }
  expect(await tries('13800000002')).toEqual(new Set(['只有店主可以操作']))
  // Puts the end of the membership far in the past. The empty message in the next set belongs to
  // the one request that still succeeds, taking goods off sale; the other four are refused.
  users.existing(1001).isVipExpire = 1
  expect(await tries('13800000001')).toEqual(new Set(['会员已到期，请先续费', '']))
  expect(goods.existing(goodsId)).toMatchObject({ isOnSale: false, isRecommended: false })
})

test('goods off sale lose their recommendation, and only they can be deleted', async () => {
  const recommended = async () => (await caller()(getRecommendGoodsList, { shopId })).data.map((item) => item.goodsId)
  const offSale = async () => (await keeper(getShelfGoodsList, { shopId, toPage: 1 })).data.map((item) => item.goodsId)
  await keeper(editShelfAndRecommendGoods, { goodsId })
  expect(await recommended()).toEqual([goodsId])
  expect(await keeper(delGoods, { goodsId })).toMatchObject({ message: '请先下架该商品' })

  await keeper(editShelfGoods, { goodsId, type: 1 })
  expect(await offSale()).toEqual([goodsId])
  // With 200101 off sale, the shop's other goods are the only ones left in this list.
  expect((await keeper(getMyShopAllGoods, { shopId })).data).toMatchObject([{ id: 200102, preferentialPrice: 89 }])
  expect(await keeper(setShopRecommend, { goodsId, type: 1 })).toMatchObject({ message: '请先上架该商品' })
  await keeper(editShelfGoods, { goodsId, type: 0 })
  // Being on sale again doesn't bring back the recommendation that was lost on the way.
  expect(await recommended()).toEqual([])

  await keeper(editShelfGoods, { goodsId, type: 1 })
  await keeper(delGoods, { goodsId })
  expect([await offSale(), goods.get(goodsId)]).toEqual([[], undefined])
})

test('goods that wait for a review are seen and corrected by their keeper alone', async () => {
  // Makes this user's next publication wait for a review instead of going on sale.
  holdNext(users.existing(1001))
  await keeper(addGoods, form)
  // Waiting goods aren't among the rows yet, so their id is worked out as the one after the
  // highest.
  const id = Math.max(...goods.rows.map((item) => item.id)) + 1
  expect(await caller()(getGoodsInfo, { goodsId: id })).toMatchObject({ code: 1015 })
  // The edit reaches goods that aren't published, because updateGoods looks them up through the
  // reviews.
  await keeper(updateGoods, { ...form, title: '更好的茶', goodsId: id })
  expect((await keeper(getGoodsInfo, { goodsId: id })).data.title).toBe('更好的茶')
})
