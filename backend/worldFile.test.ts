import { existsSync, mkdirSync, mkdtempSync, readFileSync, rmdirSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { beforeEach, expect, test, vi } from 'vitest'

let file: string
beforeEach(() => {
  file = join(mkdtempSync(join(tmpdir(), 'orlimo-')), 'world.json')
})

/** As a new process would. */
async function start() {
  vi.resetModules()
  const { startWorld, table } = await import('./world')
  return { ...(await import('./worldFile')), startWorld, notes: table<{ id: number; text: string }>('notes') }
}
const saved = () => vi.waitFor(() => readFileSync(file, 'utf8'))

test('goes on after a restart with what the last run knew', async () => {
  const first = await start()
  expect(first.openWorld(file)).toBe(false)
  first.startWorld(() => first.notes.add({ text: 'new' }))
  first.notes.rows[0].text = 'kept'
  await saved()

  const second = await start()
  expect(second.openWorld(file)).toBe(true)
  expect(second.notes.rows).toMatchObject([{ text: 'kept' }])
  expect(second.notes.add({ text: 'next' }).id).toBe(second.notes.rows[0].id + 1)
})

test('a run that takes over finds the last change, and is not overwritten by the one before', async () => {
  const before = await start()
  before.keepWorld(file)
  const note = before.notes.add({ text: 'last' })
  before.leaveWorld()
  expect(readFileSync(file, 'utf8')).toContain('last')
  note.text = 'late'
  await new Promise((done) => setTimeout(done, 300))
  expect(readFileSync(file, 'utf8')).toContain('last')
})

test('reports a damaged file and leaves it alone', async () => {
  writeFileSync(file, '{"tables": {"no')
  const report = vi.spyOn(console, 'error').mockImplementation(() => {})
  const world = await start()
  expect(world.openWorld(file)).toBe(false)
  world.startWorld(() => world.notes.add({ text: 'new' }))
  await new Promise((done) => setTimeout(done, 300))
  expect(report).toHaveBeenCalledWith(expect.stringContaining('damaged'))
  expect(readFileSync(file, 'utf8')).toBe('{"tables": {"no')
})

test('a disk that takes nothing is reported, and the next change tries again', async () => {
  const report = vi.spyOn(console, 'error').mockImplementation(() => {})
  const world = await start()
  world.keepWorld(file)
  mkdirSync(`${file}.new`)
  const note = world.notes.add({ text: 'lost' })
  await vi.waitFor(() => expect(report).toHaveBeenCalled())
  rmdirSync(`${file}.new`)
  note.text = 'kept'
  expect(await saved()).toContain('kept')
})

test('two servers keep a world each; one that has ended leaves its own to the next', async () => {
  const { ownFile } = await start()
  const another = String(process.ppid)
  writeFileSync(`${file}.pid`, another)
  expect(ownFile(file)).toMatch(/world\.2\.json$/)
  expect(readFileSync(`${file}.pid`, 'utf8')).toBe(another)
  writeFileSync(`${file}.pid`, '999999999')
  expect(ownFile(file)).toBe(file)
  expect(existsSync(`${file}.pid`)).toBe(true)
})
