import { storage } from '@/lib/storage'

/**
 * The shop that a staff page works on: the viewer's own, else the one that they work for. The me tab and the staff home
 * have just renewed the record it is read from; the user record may still say 0 for somebody just taken on.
 */
export function staffShopId(center = storage.get('personalData')) {
  return center?.shopId || center?.subjectionShopId || 0
}
