import { existsSync, mkdirSync, mkdtempSync, readFileSync, statSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { beforeEach, expect, test, vi } from 'vitest'

let folder: string
beforeEach(() => {
  folder = join(mkdtempSync(join(tmpdir(), 'orlimo-')), 'world')
})

/** As a new process would. */
async function start() {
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
    first.startWorld(() => ['late', 'early', 'gone'].forEach((text, place) => first.notes.add({ id: 9 - place, text })))
    first.moveClock(0)
  })
  const [late, early, gone] = first.notes.rows
  first.allOrNothing(() => {
    early.tags.push('kept')
    first.notes.remove(late)
    first.notes.remove(first.notes.add({ text: 'short' }))
  })
  const lost = () =>
    first.allOrNothing(() => {
      gone.text = 'lost'
      throw new Error('no')
    })
  expect(lost).toThrow()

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
  note.text = 'late'
  await Promise.resolve()
  const next = await start()
  next.openWorld(folder)
  expect(next.notes.rows).toMatchObject([{ text: 'last' }])
})

test('a world that was kept as one text goes on with its uploads, and its file goes', async () => {
  const former = `${folder}.json`
  const notes = [9, 3].map((id) => ({ id, text: `no. ${id}` }))
  writeFileSync(former, JSON.stringify({ clockShift: 0, tables: { notes }, lastIds: { notes: 1012 } }))
  mkdirSync(`${former}.uploads`)
  writeFileSync(`${former}.uploads/face.png`, 'face')
  for (let run = 0; run < 2; run++) {
    const world = await start()
    // As somebody may still name it.
    expect(world.openWorld(world.ownFolder(former))).toBe(true)
    expect(world.notes.rows.map(({ id, tags }) => [id, tags])).toEqual(notes.map(({ id }) => [id, []]))
    const added = world.notes.add({ text: '' })
    expect(added.id).toBe(1013 + run)
    world.notes.remove(added)
    world.leaveWorld()
  }
  expect([existsSync(former), readFileSync(join(folder, 'uploads/face.png'), 'utf8')]).toEqual([false, 'face'])
})

test('a fresh start leaves nothing of any former world', async () => {
  writeFileSync(`${folder}.json`, '{}')
  const world = await start()
  expect(world.openWorld(world.ownFolder(folder, true))).toBe(false)
  expect(existsSync(`${folder}.json`)).toBe(false)
})

test('a damaged world is reported and left alone', async () => {
  const report = vi.spyOn(console, 'error').mockImplementation(() => {})
  const world = await start()
  const file = join(world.ownFolder(folder), 'records.mdb')
  writeFileSync(file, 'no world '.repeat(2000))
  expect(world.openWorld(folder)).toBe(false)
  world.allOrNothing(() => world.notes.add({ text: 'new' }))
  expect(report).toHaveBeenCalledWith(expect.stringContaining('damaged'), expect.anything())
  expect(readFileSync(file, 'utf8')).toMatch(/^no world (no world )+$/)
})

test('two servers keep a world each; one that has ended leaves its own to the next, and nobody else reads it', async () => {
  const { ownFolder, openWorld } = await start()
  openWorld(ownFolder(folder))
  const modes = ['', 'records.mdb', 'records.mdb-lock'].map((file) => statSync(join(folder, file)).mode & 0o777)
  expect(modes).toEqual([0o700, 0o600, 0o600])
  const owner = join(folder, 'pid')
  writeFileSync(owner, String(process.ppid))
  expect(ownFolder(folder)).toMatch(/world\.2$/)
  expect(readFileSync(owner, 'utf8')).toBe(String(process.ppid))
  writeFileSync(owner, '999999999')
  expect(ownFolder(folder)).toBe(folder)
})
