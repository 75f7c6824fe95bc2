import type { Events } from '@/app/events'
import { useAction } from '@/composables/useAction'
import { usePageChoice } from '@/composables/usePageChoice'
import { findPosition } from '@/lib/phone/findPosition'
import type { PermissionRequest } from '@/lib/phone/permission'

/** Lets the user choose a place on the map, which opens where the phone is. Without a position nothing happens. */
export function usePlacePicker(chosen: (place: Events['chooseLocation']) => unknown, permission?: PermissionRequest) {
  const openMap = usePageChoice('chooseLocation', chosen)

  // Phones take a while to find themselves: the user may tap again meanwhile.
  return useAction(async () => {
    const position = await findPosition(permission)
    if (position) openMap('/pages/card/mapSearch', { ...position })
  }).run
}
