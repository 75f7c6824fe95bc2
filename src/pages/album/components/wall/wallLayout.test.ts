/*
 * Checks the waterfall and the timeline with a wall 375 pixels wide.
 */
import { expect, test } from 'vitest'
import { wallLayout } from './wallLayout'

const photo = (createTime = '2023-06-21 09:15:00', width = 1000, height = 2000) => ({ createTime, width, height })

test('a waterfall fills its columns by turns, as high as the photos are', () => {
  const { tiles } = wallLayout(1, [photo(), photo(), photo('', 1000, 500), photo(), photo()], 375)
  expect(tiles.map(({ left }) => left > 0)).toEqual([false, true, false, true, false])
  // A column is 375 / 2 - 4 = 183.5 wide, and the photo is twice as high as wide.
  expect(tiles[0].height).toBe(367)
  expect(tiles[4].top).toBeGreaterThan(tiles[2].top)
})

test('the timeline has its days and hours in the order of the photos', () => {
  const times = ['2023-06-21 14:02:10', '2023-06-21 09:15:00', '2023-06-21 14:40:00', '2023-06-20 23:59:59']
  const { tiles, headings } = wallLayout(
    2,
    times.map((time) => photo(time)),
    375,
  )
  expect(headings.map(({ text }) => text)).toEqual([
    '2023-06-21',
    '14:00-14:59',
    '09:00-9:59',
    '2023-06-20',
    '23:00-23:59',
  ])
  // Photo 2, shot at 14:40, joins the hour that photo 0 opened, and so stands before photo 1.
  expect(tiles.map(({ index }) => index)).toEqual([0, 2, 1, 3])
})
