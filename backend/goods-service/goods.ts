import type { GoodsListItem } from '@/api/records/goods'
import { toYuan, type Cents } from '@/lib/money'
import { marks } from '../marks'
import { reviewed } from '../reviews'
import { shops } from '../shop-service/shops'
import { table } from '../world'

export interface StoredGoods extends Omit<GoodsListItem, 'goodsId' | 'preferentialPrice' | 'originalPrice'> {
  id: number
  preferentialPrice: Cents
  originalPrice: Cents
  shopId: number
  isOnSale: boolean
}

export const goods = table<StoredGoods>('goods', '该商品已下架')
export const goodsReview = reviewed(goods, {
  name: '商品',
  authorOf: ({ shopId }) => shops.existing(shopId).userId,
  pageOf: ({ id }) => `/pages/message/abnormalGoods?goodsId=${id}`,
})
export const collectedGoods = marks('collectedGoods')

/** As the app gets them. */
export const pricesOf = ({ preferentialPrice, originalPrice }: StoredGoods) => ({
  preferentialPrice: toYuan(preferentialPrice),
  originalPrice: toYuan(originalPrice),
})

export function goodsItem(item: StoredGoods): GoodsListItem {
  const { id, title, coverImage, salesNum, fictitiousSalesNum } = item
  return { goodsId: id, title, coverImage, ...pricesOf(item), salesNum, fictitiousSalesNum }
}
