import type { Shop } from '@/api/records/shop'
import { table } from '../world'

interface StoredShop extends Omit<Shop, 'shopId' | 'isShopCollection'> {
  id: number
}

export const shops = table<StoredShop>('shops')
