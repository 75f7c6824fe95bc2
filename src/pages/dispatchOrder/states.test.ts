/*
 * Checks that a budget of 0 is still told, while undefined, null and empty text give an empty
 * string.
 */
import { expect, test } from 'vitest'
import { budgetOf } from './states'

test.each([
  ['500-800元', 500, 800],
  ['0-0元', 0, 0],
  ['', undefined, undefined],
  ['', null, null],
  ['', '', ''],
])('a job pays %o where its budget is told as %o to %o', (text, budgetStart, budgetEnd) =>
  expect(budgetOf({ budgetStart, budgetEnd } as Parameters<typeof budgetOf>[0])).toBe(text),
)
