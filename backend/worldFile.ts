import { chmodSync, existsSync, mkdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { open, TransactionFlags, type RootDatabase } from 'lmdb'
import { allOrNothing, keepChanges, saveLoose, type Kept } from './changes'
import { noteMentions } from './mentions'
import { enterWorld, readWorld } from './world'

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
    const isKnown = store.doesExist(['', 0])
    if (isKnown) readWorld(store.getRange() as Iterable<{ key: Key; value: string }>)
    return isKnown || takeOver(folder)
  } catch (failure) {
    console.error(`${folder} is damaged and stays as it is; nothing of this run is kept. FRESH=1 replaces it.`, failure)
    store = undefined
    return false
  }
}

/** Each world was one text, with its uploads beside it. */
function takeOver(folder: string) {
  const former = `${folder}.json`
  if (!existsSync(former)) return false
  allOrNothing(() => enterWorld(JSON.parse(readFileSync(former, 'utf8'))))
  if (existsSync(`${former}.uploads`)) renameSync(`${former}.uploads`, join(folder, 'uploads'))
  for (const file of [former, `${former}.pid`]) rmSync(file, { force: true })
  return true
}

/** Another run of the backend goes on from here: this one writes no more. */
export function leaveWorld() {
  saveLoose()
  void store?.close()
  store = undefined
}

/** Two servers would write into each other's world: where one has `world`, the next gets `world.2`. */
export function ownFolder(path: string, fresh = false) {
  // Worlds were files of that kind.
  const named = path.replace(/\.json$/, '')
  for (let count = 1; ; count++) {
    const own = count === 1 ? named : `${named}.${count}`
    const owner = join(own, 'pid')
    if (existsSync(owner) && isRunning(Number(readFileSync(owner, 'utf8')))) continue
    const former = [own, `${own}.json`, `${own}.json.uploads`]
    if (fresh) for (const old of former) rmSync(old, { recursive: true, force: true })
    mkdirSync(own, { recursive: true, mode: 0o700 })
    writeFileSync(owner, String(process.pid))
    if (count > 1) console.log(`Another server has ${named}: this one keeps its world in ${own}.`)
    return own
  }
}

function isRunning(pid: number) {
  if (!pid || pid === process.pid) return false
  try {
    return process.kill(pid, 0)
  } catch (failure) {
    return (failure as NodeJS.ErrnoException).code === 'EPERM'
  }
}
