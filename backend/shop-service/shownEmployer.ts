import type { ShopStaffSupplierInfo } from '@/api/records/shop'
import { only } from '../reply'
import type { User } from '../user-service/users'
import type { StoredShop } from './shops'
import { staffOf } from './staff'
import { hasApplied } from './staffApplications'

/** A shop as those see it who work there, or would like to. */
export const shownEmployer = (shop: StoredShop, viewer?: User): ShopStaffSupplierInfo => ({
  ...only(shop, 'id', 'shopName', 'logo', 'shopownerCommission', 'clerkCommission'),
  shopId: shop.id,
  staffNum: staffOf(shop).length,
  applyStatus: hasApplied(viewer, shop.id) ? 1 : 0,
})
