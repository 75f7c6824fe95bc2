/*
 * Checks what survives between runs of the backend, using real files in a temporary folder. Each
 * `start` loads the modules afresh, so several runs with their own world, store and lock can live
 * side by side in one process. A run first claims its folder, then opens the world in it; changes
 * are written when `allOrNothing` ends or the run leaves.
 */
import { mkdtempSync, readFileSync, statSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { beforeEach, expect, test, vi } from 'vitest'

let folder: string
beforeEach(() => {
  // This folder doesn't exist yet, so claiming it has to create it.
  folder = join(mkdtempSync(join(tmpdir(), 'orlimo-')), 'world')
})

/** As a new process would. */
async function start() {
  // World, store and lock are module variables. Without the reset every run would share them, and
  // nothing would have to come from the file.
  vi.resetModules()
  const { startWorld, moveClock, now, table } = await import('./world')
  const { allOrNothing } = await import('./changes')
  const notes = table<{ id: number; text: string; tags: string[] }, 'text'>('notes', undefined, { tags: [] })
  return { ...(await import('./worldFile')), startWorld, moveClock, now, allOrNothing, notes }
}

test('whenever a run ends, the next one finds all that its calls have changed, in order, and gives no id twice', async () => {
  const first = await start()
  expect(first.openWorld(first.ownFolder(folder))).toBe(false)
  first.allOrNothing(() => {
    // The ids fall, 9, 8, 7, while the rows arrive: a store that sorted by id would give them back
    // in the wrong order.
    first.startWorld(() => ['late', 'early', 'gone'].forEach((text, place) => first.notes.add({ id: 9 - place, text })))
    first.moveClock(0)
  })
  const [late, early, gone] = first.notes.rows
  first.allOrNothing(() => {
    early.tags.push('kept')
    first.notes.remove(late)
    // Gone before it was ever saved, yet its id counts as given. The last line of this test
    // compares the next id of both runs.
    first.notes.remove(first.notes.add({ text: 'short' }))
  })
  const lost = () =>
    first.allOrNothing(() => {
      // The change comes before the error, so it has to be undone and must not reach the file.
      gone.text = 'lost'
      throw new Error('no')
    })
  expect(lost).toThrow()

  // The first run never left, as if its process had been killed. It still holds the lock, so this
  // one opens the folder without claiming it.
  const second = await start()
  expect(second.openWorld(folder)).toBe(true)
  expect(second.notes.rows).toEqual([
    { id: 8, text: 'early', tags: ['kept'] },
    { id: 7, text: 'gone', tags: [] },
  ])
  expect(second.now()).toBeLessThan(60_000)
  expect(second.notes.add({ text: 'next' }).id).toBe(first.notes.add({ text: 'next' }).id)
})

test('a run that was taken over writes no more', async () => {
  const before = await start()
  before.openWorld(before.ownFolder(folder))
  before.startWorld(() => before.notes.add({ text: 'last' }))
  const [note] = before.notes.rows
  before.leaveWorld()
  // Changed after leaving: the next run must still read 'last'.
  note.text = 'late'
  // Gives a write that was put off until after the current code its chance to happen.
  await Promise.resolve()
  const next = await start()
  next.openWorld(folder)
  expect(next.notes.rows).toMatchObject([{ text: 'last' }])
})

test('a fresh start leaves nothing of any former world', async () => {
  const former = await start()
  former.openWorld(former.ownFolder(folder))
  former.allOrNothing(() => former.startWorld(() => former.notes.add({ text: 'old' })))
  former.leaveWorld()
  const world = await start()
  expect(world.openWorld(world.ownFolder(folder, true))).toBe(false)
})

test.each([
  ['is none', () => 'no world '.repeat(2000)],
  ['was cut in half', (whole: Buffer) => whole.subarray(0, whole.length / 2)],
])('a world whose file %s is reported and left alone', async (_, damage) => {
  const report = vi.spyOn(console, 'error').mockImplementation(() => {})
  const former = await start()
  const file = join(former.ownFolder(folder), 'records.mdb')
  former.openWorld(folder)
  // 100,000 characters, so that the file is large enough to lose records when halved.
  former.allOrNothing(() => former.startWorld(() => former.notes.add({ text: 'long '.repeat(20_000) })))
  former.leaveWorld()
  const damaged = Buffer.from(damage(readFileSync(file)))
  writeFileSync(file, damaged)

  const world = await start()
  expect(world.openWorld(folder)).toBe(false)
  // The run goes on in memory, and its changes must not touch the damaged file.
  world.allOrNothing(() => world.notes.add({ text: 'new' }))
  expect(report).toHaveBeenCalledWith(expect.stringContaining('damaged'), expect.anything())
  expect(readFileSync(file).equals(damaged)).toBe(true)
})

test('two servers keep a world each; whatever ends one, the next goes on from there', async () => {
  const [one, other] = [await start(), await start()]
  one.openWorld(one.ownFolder(folder))
  // The empty name stands for the folder itself. The mask leaves just the permission bits.
  const modes = ['', 'records.mdb', 'records.mdb-lock'].map((file) => statSync(join(folder, file)).mode & 0o777)
  expect(modes).toEqual([0o700, 0o600, 0o600])
  expect(other.ownFolder(folder)).toBe(`${folder}.2`)
  one.leaveWorld()
  expect((await start()).ownFolder(folder)).toBe(folder)
})

test('a machine that can’t keep a second server out says so', async () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {})
  // With an empty PATH the `flock` command can't be found. The folder is still handed out, but
  // with a warning.
  vi.stubEnv('PATH', '')
  expect((await start()).ownFolder(folder)).toBe(folder)
  expect(warn).toHaveBeenCalledWith(expect.stringContaining('second server'))
  vi.unstubAllEnvs()
})
