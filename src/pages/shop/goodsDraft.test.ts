import { expect, test } from 'vitest'
import { emptyDraft, renewed } from './goodsDraft'

const property = (...values: string[]) => ({
  name: '规格',
  sort: 0 as const,
  skuPropertyValues: values.map((propertyValue) => ({ propertyValue, sort: 0 as const })),
})
const card = (name: string, preferentialPrice: number, stock = 9) => ({
  title: ['规格'],
  sku: [name],
  img: '',
  originalPrice: 100,
  preferentialPrice,
  stock,
})
const goods = (...cards: ReturnType<typeof card>[]) => ({
  ...emptyDraft(),
  title: '龙井',
  skuProperty: [property(...cards.map(({ sku }) => sku[0]))],
  skuInfo: cards,
})

test.each([
  ['prices', goods(card('大', 20), card('小', 12)), goods(card('大', 30), card('小', 12))],
  ['new variants', goods(card('小', 12), card('中', 15)), goods(card('小', 12), card('中', 15))],
  ['nothing', goods(card('大', 20), card('小', 10)), goods(card('大', 30), card('小', 10))],
])('somebody else’s new price stays in goods of which one has changed %s', (_, draft, expected) => {
  const before = goods(card('大', 20), card('小', 10))
  const latest = goods(card('大', 30), card('小', 10, 5))
  const { title, skuInfo } = renewed(latest, { ...draft, title: '雨前龙井' }, before)
  expect(title).toBe('雨前龙井')
  const prices = (cards: typeof skuInfo) => cards.map(({ sku, preferentialPrice }) => [sku[0], preferentialPrice])
  expect(prices(skuInfo)).toEqual(prices(expected.skuInfo))
  expect(skuInfo.find(({ sku }) => sku[0] === '小')!.stock).toBe(5)
})
