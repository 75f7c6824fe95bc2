/*
 * Checks which videos keep their address for each way of charging, bought or not.
 */
import { expect, test } from 'vitest'
import type { CourseChargeType } from '@/api/records/course'
import { openVideos } from './openVideos'

test.each<[CourseChargeType, isOwn: boolean, watched: string]>([
  [0, false, 'abcdef'],
  [1, false, 'abcd'],
  [1, true, 'abcdef'],
  [2, false, ''],
  [2, true, 'abcdef'],
])('of a course that charges as %s does, bought: %s, these have their address: %s', (chargeType, isOwn, watched) => {
  // Each letter serves as an address, so the joined string shows which ones were left and in what
  // order.
  const videos = [...'abcdef'].map((url) => ({ url }))
  const shown = openVideos(videos, { chargeType, isOwn }, { url: '' })
  expect(shown).toHaveLength(6)
  expect(shown.map(({ url }) => url).join('')).toBe(watched)
})
