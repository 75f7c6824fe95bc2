/*
 * Keeps the goods of all shops, decides who may see them, and shapes them for the app. `goodsFor`
 * guards access to a single item, while `onSale` and `recommended` pick what a shop shows. Amounts
 * are stored in cents and become yuan only on the way out, in `pricesOf` and `wholeGoods`. Closing
 * an account takes its goods off sale but keeps their records.
 */
import type { Goods, GoodsSku } from '@/api/records/goods'
import type { Id } from '@/api/records/user'
import { toYuan, type Cents } from '@/lib/money'
import { plain } from '../changes'
import { marks } from '../marks'
import { Refusal } from '../reply'
import { reviewed } from '../reviews'
import { shops } from '../shop-service/shops'
import { whenClosed } from '../user-service/closing'
import type { User } from '../user-service/users'
import { table } from '../world'
import { categoryName, goodsServices } from './catalogue'

/**
 * Goods and each of their SKUs carry a pair of these, in cents.
 */
interface Prices {
  preferentialPrice: Cents
  originalPrice: Cents
}

/**
 * The app's SKU with its two prices replaced by amounts in cents, so the two types can't be mixed
 * up unnoticed.
 */
export interface StoredSku extends Prices, Omit<GoodsSku, keyof Prices> {}

export interface StoredGoods
  extends
    Prices,
    Pick<Goods, 'shopId' | 'title' | 'coverImage' | 'coverVideo' | 'trundleImage' | 'details' | 'goodsClassifyId'>,
    Pick<Goods, 'skuProperty' | 'paramJson' | 'salesNum' | 'fictitiousSalesNum'> {
  id: number
  skus: StoredSku[]
  /** 5: may be paid on delivery. */
  serviceIds: number[]
  /**
   * In cents too, but outside `Prices`, so `pricesOf` doesn't convert it and `wholeGoods` has to.
   */
  frankingPrice: Cents
  isOnSale: boolean
  isRecommended: boolean
}

/**
 * Shared by the table and `goodsFor`, so that the app gets one code for goods that are missing and
 * goods off sale.
 */
const gone = 1015
/**
 * The second type argument names the fields that new goods must bring; the others have the
 * defaults below. A new field belongs in one of the two places.
 */
export const goods = table<
  StoredGoods,
  keyof Prices | 'shopId' | 'title' | 'coverImage' | 'trundleImage' | 'skuProperty' | 'skus'
>(
  'goods',
  '该商品已下架',
  {
    coverVideo: '',
    details: null,
    goodsClassifyId: 0,
    paramJson: [],
    serviceIds: [],
    frankingPrice: 0,
    salesNum: 0,
    fictitiousSalesNum: 0,
    isOnSale: true,
    isRecommended: false,
  },
  gone,
)
export const goodsReview = reviewed(goods, {
  name: '商品',
  // Goods store no user of their own, so their author is whoever owns the shop.
  authorOf: ({ shopId }) => shops.existing(shopId).userId,
  pageOf: ({ id }) => `/pages/message/abnormalGoods?goodsId=${id}`,
})
export const collectedGoods = marks('collectedGoods')

/** For everyone while they are on sale; their owner also sees what is held back or off sale. */
export function goodsFor(id: Id, viewer?: User) {
  const item = goodsReview.existing(id, viewer)
  // A visitor has no id, and undefined equals no owner's id, so visitors are refused like any
  // other stranger.
  if (!item.isOnSale && shops.existing(item.shopId).userId !== viewer?.id) throw new Refusal('该商品已下架', gone)
  return item
}

/** What a shop sells now, the latest first. */
export const onSale = (shopId: Id) =>
  goods
    .where('shopId', Number(shopId))
    .filter(({ isOnSale }) => isOnSale)
    .reverse()
/** What a shop puts first. */
export const recommended = (shopId: Id) => onSale(shopId).filter(({ isRecommended }) => isRecommended)

whenClosed(({ id }) => {
  const own = shops.where('userId', id).flatMap((shop) => onSale(shop.id))
  // The recommendation is cleared as well, or goods put back on sale would be recommended again at
  // once.
  own.forEach((item) => Object.assign(item, { isOnSale: false, isRecommended: false }))
})

/** As the app gets them. */
export const pricesOf = ({ preferentialPrice, originalPrice }: Prices) => ({
  preferentialPrice: toYuan(preferentialPrice),
  originalPrice: toYuan(originalPrice),
})

/** Goods as lists show them. */
export function goodsItem(item: StoredGoods) {
  // Some pages list all that a shop sells.
  const known = plain(item)
  const { id, title, coverImage, salesNum, fictitiousSalesNum } = known
  // Picks fields by name, so stored details such as serviceIds stay out of lists.
  return { goodsId: id, title, coverImage, ...pricesOf(known), salesNum, fictitiousSalesNum }
}

/** Goods with all their variants, as this viewer gets them. */
export function wholeGoods(item: StoredGoods, viewer?: User): Omit<Goods, 'vipLevel'> {
  const { shopId, coverVideo, trundleImage, details, goodsClassifyId, skuProperty, paramJson } = item
  // In every SKU the result of `pricesOf` is spread last, so that yuan overwrite the cents of the
  // same names: 8900 goes out as 89. In the other order the app would get cents.
  return {
    ...goodsItem(item),
    shopId,
    coverVideo,
    trundleImage,
    details,
    goodsClassifyId,
    skuProperty,
    paramJson,
    goodsClassifyName: categoryName(goodsClassifyId),
    goodsInfoSkuListVos: plain(item.skus).map((sku) => ({ ...sku, ...pricesOf(sku) })),
    serviceClassfiys: goodsServices.filter(({ id }) => item.serviceIds.includes(id)),
    frankingPrice: toYuan(item.frankingPrice),
    isCollection: collectedGoods.has(item, viewer),
  }
}
