/*
 * Drives `useSkuChoice` with a plain ref in place of a page's goods, once with the defaults and
 * once with the other price and separator, and replaces the goods while a choice stands.
 */
import { expect, test } from 'vitest'
import { ref } from 'vue'
import { useSkuChoice } from './useSkuChoice'

const value = (id: number) => ({ id, propertyValue: String(id), sort: 0 as const })
const property = (id: number, ...values: number[]) => ({
  id,
  name: '',
  sort: 0 as const,
  skuPropertyValues: values.map(value),
})
/**
 * `skuNum` joins the value ids with a hyphen, as the composable does to look a SKU up. Stock and
 * both prices derive from the id, so 7 and 70 show which price was read.
 */
const sku = (id: number, ...values: number[]) => ({
  id,
  skuNum: values.join('-'),
  sku: values.map(String),
  title: [],
  img: '',
  stock: id,
  originalPrice: id * 10,
  preferentialPrice: id,
})

test('the SKU follows the chosen values; where they make none, nothing of the last one is left', () => {
  const goods = ref({ skuProperty: [property(1, 11, 12), property(2, 21)], goodsInfoSkuListVos: [sku(7, 11, 21)] })
  const buyer = useSkuChoice(() => goods.value)
  const keeper = useSkuChoice(() => goods.value, { price: 'originalPrice', separator: '+' })
  expect(buyer).toMatchObject({ sku: { id: 7 }, stock: 7, price: 7, text: '11,21' })
  expect(keeper).toMatchObject({ price: 70, text: '11+21' })

  buyer.choose(0, 12)
  expect(buyer).toMatchObject({ sku: undefined, stock: 0, price: undefined, text: '' })

  // The record comes anew, and the choice stays.
  goods.value = JSON.parse(JSON.stringify(goods.value))
  expect(buyer.chosen).toEqual([12, 21])
  // Without properties there is no key, and the lookup is skipped; otherwise this SKU, whose
  // `skuNum` is joined from no values either, would match.
  goods.value = { skuProperty: [], goodsInfoSkuListVos: [sku(8)] }
  expect(buyer.sku).toBeUndefined()
})
