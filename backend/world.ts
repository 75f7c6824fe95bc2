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

/** What each table's rows have while nobody has said more, by the table's name. */
const defaultsOf: Record<string, object> = {}

/** A row that was kept before its table got another field. */
function completed(name: string, row: Row): Row {
  const defaults = defaultsOf[name] ?? {}
  return Object.keys(defaults).every((field) => field in row) ? row : { ...copyForRecord(defaults), ...row }
}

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
  for (const [name, rows] of Object.entries(world.tables))
    rows.forEach((row, index) => (rows[index] = record(completed(name, row))))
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

export interface Table<Row extends { id: number }, Told extends keyof Row = keyof Row> {
  readonly rows: readonly Row[]
  get(id: number | string): Row | undefined
  /** The record that a call has asked for. */
  existing(id: number | string): Row
  /** Gives the row the next id, unless it brings its own. */
  add(row: Pick<Row, Exclude<Told, 'id'>> & Partial<Row>): Row
  remove(row: Row): void
}

/**
 * Records are plain objects: change a field and it is changed.
 * `missing` refuses whoever asks for one that is gone, with `code` where the app tells that apart.
 * `defaults` is what a row has while nobody has said more. Rows that were kept before a field was there get it, too, so
 * that each new field has its value here. New rows bring the fields named in `Told`, which are all if none is.
 */
export function table<Row extends { id: number }, Told extends keyof Row = keyof Row>(
  name: string,
  missing = '该内容已被删除',
  defaults = {} as Partial<Row> & Omit<Row, Told | 'id'>,
  code?: number,
): Table<Row, Told> {
  defaultsOf[name] = defaults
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
    existing(id) {
      const row = get(id)
      if (!row) throw new Refusal(missing, code)
      return row
    },
    add(row) {
      rowsChange()
      const last = world.lastIds[name] ?? Math.max(1000, ...rows().map((other) => other.id))
      const id = row.id ?? last + 1
      world.lastIds[name] = Math.max(last, id)
      // What it is made of may belong to another record.
      const added = record(copyForRecord({ ...defaults, ...row, id }) as unknown as Row)
      rows().push(added)
      byId().set(id, added)
      return added
    },
    remove(row) {
      const index = rows().indexOf(row)
      if (index < 0) return
      rowsChange()
      rows().splice(index, 1)
      byId().delete(row.id)
    },
  }
}
