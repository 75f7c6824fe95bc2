import { existsSync, mkdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs'
import { dirname } from 'node:path'
import { whenChanged } from './changes'
import { enterWorld, worldAsText } from './world'

let file: string | undefined

/** Every change from now on goes to this file. */
export function keepWorld(path: string) {
  file = path
  whenChanged(saveSoon)
}

/** Goes on where the last run stopped. False: there is nothing to go on with. */
export function openWorld(path: string) {
  const isKept = existsSync(path)
  try {
    if (isKept) enterWorld(JSON.parse(readFileSync(path, 'utf8')))
  } catch {
    console.error(`${path} is damaged and stays as it is; nothing of this run is kept. FRESH=1 replaces it.`)
    return false
  }
  keepWorld(path)
  return isKept
}

let pending: NodeJS.Timeout | undefined

function saveSoon() {
  pending ??= setTimeout(() => {
    pending = undefined
    save(file!)
  }, 200)
}

/** Another run of the backend goes on from here: it finds every change, and this one writes no more. */
export function leaveWorld() {
  whenChanged(() => {})
  if (!pending) return
  clearTimeout(pending)
  save(file!)
}

/** Written whole under another name first, so that a crash or a full disk leaves the old file. */
function save(path: string) {
  try {
    mkdirSync(dirname(path), { recursive: true })
    writeFileSync(`${path}.new`, worldAsText())
    renameSync(`${path}.new`, path)
  } catch (failure) {
    console.error(`${path} stays as it was; the next change tries again.`, failure)
  }
}

/** Two servers would overwrite each other's world: where one has `world.json`, the next gets `world.2.json`. */
export function ownFile(path: string) {
  for (let count = 1; ; count++) {
    const own = count === 1 ? path : path.replace(/(\.\w+)?$/, `.${count}$1`)
    const owner = `${own}.pid`
    if (existsSync(owner) && isRunning(Number(readFileSync(owner, 'utf8')))) continue
    mkdirSync(dirname(own), { recursive: true })
    writeFileSync(owner, String(process.pid))
    if (count > 1) console.log(`Another server has ${path}: this one keeps its world in ${own}.`)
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
