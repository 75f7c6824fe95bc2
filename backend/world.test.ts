/*
 * Checks that rows read back from the store are completed with their table's defaults, without
 * overwriting what they say themselves.
 */
import { expect, test } from 'vitest'
import { readWorld, table } from './world'

test('a row that was kept before its table had a field gets one of its own; what it says itself stays', () => {
  const shelves = table<{ id: number; title: string; books: string[]; isOpen: boolean }, 'title'>(
    'shelves',
    undefined,
    {
      books: [],
      isOpen: true,
    },
  )
  const kept = [{ id: 1, isOpen: false }, { id: 2 }]
  readWorld(kept.map((row) => ({ key: ['shelves', row.id], value: JSON.stringify(row) })))
  const [closed, open] = shelves.rows
  // Changing one row's list shows that the default was copied: the other rows keep an empty one.
  open.books.push('tea')
  expect([closed, open, shelves.add({ title: 'new' })]).toEqual([
    { id: 1, books: [], isOpen: false },
    { id: 2, books: ['tea'], isOpen: true },
    { id: expect.any(Number), title: 'new', books: [], isOpen: true },
  ])
})
