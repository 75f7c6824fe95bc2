import { onShow } from '@dcloudio/uni-app'
import { hear, type Events } from '@/app/events'
import { openPage } from '@/app/navigation'
import type { PermissionRequest } from '@/composables/permission'
import { findPosition } from './findPosition'

/** Lets the user choose a place on the map, which opens where the phone is. Without a position nothing happens. */
export function usePlacePicker(chosen: (place: Events['chooseLocation']) => unknown, permission?: PermissionRequest) {
  /** Other open pages choose places too. */
  let isAsking = false
  onShow(() => (isAsking = false))
  hear('chooseLocation', (place) => isAsking && chosen(place))

  return async () => {
    const here = await findPosition(permission)
    if (!here) return
    isAsking = true
    openPage('/pages/card/mapSearch', { ...here })
  }
}
