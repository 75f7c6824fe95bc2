import type { Circle } from '@/api/records/circle'
import type { Id } from '@/api/records/user'
import { inFront } from '@/app/actingPage'
import { storage } from '@/lib/storage'

/** The community that was opened last is kept: its pages show it at once, and links without a community open it. */
export const keepCircle = (circle: Circle) => void inFront(() => storage.set('circleDetail', circle))

/** The community that was opened last, as it was then; with a `circleId`, only if it is this one. */
export function lastCircle(circleId?: Id) {
  const circle = storage.get('circleDetail')
  return circleId === undefined || Number(circle?.id) === Number(circleId) ? circle : undefined
}

/** What a page has saved shows at once on the others. Another community may have been opened meanwhile. */
export function changeCircle(circleId: Id, change: Partial<Circle>) {
  const circle = lastCircle(circleId)
  if (circle) storage.set('circleDetail', { ...circle, ...change })
}
