import { beforeChange, copied, type Kept } from './changes'
import { noteMentions } from './mentions'
import { Refusal } from './reply'
import { Rows, type Row } from './rows'

/** All that the backend knows. Areas reach it through their tables. */
class World implements Kept {
  /** How far the clock has been moved, in milliseconds. */
  clockShift = 0
  private tables = new Map<string, Rows>()

  rowsOf(name: string) {
    let rows = this.tables.get(name)
    if (!rows) this.tables.set(name, (rows = new Rows(name)))
    return rows
  }

  write: Kept['write'] = (store) => store.put(['', 0], String(this.clockShift))
}

let world = new World()

/** What each table's rows have while nobody has said more, by the table's name. */
const defaultsOf: Record<string, object> = {}

/** A row that was kept before its table got another field. */
function completed(name: string, row: Row): Row {
  const defaults = defaultsOf[name] ?? {}
  return Object.keys(defaults).every((field) => field in row) ? row : { ...copied(defaults), ...row }
}

/** Goes on with what the store has, in its order. */
export function readWorld(stored: Iterable<{ key: [table: string, place: number]; value: string }>) {
  world = new World()
  for (const { key, value } of stored) {
    const [name, place] = key
    const told = JSON.parse(value)
    noteMentions(value)
    if (!name) world.clockShift = told
    else if (!place) world.rowsOf(name).lastId = told
    else world.rowsOf(name).take(completed(name, told), place)
  }
}

/** Forgets everything, then lets `fill` tell the new world, as of `time`. */
export function startWorld(fill: () => void, time?: number) {
  const before = world
  beforeChange({ write: (store) => store.clear() }, {}, () => () => void (world = before))
  world = new World()
  moveClock(time)
  fill()
}

/** The time while something takes effect that was due then. */
let due: number | undefined

/** The world's time, which staff can move; never `Date.now()`. */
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

/** Moves the clock, and has everything happen that falls due on the way. */
export function moveClock(time = Date.now()) {
  const moved = world
  const { clockShift } = moved
  beforeChange(moved, moved, () => () => (moved.clockShift = clockShift))
  moved.clockShift = time - Date.now()
}

/** In milliseconds. */
export const hour = 3_600_000
/** In milliseconds. */
export const day = 24 * hour

export interface Table<Row extends { id: number }, Told extends keyof Row = keyof Row> {
  /** In order of their arrival. */
  readonly rows: readonly Row[]
  get(id: number | string): Row | undefined
  /** The record that a call has asked for. */
  existing(id: number | string): Row
  /** The rows with this value in that field, in order of their arrival, found without a look at all others. */
  where<Field extends keyof Row>(field: Field, value: Row[Field]): Row[]
  /** All rows, those with the smallest number in that field first. */
  inOrderOf(field: keyof Row): readonly Row[]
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
  const known = () => world.rowsOf(name)
  const get = (id: number | string) => known().byId.get(Number(id)) as Row | undefined
  return {
    get rows() {
      return known().all as Row[]
    },
    get,
    existing(id) {
      const row = get(id)
      if (!row) throw new Refusal(missing, code)
      return row
    },
    where: (field, value) => known().where(String(field), value) as Row[],
    inOrderOf: (field) => known().inOrderOf(String(field)) as Row[],
    add: (row) => known().add({ ...defaults, ...row }) as Row,
    remove: (row) => known().remove(row),
  }
}
