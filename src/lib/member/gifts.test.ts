/*
 * Checks that `giftPlace` answers one less than the goods' `vipLevel`, or an empty string for
 * none.
 */
import { expect, test } from 'vitest'
import { giftPlace } from './gifts'

test.each([
  ['the one that they tell', '2', 1, 0],
  ['none, where they tell so', '2', 0, ''],
  ['the one under which they were opened, where they tell nothing', '2', undefined, 2],
  ['none, where nobody has asked for one', '', undefined, ''],
] as const)('goods bring %s', (_, asked, vipLevel, place) => {
  // Only `undefined` sets off the default: Number('2') + 1 is 3, so place 2.
  expect(giftPlace(asked, { vipLevel })).toBe(place)
})
