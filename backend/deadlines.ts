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
 * What happens to a record by itself once its time has come, unless it is gone by then. `name` is kept in the world.
 * Each record has one deadline of a kind: setting it again moves it.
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
    deadlines.rows.filter((other) => other.name === name && other.recordId === id).forEach(deadlines.remove)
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

/** One after the other, each as if it were its time: what it sets in motion may be due by now as well. */
export function meetDeadlines() {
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
}

const nextDue = () =>
  deadlines.rows
    .filter((one) => one.time <= now() && effects.has(one.name) && !failed.has(one))
    .sort((a, b) => a.time - b.time || a.id - b.id)
    .at(0)
