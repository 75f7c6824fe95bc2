import { onLoad } from '@dcloudio/uni-app'
import { ref } from 'vue'
import { getCircleDetails } from '@/api/circle-service'
import type { Circle } from '@/api/records/circle'
import type { Id } from '@/api/records/user'
import { useRecord } from '@/composables/useRecord'
import { lastCircle } from '@/lib/association/lastCircle'

/**
 * The id of the community that a page is about: its address names it, whatever else is opened meanwhile. A link without one
 * is about the community that was opened last; 0 on a phone that has opened none: `CirclePage` says so.
 */
export function useCircleId() {
  const circleId = ref<Id>(0)
  onLoad((query) => void (circleId.value = query?.circleId || (lastCircle()?.id ?? 0)))
  return circleId
}

/** The same with its record, for which `CirclePage` waits. */
export function useCircle(arrived?: (circle: Circle) => unknown) {
  const circleId = useCircleId()
  const circle = useRecord(async () => {
    const known = lastCircle(circleId.value)
    return known ? { code: 0, message: '', data: known } : getCircleDetails({ circleId: circleId.value })
  }, arrived)
  onLoad(() => void (circleId.value && circle.refresh()))
  return { circleId, circle }
}
