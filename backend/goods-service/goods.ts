import type { GoodsListItem } from '@/api/records/goods'
import { table } from '../world'

export interface StoredGoods extends Omit<GoodsListItem, 'goodsId'> {
  id: number
  shopId: number
  isOnSale: boolean
}

export const goods = table<StoredGoods>('goods')
