import { beforeChange, copyForRecord, copyOf, plain, record } from './changes'
import { Refusal } from './reply'

interface Row {
  id: number
}

/** All that the backend knows. Slices reach it through their tables. */
export interface World {
  /** How far the clock has been moved, in milliseconds. */
  clockShift: number
  tables: Record<string, Row[]>
  /** An id is given once, also when its row has been removed. */
  lastIds: Record<string, number>
}

const emptyWorld: World = { clockShift: 0, tables: {}, lastIds: {} }

let world: World
/** Each table's rows by their ids, once somebody has asked for one. */
let indexes: Record<string, Map<number, Row>>

/** Goes on with `kept`, which belongs to nobody else. */
export function enterWorld(kept: Partial<World> = {}) {
  const before = world
  beforeChange(enterWorld, () => () => {
    world = before
    indexes = {}
  })
  world = { ...structuredClone(emptyWorld), ...kept }
  indexes = {}
  for (const rows of Object.values(world.tables)) rows.forEach((row, index) => (rows[index] = record(row)))
}
enterWorld()

/** Forgets everything, then lets `fill` tell the new world, as of `time`. */
export function startWorld(fill: () => void, time?: number) {
  enterWorld()
  moveClock(time)
  fill()
}

export const worldAsText = () =>
  JSON.stringify({
    ...world,
    tables: Object.fromEntries(Object.entries(world.tables).map(([name, rows]) => [name, rows.map(plain)])),
  })

/** The time while something takes effect that was due then. */
let due: number | undefined

export const now = () => due ?? Date.now() + world.clockShift

/** What `run` does is dated `time`. */
export function asOf(time: number, run: () => void) {
  due = time
  try {
    run()
  } finally {
    due = undefined
  }
}

export function moveClock(time = Date.now()) {
  const moved = world
  const { clockShift } = moved
  beforeChange(moved, () => () => (moved.clockShift = clockShift))
  moved.clockShift = time - Date.now()
}

export const hour = 3_600_000
export const day = 24 * hour

export type Table<Row extends { id: number }> = ReturnType<typeof table<Row>>

/**
 * Records are plain objects: change a field and it is changed.
 * `missing` refuses whoever asks for one that is gone, with `code` where the app tells that apart.
 */
export function table<Row extends { id: number }>(name: string, missing = '该内容已被删除', code?: number) {
  const rows = () => (world.tables[name] ??= []) as Row[]
  const byId = () => (indexes[name] ??= new Map(rows().map((row) => [row.id, row]))) as Map<number, Row>
  const get = (id: number | string) => byId().get(Number(id))
  const rowsChange = () =>
    beforeChange(rows(), () => {
      const restore = copyOf(rows())
      return () => {
        restore()
        delete indexes[name]
      }
    })
  return {
    get rows(): readonly Row[] {
      return rows()
    },
    get,
    /** The record that a call has asked for. */
    existing(id: number | string) {
      const row = get(id)
      if (!row) throw new Refusal(missing, code)
      return row
    },
    /** Gives the row the next id, unless it brings its own. */
    add(row: Omit<Row, 'id'> & { id?: number }) {
      rowsChange()
      const last = world.lastIds[name] ?? Math.max(1000, ...rows().map((other) => other.id))
      const id = row.id ?? last + 1
      world.lastIds[name] = Math.max(last, id)
      // What it is made of may belong to another record.
      const added = record(copyForRecord({ ...row, id }) as Row)
      rows().push(added)
      byId().set(id, added)
      return added
    },
    remove(row: Row) {
      const index = rows().indexOf(row)
      if (index < 0) return
      rowsChange()
      rows().splice(index, 1)
      byId().delete(row.id)
    },
  }
}
