import { beforeChange, copied, Noticing, ownerOf, type Kept, type Store } from './changes'

export interface Row {
  id: number
}

type Compare = (one: Row, other: Row) => number

const entryOf = (row: Row) => ownerOf(row) as Entry
const byArrival: Compare = (one, other) => entryOf(one).place - entryOf(other).place

/** Where the row stands in a sorted list, or would stand. */
function placeIn(rows: Row[], row: Row, compare: Compare) {
  let [from, to] = [0, rows.length]
  while (from < to) {
    const middle = (from + to) >> 1
    if (compare(rows[middle], row) < 0) from = middle + 1
    else to = middle
  }
  return from
}

/** A row and its place among all that have ever come. */
class Entry extends Noticing {
  isThere = true

  constructor(
    readonly rows: Rows,
    readonly place: number,
    readonly row: Row,
  ) {
    super(row)
  }

  fieldChanges(field?: string) {
    this.rows.forget(field)
  }

  write(store: Store) {
    const { name, lastId } = this.rows
    if (this.isThere) return store.put([name, this.place], JSON.stringify(this.row))
    store.remove([name, this.place])
    if (this.row.id === lastId) this.rows.write(store)
  }
}

/** The rows of one table, in order of their arrival, and the ways to find them. */
export class Rows implements Kept {
  readonly all: Row[] = []
  readonly byId = new Map<number, Row>()
  /** An id is given once, also when its row has been removed. */
  lastId = 1000
  private lastPlace = 0

  /** Once somebody has asked: the rows with each value of a field, and all rows in order of a field. */
  private groups = new Map<string, Map<unknown, Row[]>>()
  private orders = new Map<string, Row[]>()

  constructor(readonly name: string) {}

  write(store: Store) {
    store.put([this.name, 0], String(this.lastId))
  }

  /** A row that the store knows. */
  take(row: Row, place: number) {
    const record = new Entry(this, place, row).record as Row
    this.all.push(record)
    this.noteId(record)
    this.lastPlace = place
  }

  add(told: Partial<Row>) {
    // What it is made of may belong to another record.
    const row = copied({ ...told, id: told.id ?? this.lastId + 1 })
    const entry = new Entry(this, ++this.lastPlace, row)
    const record = entry.record as Row
    beforeChange(entry, {}, () => () => this.takeOut(record))
    this.putIn(record)
    return record
  }

  remove(row: Row) {
    const entry = entryOf(row)
    if (entry?.rows !== this || !entry.isThere) return
    beforeChange(entry, {}, () => () => this.putIn(row))
    this.takeOut(row)
  }

  where(field: string, value: unknown) {
    let groups = this.groups.get(field)
    if (!groups) {
      groups = new Map()
      for (const row of this.all) groupIn(groups, valueOf(row, field)).push(row)
      this.groups.set(field, groups)
    }
    return [...(groups.get(value) ?? [])]
  }

  inOrderOf(field: string): readonly Row[] {
    let rows = this.orders.get(field)
    if (!rows) this.orders.set(field, (rows = [...this.all].sort(by(field))))
    return rows
  }

  /** A field has another value somewhere, or any field. */
  forget(field?: string) {
    for (const known of [this.groups, this.orders]) {
      if (field) known.delete(field)
      else known.clear()
    }
  }

  private noteId(row: Row) {
    this.byId.set(row.id, row)
    this.lastId = Math.max(this.lastId, row.id)
  }

  private putIn(row: Row) {
    for (const [rows, compare] of this.listsWith(row)) rows.splice(placeIn(rows, row, compare), 0, row)
    this.noteId(row)
    entryOf(row).isThere = true
  }

  private takeOut(row: Row) {
    for (const [rows, compare] of this.listsWith(row)) rows.splice(placeIn(rows, row, compare), 1)
    if (this.byId.get(row.id) === row) this.byId.delete(row.id)
    entryOf(row).isThere = false
  }

  private *listsWith(row: Row): Iterable<[Row[], Compare]> {
    yield [this.all, byArrival]
    for (const [field, groups] of this.groups) yield [groupIn(groups, valueOf(row, field)), byArrival]
    for (const [field, rows] of this.orders) yield [rows, by(field)]
  }
}

const valueOf = (row: Row, field: string) => entryOf(row).row[field as keyof Row]

const by =
  (field: string): Compare =>
  (one, other) =>
    valueOf(one, field) - valueOf(other, field) || byArrival(one, other)

function groupIn(groups: Map<unknown, Row[]>, value: unknown) {
  let rows = groups.get(value)
  if (!rows) groups.set(value, (rows = []))
  return rows
}
