import { allOrNothing } from './changes'
import { asOf, now, table, type Table } from './world'

interface Deadline {
  id: number
  name: string
  recordId: number
  time: number
}

const deadlines = table<Deadline>('deadlines')
const effects = new Map<string, (recordId: number) => void>()

/**
 * What happens to a record by itself once its time has come, unless it is gone by then:
 * `const closes = deadline('orderCloses', orders, (order) => …)`, then `closes.set(order, now() + hour)`.
 * `name` is kept in the world. Each record has one deadline of a kind: setting it again moves it.
 */
export function deadline<Row extends { id: number }, Told extends keyof Row>(
  name: string,
  of: Table<Row, Told>,
  effect: (row: Row) => void,
) {
  effects.set(name, (recordId) => {
    const row = of.get(recordId)
    if (row) effect(row)
  })
  const callOff = ({ id }: Row) =>
    deadlines
      .where('recordId', id)
      .filter((other) => other.name === name)
      .forEach(deadlines.remove)
  return {
    set(row: Row, time: number) {
      callOff(row)
      deadlines.add({ name, recordId: row.id, time })
    },
    callOff,
  }
}

/** Those that failed wait for the next start, which may bring a better program. */
const failed = new WeakSet<Deadline>()

/**
 * One after the other, each as if it were its time: what it sets in motion may be due by now as well. All of them are
 * one change, of which those that fail are no part.
 */
export function meetDeadlines() {
  if (!nextDue()) return
  allOrNothing(() => {
    for (let next = nextDue(); next; next = nextDue()) {
      const { name, recordId, time } = next
      try {
        asOf(time, () =>
          allOrNothing(() => {
            deadlines.remove(next!)
            effects.get(name)!(recordId)
          }),
        )
      } catch (failure) {
        failed.add(next)
        console.error(`${name} ${recordId}`, failure)
      }
    }
  })
}

function nextDue() {
  const next = deadlines.inOrderOf('time').find((one) => effects.has(one.name) && !failed.has(one))
  return next && next.time <= now() ? next : undefined
}
