import { existsSync, mkdtempSync, readFileSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { beforeEach, expect, test, vi } from 'vitest'

let file: string
beforeEach(() => {
  file = join(mkdtempSync(join(tmpdir(), 'orlimo-')), 'world.json')
  vi.resetModules()
})

/** As a new process would. */
async function start() {
  vi.resetModules()
  const world = await import('./world')
  return { ...world, notes: world.table<{ id: number; text: string }>('notes') }
}

test('goes on after a restart with what the last run knew', async () => {
  const first = await start()
  expect(first.openWorld(file)).toBe(false)
  first.startWorld(() => first.notes.add({ text: 'kept' }))
  await vi.waitFor(() => expect(existsSync(file)).toBe(true))

  const second = await start()
  expect(second.openWorld(file)).toBe(true)
  expect(second.notes.rows).toMatchObject([{ text: 'kept' }])
  expect(second.notes.add({ text: 'next' }).id).toBe(second.notes.rows[0].id + 1)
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
