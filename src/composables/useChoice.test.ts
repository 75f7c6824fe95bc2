import { reactive } from 'vue'
import { expect, test } from 'vitest'
import { useChoice } from './useChoice'

test('all that is open to a choice is ticked at once or one by one; what comes later is not', () => {
  const list = reactive({
    rows: [{ id: 1 }, { id: 2, isMember: true }, { id: 3 }] as { id: number; isMember?: boolean }[],
  })
  const choice = useChoice(list, ({ id }) => id, { mayChoose: ({ isMember }) => !isMember })
  choice.flipAll()
  expect(choice.keys).toEqual([1, 3])
  list.rows = [...list.rows, { id: 4 }]
  expect([choice.has(list.rows[3]), choice.hasAll]).toEqual([false, false])
  list.rows.forEach((row) => choice.has(row) || choice.flip(row))
  expect([choice.keys, choice.hasAll]).toEqual([[1, 3, 4], true])
  choice.flip(list.rows[0])
  expect([choice.keys, choice.hasAll]).toEqual([[3, 4], false])
})

test('a choice outlasts a search', () => {
  const list = reactive({ rows: [{ id: 1 }] })
  const choice = useChoice(list, ({ id }) => id)
  choice.flip(list.rows[0])
  list.rows = [{ id: 2 }]
  choice.flip(list.rows[0])
  expect(choice.keys).toEqual([1, 2])
})

test('where one alone is chosen, a tap takes the tick from the other, and a second one leaves none', () => {
  const list = { rows: [{ id: 1 }, { id: 2 }] }
  const choice = useChoice(list, ({ id }) => id, { isSingle: true })
  list.rows.forEach(choice.flip)
  expect(choice.rows).toEqual([{ id: 2 }])
  choice.flip(list.rows[1])
  expect(choice.rows).toEqual([])
  choice.keys = [1, 2]
  choice.flip(list.rows[0])
  expect(choice.rows).toEqual([])
})
