import { onShow } from '@dcloudio/uni-app'
import { hear, type Events } from '@/app/events'
import { hereNow, openPage } from '@/app/navigation'
import type { PermissionRequest } from '@/lib/phone/permission'
import { useAction } from '@/composables/useAction'
import { findPosition } from '@/lib/phone/findPosition'

/** Lets the user choose a place on the map, which opens where the phone is. Without a position nothing happens. */
export function usePlacePicker(chosen: (place: Events['chooseLocation']) => unknown, permission?: PermissionRequest) {
  /** Other open pages choose places too. */
  let isAsking = false
  onShow(() => (isAsking = false))
  hear('chooseLocation', (place) => isAsking && chosen(place))

  // Phones take a while to find themselves: the user may tap again or leave meanwhile.
  return useAction(async () => {
    const isHere = hereNow()
    const position = await findPosition(permission)
    if (!position || !isHere()) return
    isAsking = true
    openPage('/pages/card/mapSearch', { ...position })
  }).run
}
