import { goods, type StoredGoods } from '../goods-service/goods'
import { withIds } from '../goods-service/skus'

type Priced = Pick<StoredGoods, 'preferentialPrice' | 'originalPrice'>

/** By property: each value, with the cents that it costs more. */
export type Choices = Record<string, Record<string, number>>

const combinations = (choices: Choices) =>
  Object.values(choices).reduce<{ sku: string[]; more: number }[]>(
    (before, values) =>
      before.flatMap(({ sku, more }) =>
        Object.entries(values).map(([value, extra]) => ({ sku: [...sku, value], more: more + extra })),
      ),
    [{ sku: [], more: 0 }],
  )

export function variants(
  choices: Choices,
  { preferentialPrice, originalPrice }: Priced,
  images: Record<string, string> = {},
) {
  const properties = Object.entries(choices).map(([name, values]) => ({
    name,
    skuPropertyValues: Object.keys(values).map((propertyValue) => ({ propertyValue, sort: 0 as const })),
  }))
  const cards = combinations(choices).map(({ sku, more }) => ({
    sku,
    stock: 60,
    img: images[sku.find((value) => images[value]) ?? ''] ?? '',
    preferentialPrice: preferentialPrice + more,
    originalPrice: originalPrice + more,
  }))
  return withIds(properties, cards)
}

/** Goods of which a world says no more than this have one picture, and come in one kind. */
export const putOnSale = (item: Priced & Pick<StoredGoods, 'shopId' | 'title' | 'coverImage'> & Partial<StoredGoods>) =>
  goods.add({ trundleImage: [item.coverImage], ...variants({ 规格: { 标准装: 0 } }, item), ...item })
