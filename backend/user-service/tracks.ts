import { dayOf } from '../time'
import { now, table } from '../world'
import type { User } from './users'

/** Who has looked at somebody's card, once a day, oldest first. */
export const tracks = table<{ id: number; ownerId: number; visitorId: number; time: number; isRead: boolean }>(
  'cardTracks',
)

/** Somebody's visit shows among the owner's visitors. */
export function leaveTrack(owner: User, visitor?: User) {
  if (!visitor || visitor.id === owner.id) return
  const isKnown = tracks
    .where('ownerId', owner.id)
    .some(({ visitorId, time }) => visitorId === visitor.id && dayOf(time) === dayOf(now()))
  if (!isKnown) tracks.add({ ownerId: owner.id, visitorId: visitor.id, time: now(), isRead: false })
}

/** Somebody's visitors, the latest first. */
export const tracksOf = ({ id }: { id: number }) => tracks.where('ownerId', id).reverse()
