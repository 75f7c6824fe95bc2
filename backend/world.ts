import { existsSync, mkdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs'
import { dirname } from 'node:path'
import { Refusal } from './reply'

/** All that the backend knows. Slices reach it through their tables. */
interface World {
  /** How far the clock has been moved, in milliseconds. */
  clockShift: number
  tables: Record<string, { id: number }[]>
  /** An id is given once, also when its row has been removed. */
  lastIds: Record<string, number>
}

const emptyWorld = (): World => ({ clockShift: 0, tables: {}, lastIds: {} })

let world = emptyWorld()
let file: string | undefined

export const now = () => Date.now() + world.clockShift

export const moveClock = (time = Date.now()) => {
  world.clockShift = time - Date.now()
}

export const hour = 3_600_000
export const day = 24 * hour

/** Records are plain objects: change a field and it is changed. `missing` refuses whoever asks for one that is gone. */
export function table<Row extends { id: number }>(name: string, missing = '该内容已被删除') {
  const rows = () => (world.tables[name] ??= []) as Row[]
  const get = (id: number | string) => rows().find((row) => row.id === Number(id))
  return {
    get rows() {
      return rows()
    },
    get,
    /** The record that a call has asked for. */
    existing(id: number | string) {
      const row = get(id)
      if (!row) throw new Refusal(missing)
      return row
    },
    /** Gives the row the next id, unless it brings its own. */
    add(row: Omit<Row, 'id'> & { id?: number }) {
      const last = world.lastIds[name] ?? Math.max(1000, ...rows().map((other) => other.id))
      const id = row.id ?? last + 1
      world.lastIds[name] = Math.max(last, id)
      const added = { ...row, id } as Row
      rows().push(added)
      return added
    },
    remove: (row: Row) => void rows().splice(rows().indexOf(row), 1),
  }
}

/** Forgets everything, then lets `fill` tell the new world, as of `time`. */
export function startWorld(fill: () => void, time?: number) {
  world = emptyWorld()
  moveClock(time)
  fill()
  saveSoon()
}

/** Goes on where the last run stopped. False: there is nothing to go on with. */
export function openWorld(path: string) {
  try {
    if (existsSync(path)) world = { ...emptyWorld(), ...JSON.parse(readFileSync(path, 'utf8')) }
  } catch {
    console.error(`${path} is damaged and stays as it is; nothing of this run is kept. FRESH=1 replaces it.`)
    return false
  }
  keepWorld(path)
  return Object.keys(world.tables).length > 0
}

/** Every change from now on goes to this file. */
export const keepWorld = (path: string) => {
  file = path
}

let pending: NodeJS.Timeout | undefined

/** Written whole under another name first, so that a crash leaves the old file. */
export function saveSoon() {
  if (!file || pending) return
  const path = file
  pending = setTimeout(() => {
    pending = undefined
    mkdirSync(dirname(path), { recursive: true })
    writeFileSync(`${path}.new`, JSON.stringify(world))
    renameSync(`${path}.new`, path)
  }, 200)
}
