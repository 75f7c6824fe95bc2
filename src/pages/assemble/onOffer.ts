import type { AssembleForm } from '@/api/assemble-service'
import type { NewSkuProperty, SkuCard } from '@/api/records/goods'
import { withoutIds } from '@/lib/goods/skuCards'
import { percentOf, toCents, toYuan, type Yuan } from '@/lib/money'

interface Terms {
  percents: { cashbackProportion: number; oneDistributionProportion: number; twoDistributionProportion: number }
  days: 1 | 2
}

/** What a group buy sells, with its terms if it runs already. */
export interface OnOffer extends Partial<Terms> {
  skuProperty: NewSkuProperty[]
  cards: SkuCard[]
}

/** The cashback of each card follows its percent. */
export const withCashback = (cards: SkuCard[], percent: number) =>
  cards.map((card) => ({ ...card, preferentialPrice: toYuan(percentOf(toCents(card.originalPrice), percent)) }))

/** As it is sent. */
export const formOf = ({ skuProperty, cards, percents, days }: OnOffer & Terms): Omit<AssembleForm, 'goodsId'> => ({
  assembleUserNum: 2,
  assembleEndTime: days,
  cashbackProportion: JSON.stringify(percents.cashbackProportion),
  oneDistributionProportion: JSON.stringify(percents.oneDistributionProportion),
  twoDistributionProportion: JSON.stringify(percents.twoDistributionProportion),
  skuProperty: JSON.stringify(withoutIds(skuProperty)),
  skuInfo: JSON.stringify(
    withCashback(cards, percents.cashbackProportion).map((card) => ({
      ...card,
      preferentialPrice: card.preferentialPrice.toFixed(2),
    })),
  ),
})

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
