import type { NewSkuProperty, SkuProperty } from '@/api/records/goods'
import type { Id } from '@/api/records/user'
import { plain } from '../changes'
import { type Check, is } from '../checks'
import { Refusal } from '../reply'
import { table } from '../world'
import { goods, goodsFor, type StoredSku } from './goods'

interface Variants {
  skuProperty: SkuProperty[]
  skus: StoredSku[]
}

/** Goods can have 100,000 parts with an id each: a row for all of them says which came last. */
const parts = table<{ id: number; lastId: number }>('goodsParts')
function nextId() {
  const known = parts.rows[0] ?? parts.add({ lastId: 0 })
  return (known.lastId = Math.max(known.lastId, known.id) + 1)
}

/** One number for all cards can have decimals. */
const pieces: Check<number> = (value) => is.whole('库存')(Math.floor(Number(is.text('库存', 20)(value))))

/** What an editor's card says of its stock: how much there is, and how much the editor found. */
export const stockFields = { stock: pieces, stockBefore: is.optional(pieces) }

interface Counted {
  stock: number
  stockBefore?: number | ''
}

/** Where the editor left it alone, what was sold meanwhile stays sold. */
export const stockNow = ({ stock, stockBefore }: Counted, current = stock) => (stock === stockBefore ? current : stock)

const keyOf = (...texts: string[]) => JSON.stringify(texts)

/**
 * Gives values and SKUs their ids. Those whose texts are the former ones keep theirs,
 * so that buyers who are choosing can go on.
 */
export function withIds(
  properties: Pick<NewSkuProperty, 'name' | 'skuPropertyValues'>[],
  cards: (Omit<StoredSku, 'id' | 'skuNum' | 'title'> & Counted)[],
  former: Variants = { skuProperty: [], skus: [] },
): Variants {
  const valueIds = new Map(
    former.skuProperty.flatMap(({ name, skuPropertyValues }) =>
      skuPropertyValues.map(({ id, propertyValue }) => [keyOf(name, propertyValue), id]),
    ),
  )
  const skus = new Map(former.skus.map((sku) => [keyOf(...sku.sku), sku]))
  const title = properties.map(({ name }) => name)
  const idOf = (name: string, value: string) => {
    const key = keyOf(name, value)
    if (!valueIds.has(key)) valueIds.set(key, nextId())
    return valueIds.get(key)!
  }
  return {
    skuProperty: properties.map(({ name, skuPropertyValues }) => ({
      id: nextId(),
      name,
      sort: 0,
      skuPropertyValues: skuPropertyValues.map(({ propertyValue }) => ({
        id: idOf(name, propertyValue),
        propertyValue,
        sort: 0,
      })),
    })),
    skus: cards.map((card) => {
      const { stockBefore: _, ...kept } = card
      const before = skus.get(keyOf(...card.sku))
      return {
        ...kept,
        stock: stockNow(card, before?.stock),
        id: before?.id ?? nextId(),
        title,
        skuNum: card.sku.map((value, place) => idOf(title[place], value)).join('-'),
      }
    }),
  }
}

/** There can be 100,000: only the one that is found is looked at as a part of its record, which takes its time. */
export const skuIn = ({ skus }: { skus: StoredSku[] }, id: number): StoredSku | undefined =>
  skus[plain(skus).findIndex((sku) => sku.id === id)]

/** What an order may buy, with its price and stock. */
export function skuOf(goodsId: Id, skuId: Id) {
  const item = goodsFor(goodsId)
  const sku = skuIn(item, Number(skuId))
  if (!sku) throw new Refusal('该规格已下架，请重新选择')
  return { item, sku }
}

/** Pieces that are sold count below 0. Those that come back may find their goods off sale, or gone. */
export function moveStock(goodsId: number, skuId: number, pieces: number) {
  const item = goods.get(goodsId)
  const sku = item && skuIn(item, skuId)
  if (pieces < 0 && (!sku || sku.stock + pieces < 0)) throw new Refusal('库存不足')
  if (sku) sku.stock += pieces
}
