import type { NewSkuProperty, SkuCard } from '@/api/records/goods'
import type { Yuan } from '@/lib/money'

/** What a group buy sells, with its terms if it runs already. */
export interface OnOffer {
  skuProperty: NewSkuProperty[]
  cards: SkuCard[]
  percents?: { cashbackProportion: number; oneDistributionProportion: number; twoDistributionProportion: number }
  days?: 1 | 2
}

/** A group buy has one price for each SKU; goods have two. */
export const cardsAt = <Sku extends Pick<SkuCard, 'title' | 'sku' | 'img' | 'stock'>>(
  skus: Sku[],
  priceOf: (sku: Sku) => Yuan,
) =>
  skus.map((each): SkuCard => {
    const { title, sku, img, stock } = each
    const price = { preferentialPrice: 0 as Yuan, originalPrice: priceOf(each) }
    return { title, sku, ...price, img, stock, stockBefore: stock, preferentialMaxlength: -1, originalMaxlength: -1 }
  })
