import type { AppraiseEnclosure } from '@/api/records/order'
import { table } from '../world'

interface StoredAppraise {
  id: number
  goodsId: number
  userId: number
  /** 0 to 5. */
  starRating: number
  content: string
  enclosures: AppraiseEnclosure[]
  /** The SKU that was bought, in words. */
  attributesDesc: string
  time: number
}

export const goodsAppraises = table<StoredAppraise>('goodsAppraises')
