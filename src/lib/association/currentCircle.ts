import type { Circle } from '@/api/records/circle'
import { storage } from '@/lib/storage'

/** From now on the pages that belong to a community are about this one. They take it once, when they load. */
export function enterCircle(circle: Circle) {
  storage.set('circleDetail', circle)
  storage.set('qzid', circle.groupLeaderUserId)
}

export const currentCircle = () => storage.get('circleDetail')
