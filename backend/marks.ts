import type { TakeBack } from '@/api/records/common'
import type { Switch } from '@/api/records/user'
import { plain } from './changes'
import { checked, is } from './checks'
import { now, table } from './world'

interface Marked {
  id: number
  /** When each user did it, by user id. */
  by: Record<number, number>
  /** People whom the demo world doesn't know by name. */
  strangers: number
}

type Thing = { id: number }
type Person = { id: number }

/**
 * Who likes, collects, follows or has seen what, and how many do: `const journalLikes = marks('journalLikes')`, then
 * `journalLikes.edit(journal, user, fields)` in the call that likes.
 */
export function marks(name: string) {
  const things = table<Marked>(name)
  const marksOf = ({ id }: Thing) => things.get(id) ?? things.add({ id, by: {}, strangers: 0 })

  return {
    /** Nothing changes the second time. */
    add: (thing: Thing, { id }: Person) => void (marksOf(thing).by[id] ??= now()),
    remove: (thing: Thing, { id }: Person) => void delete marksOf(thing).by[id],
    /** As the calls ask for it that set a mark or take it back. */
    edit(thing: Thing, person: Person, fields: { type: TakeBack }) {
      const { type } = checked(fields, { type: is.oneOf([0, 1]) })
      this[type === 0 ? 'add' : 'remove'](thing, person)
    },
    addStrangers: (thing: Thing, count: number) => void (marksOf(thing).strangers += count),

    has: ({ id }: Thing, person?: Person): Switch => (person && things.get(id)?.by[person.id] ? 1 : 0),
    count({ id }: Thing) {
      const { by = {}, strangers = 0 } = plain(things.get(id)) ?? {}
      return strangers + Object.keys(by).length
    },
    /** Who has marked it, the latest first; strangers have no name. */
    who: ({ id }: Thing) =>
      Object.entries(plain(things.get(id))?.by ?? {})
        .map(([userId, time]) => ({ userId: Number(userId), time }))
        .sort((a, b) => b.time - a.time),
    /** The ids of what somebody has marked, the latest first. */
    of: (person: Person) =>
      things.rows
        .map(plain)
        .filter(({ by }) => by[person.id])
        .sort((a, b) => b.by[person.id] - a.by[person.id])
        .map(({ id }) => id),
  }
}
