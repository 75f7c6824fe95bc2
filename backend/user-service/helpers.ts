import type { PersonnelUser } from '@/api/records/album'
import { users, type User } from './users'

/** Somebody in the lists of those who help with an album or an activity. */
export const helperRow = ({ id: userId, face, name: userName }: User): PersonnelUser => ({ userId, face, userName })

/** Whom these ids name, most often first. */
export function mostFrequent(ids: number[]) {
  const counts = new Map<number, number>()
  for (const id of ids) counts.set(id, (counts.get(id) ?? 0) + 1)
  return [...counts]
    .sort(([, a], [, b]) => b - a)
    .map(([id]) => users.existing(id))
    .filter(({ phone }) => phone)
}
