/*
 * Checks that changes to tables happen completely or not at all. Two tables are filled anew before
 * each test; a test then changes rows inside allOrNothing, lets it fail, and compares both tables
 * with what they held before. Messages given to afterwards are followed as well, since they may go
 * out only once the outermost part has succeeded and its changes are kept.
 */
import { beforeEach, expect, test } from 'vitest'
import { afterwards, allOrNothing, keepChanges, takeTime } from './changes'
import { Refusal } from './reply'
import { moveClock, now, startWorld, table } from './world'

interface Note {
  id: number
  text: string
  marks?: { by: number; tags: string[] }[]
}
const notes = table<Note>('notes')
const others = table<Note>('others')

beforeEach(() =>
  startWorld(() => {
    notes.add({
      text: 'first',
      marks: [
        { by: 1, tags: ['a'] },
        { by: 2, tags: [] },
      ],
    })
    notes.add({ text: 'second' })
  }),
)
const all = () => JSON.stringify([notes.rows, others.rows])
const refuse = () => {
  throw new Refusal('no')
}

test.each<[string, (first: Note, second: Note) => unknown]>([
  ['a field', (first) => (first.text = 'changed')],
  ['a field that was new', (_, second) => (second.marks = [])],
  ['a field that was taken out', (first) => delete first.marks],
  ['something deep inside', (first) => first.marks![0].tags.push('b')],
  ['a list that was sorted', (first) => first.marks!.sort((a, b) => b.by - a.by)],
  ['a list that was emptied', (first) => (first.marks!.length = 0)],
  ['a new row', () => notes.add({ text: 'third' })],
  ['a removed row', (first) => notes.remove(first)],
  ['a row that came and went', () => notes.remove(others.add({ text: 'third' }))],
  ['another world', () => startWorld(() => notes.add({ text: 'other' }))],
  ['the clock', () => moveClock(0)],
])('a refusal takes back %s, whatever else came with it', (_, change) => {
  const [first, second] = notes.rows
  const [before, time] = [all(), now()]
  const attempt = () =>
    allOrNothing(() => {
      // The case comes first, then an added row in another table and a changed field, so that
      // taking back has to undo several kinds of change together.
      change(first, second)
      others.add({ text: 'too' })
      notes.get(second.id)!.text = 'too'
      refuse()
    })
  expect(attempt).toThrow('no')
  expect(all()).toBe(before)
  // The clock runs on during the test, so the times can't be equal, only close.
  expect(now() - time).toBeLessThan(1000)
  expect(notes.rows).toHaveLength(2)
  // Looking up by id has to be restored along with the list of rows.
  expect([notes.get(first.id), notes.get(second.id)]).toEqual([...notes.rows])
  // The very same object, not an equal copy: whoever held the row before still holds the right
  // one.
  expect(notes.rows[0]).toBe(first)
})

test('what one record takes from another is its own from then on', () => {
  const [first, second] = notes.rows
  second.marks = first.marks
  const third = notes.add({ text: 'third', marks: first.marks })
  // Makes the first record's list 9, 2 and then, reversed, 2, 9. The two others keep 1, 2, because
  // they got copies when they took it.
  first.marks![0].by = 9
  first.marks!.reverse()
  expect([second, third].map(({ marks }) => marks!.map(({ by }) => by))).toEqual([
    [1, 2],
    [1, 2],
  ])
  expect(first.marks!.map(({ by }) => by)).toEqual([2, 9])
})

test('a part that fails is taken back alone, and its messages are never sent', () => {
  const sent: string[] = []
  allOrNothing(() => {
    notes.rows[0].text = 'kept'
    afterwards(() => sent.push('kept'))
    const part = () =>
      allOrNothing(() => {
        notes.rows[0].text = 'lost'
        afterwards(() => sent.push('lost'))
        refuse()
      })
    // The failure is caught here, inside the outer part, which therefore goes on and keeps its own
    // change.
    expect(part).toThrow()
    // Even the message of the outer part waits until that part is through.
    expect(sent).toEqual([])
  })
  expect(notes.rows[0].text).toBe('kept')
  expect(sent).toEqual(['kept'])
})

test('a refusal that counts leaves its count', () => {
  const attempt = () =>
    allOrNothing(() => {
      notes.rows[0].text = 'lost'
      // The third argument runs after everything else was taken back, so "lost" disappears while
      // the "!" stays.
      throw new Refusal('no', 1, () => (notes.rows[1].text += '!'))
    })
  expect(attempt).toThrow('no')
  expect(notes.rows.map(({ text }) => text)).toEqual(['first', 'second!'])
})

test('where the disk is full, nothing has changed, and nobody hears of it', () => {
  const sent: string[] = []
  // Replaces what keeps the changes by something that fails, and remembers the former one. It is
  // put back below, where the same attempt then succeeds and sends its message.
  const former = keepChanges(() => {
    throw new Error('full')
  })
  const before = all()
  const attempt = () =>
    allOrNothing(() => {
      notes.rows[0].text = 'lost'
      notes.remove(notes.rows[1])
      afterwards(() => sent.push('lost'))
    })
  expect(attempt).toThrow('full')
  expect([all(), sent]).toEqual([before, []])
  keepChanges(former)
  attempt()
  expect(sent).toEqual(['lost'])
})

test('whatever takes its time changes nothing, since others do meanwhile', async () => {
  const before = all()
  await expect(takeTime(async () => notes.add({ text: 'late' }))).rejects.toThrow()
  // An async function is refused at once with a throw, not with a rejected promise; takeTime above
  // rejects instead.
  expect(() => allOrNothing(async () => notes.add({ text: 'late' }))).toThrow()
  expect(all()).toBe(before)
})
