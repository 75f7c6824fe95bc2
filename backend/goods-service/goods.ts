import type { GoodsListItem } from '@/api/records/goods'
import { toYuan, type Cents } from '@/lib/money'
import { table } from '../world'

export interface StoredGoods extends Omit<GoodsListItem, 'goodsId' | 'preferentialPrice' | 'originalPrice'> {
  id: number
  preferentialPrice: Cents
  originalPrice: Cents
  shopId: number
  isOnSale: boolean
}

export const goods = table<StoredGoods>('goods')

/** As the app gets them. */
export const pricesOf = ({ preferentialPrice, originalPrice }: StoredGoods) => ({
  preferentialPrice: toYuan(preferentialPrice),
  originalPrice: toYuan(originalPrice),
})
