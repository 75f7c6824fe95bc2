/*
 * Checks where `stage` puts the pictures, with a grid and without. `grid` shortens each place to a
 * line of text, taking the column from the first digit in `calc(`.
 */
import { expect, test } from 'vitest'
import { stage } from './stage'

/** Each picture's column, top and height. */
const grid = (room: 'anchor' | 'audience', count: number, isByColumns?: boolean) =>
  stage(room, 1, count, isByColumns).map((place) =>
    [/calc\((\d)/.exec('left' in place ? place.left : '')?.[1], place.top, place.height].join(' '),
  )

// The ninth has place 8 in three columns: column 8 % 3 = 2, row 2, so its top is 125 + 2 * 150 =
// 425px.
test.each([
  ['two side by side', grid('anchor', 2), ['0 125px 300px', '1 125px 300px']],
  ['one beside two', grid('audience', 3), ['0 150px 300px', '1 150px 150px', '1 300px 150px']],
  ['four by columns', grid('anchor', 4), ['0 125px 150px', '0 275px 150px', '1 125px 150px', '1 275px 150px']],
  ['four by rows', grid('audience', 4, false), ['0 150px 150px', '1 150px 150px', '0 300px 150px', '1 300px 150px']],
  ['the ninth', grid('anchor', 9).slice(-1), ['2 425px 150px']],
])('a grid has %s', (_, places, expected) => expect(places).toEqual(expected))

// Layout 0 means no grid; each further picture stands 100px lower.
test('without a grid the anchor fills the screen, and the others stand at its edge', () => {
  expect(stage('audience', 0, 3)).toMatchObject([
    { width: '100%', height: '100%' },
    { right: '0', top: 'calc(130px + 0px)' },
    { right: '0', top: 'calc(130px + 100px)' },
  ])
})
