/*
 * Checks that money is reckoned in whole cents, without the errors of floating point.
 */
import { expect, test } from 'vitest'
import { percentOf, toCents, toYuan } from './money'

test('three pieces at 19.9 yuan cost 59.7', () => {
  expect(toYuan(toCents(19.9) * 3)).toBe(59.7)
  expect(toCents('1.15')).toBe(115)
})

// Halves round up: 0.7 percent of 5500 is 38.5, so 39.
test.each([
  [55_00, 0.7, 39],
  [50_00, 1.13, 57],
  [1, 50, 1],
  [99, 30, 30],
])('%i cents, %d percent: %i', (cents, percent, part) => expect(percentOf(cents, percent)).toBe(part))
