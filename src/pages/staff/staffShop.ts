import type { ShopStaffSupplierInfo, ShopTeamInfo } from '@/api/records/shop'
import type { ApiResponse } from '@/api/service'
import { getShopStaffSupplierInfo, getShopTeamInfoData } from '@/api/shop-service'
import { storage } from '@/lib/storage'
import { useMe } from '@/store/me'

/**
 * The shop that a staff page works on: the viewer's own, else the one that they work for. The me tab and the staff home
 * have just renewed the record it is read from; the user record may still say 0 for somebody just taken on.
 */
export function staffShopId(center = storage.get('personalData') ?? useMe().user) {
  return ownShopId(center) || center?.subjectionShopId || 0
}

/** Not every backend tells it with the figures of the "me" tab. */
export const ownShopId = (center?: { shopId?: number }) => center?.shopId ?? useMe().user?.shopId

/** What stands at the head of a staff page: the viewer's team, or else the shop. */
export function loadShopDetail(): Promise<ApiResponse<ShopStaffSupplierInfo | ShopTeamInfo>> {
  const [shopId, shopTeamId] = [staffShopId(), storage.get('personalData')?.shopTeamId]
  return shopTeamId ? getShopTeamInfoData({ shopId, shopTeamId }) : getShopStaffSupplierInfo({ shopId })
}
