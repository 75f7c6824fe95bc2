import { getShopAndRecommendGoods } from '@/api/goods-service'
import type { Id } from '@/api/records/user'
import type { ApiResponse } from '@/api/service'
import { useRecord } from '@/composables/useRecord'
import type { Shareable } from '@/lib/sharing/shareable'
import { useMe } from '@/store/me'
import { useOffer } from './useOffer'

/**
 * What somebody else's shop offers, as `useOffer` has it, and that shop. Its keeper belongs on a page of their own,
 * which `openOwn` opens.
 */
export function useOthersOffer<Offer extends { coverImage: string; shopId: number }>(
  load: (id: Id) => Promise<ApiResponse<Offer>>,
  share: (offer: Offer) => Shareable,
  openOwn: (offer: Offer) => void,
) {
  const me = useMe()
  let shopId = 0
  const shop = useRecord(() => getShopAndRecommendGoods({ shopId, userId: me.id }))
  const offer = useOffer(load, share, (found) => {
    const isOwn = me.owns(found.shopId)
    shopId = found.shopId
    if (isOwn) openOwn(found)
    else shop.refresh()
    return !isOwn
  })
  return { ...offer, shop }
}
