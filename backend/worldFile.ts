import { spawnSync } from 'node:child_process'
import { chmodSync, closeSync, constants, mkdirSync, openSync, readdirSync, rmSync, statSync } from 'node:fs'
import { join } from 'node:path'
import { open, TransactionFlags, type RootDatabase } from 'lmdb'
import { keepChanges, saveLoose, type Kept } from './changes'
import { noteMentions } from './mentions'
import { readWorld } from './world'

type Key = [table: string, place: number]

let store: RootDatabase<string, Key> | undefined

/** What is written outlives the server at once, and the machine a moment later: nobody waits for the disk. */
const withoutFlush = TransactionFlags.ABORTABLE | TransactionFlags.SYNCHRONOUS_COMMIT | TransactionFlags.NO_SYNC_FLUSH

function write(changed: Iterable<Kept>) {
  const writeAll = () => {
    for (const one of changed)
      one.write({
        put(key, json) {
          noteMentions(json)
          store?.putSync(key, json)
        },
        remove: (key) => store?.removeSync(key),
        clear: () => store?.clearSync(),
      })
  }
  if (store) store.transactionSync(writeAll, withoutFlush)
  else writeAll()
}
keepChanges(write)

/**
 * Keeps every change from now on in this folder, and goes on where the last run has stopped there. False: there is
 * nothing to go on with.
 */
export function openWorld(folder: string) {
  const file = join(folder, 'records.mdb')
  try {
    store = open({ path: file, noSubdir: true, encoding: 'string' })
    // They tell of identity cards.
    for (const path of [file, `${file}-lock`]) chmodSync(path, 0o600)
    refuseIfCutOff(store, file)
    const isKnown = store.doesExist(['', 0])
    if (isKnown) readWorld(store.getRange() as Iterable<{ key: Key; value: string }>)
    return isKnown
  } catch (failure) {
    console.error(`${folder} is damaged and stays as it is; nothing of this run is kept. FRESH=1 replaces it.`, failure)
    store = undefined
    return false
  }
}

/** To read behind the end of the file would end the server without a word. */
function refuseIfCutOff(records: RootDatabase, file: string) {
  const { lastPageNumber, pageSize } = records.getStats() as { lastPageNumber: number; pageSize: number }
  if (statSync(file).size < (lastPageNumber + 1) * pageSize) throw new Error(`The end of ${file} is missing`)
}

/** Another run of the backend goes on from here: this one writes no more. */
export function leaveWorld() {
  saveLoose()
  void store?.close()
  store = undefined
  if (lock !== undefined) closeSync(lock)
  lock = undefined
}

/** Two servers would write into each other's world: where one has `world`, the next gets `world.2`. */
export function ownFolder(path: string, fresh = false) {
  for (let count = 1; ; count++) {
    const own = count === 1 ? path : `${path}.${count}`
    mkdirSync(own, { recursive: true, mode: 0o700 })
    lock = lockOn(join(own, 'lock'))
    if (lock === undefined) continue
    const former = fresh ? readdirSync(own).filter((name) => name !== 'lock') : []
    for (const old of former) rmSync(join(own, old), { recursive: true })
    if (count > 1) console.log(`Another server has ${path}: this one keeps its world in ${own}.`)
    return own
  }
}

/** Holds on to this server's world. However the process ends, the system lets go of it. */
let lock: number | undefined

/** Some systems lock a file as they open it. Others have a command that locks one which is open. */
const lockedAtOnce = { darwin: 0x20 | constants.O_NONBLOCK, win32: 0x10000000 }[process.platform as string] ?? 0

function isTaken(file: number) {
  const { status, error } = spawnSync('flock', ['-n', '3'], { stdio: ['ignore', 'ignore', 'ignore', file] })
  if (error) console.warn('The "flock" command is missing: a second server would write over the world of this one.')
  return status === 1
}

function lockOn(path: string) {
  try {
    const file = openSync(path, constants.O_RDWR | constants.O_CREAT | lockedAtOnce, 0o600)
    if (lockedAtOnce || !isTaken(file)) return file
    closeSync(file)
  } catch (failure) {
    if (!['EAGAIN', 'EBUSY'].includes((failure as NodeJS.ErrnoException).code!)) throw failure
  }
}
