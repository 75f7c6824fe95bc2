/*
 * Checks how an edited form merges with goods that others have changed since loading. Three states
 * go through the draft functions: the goods as loaded, the user's own edit of them and the latest
 * from the backend.
 */
import { expect, test } from 'vitest'
import type { Goods, SkuCard } from '@/api/records/goods'
import { changedVariants } from '@/lib/goods/skuCards'
import { draftOf, formOf, requestOf } from './goodsDraft'

/** Goods with these prices and stocks. */
const goods = (variants: Record<string, [price: number, stock: number]>) =>
  ({
    title: '龙井',
    goodsClassifyId: 3,
    coverImage: 'a',
    trundleImage: ['a'],
    serviceClassfiys: [],
    paramJson: [],
    skuProperty: [
      { name: '规格', skuPropertyValues: Object.keys(variants).map((propertyValue) => ({ propertyValue })) },
    ],
    goodsInfoSkuListVos: Object.entries(variants).map(([name, [preferentialPrice, stock]]) => ({
      title: ['规格'],
      sku: [name],
      img: '',
      originalPrice: 100,
      preferentialPrice,
      stock,
    })),
  }) as unknown as Goods

const before = goods({ 大: [20, 9], 小: [10, 9] })
/**
 * Meanwhile 大 has risen from 20 to 30, and the stock of 小 has dropped from 9 to 5.
 */
const latest = goods({ 大: [30, 9], 小: [10, 5] })

// In the first row the user raises 小 from 10 to 12: that price stays, while the stock 5 and the
// price 30 come from the latest goods. In the second, 大 is removed and the new 中 keeps its own
// stock of 9.
test.each([
  ['a price', goods({ 大: [20, 9], 小: [12, 9] }), { 大: [30, 9], 小: [12, 5] }],
  ['the variants', goods({ 小: [12, 9], 中: [15, 9] }), { 小: [12, 5], 中: [15, 9] }],
  ['only the title', before, { 大: [30, 9], 小: [10, 5] }],
])('what others change meanwhile stays in goods of which one has changed %s', (_, own, expected) => {
  const form = formOf({ ...draftOf(own), title: '雨前龙井' })
  const { title, skuInfo } = changedVariants(requestOf(draftOf(latest)), form, requestOf(draftOf(before)))
  const cards = JSON.parse(skuInfo) as SkuCard[]
  expect(title).toBe('雨前龙井')
  expect(Object.fromEntries(cards.map((card) => [card.sku[0], [card.preferentialPrice, card.stock]]))).toEqual(expected)
})
