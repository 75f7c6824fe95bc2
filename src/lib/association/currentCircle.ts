import type { Circle } from '@/api/records/circle'
import type { Id } from '@/api/records/user'
import { storage } from '@/lib/storage'

/** From now on the pages that belong to a community are about this one. They take it once, when they load. */
export function enterCircle(circle: Circle) {
  storage.set('circleDetail', circle)
  storage.set('qzid', circle.groupLeaderUserId)
}

/** The community that was opened last, as it was then. */
export const currentCircle = () => storage.get('circleDetail')

/** The id of the community that was opened last; 0 on a phone that has opened none: `CirclePage` says so. */
export const currentCircleId = () => currentCircle()?.id ?? 0

/** What a page has saved shows at once on the others. Another community may have been opened meanwhile. */
export function changeCircle(circleId: Id, change: Partial<Circle>) {
  const circle = currentCircle()
  if (circle?.id === Number(circleId)) enterCircle({ ...circle, ...change })
}
