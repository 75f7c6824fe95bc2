/*
 * Checks a conversion between map systems and its way back.
 */
import { expect, test } from 'vitest'
import { converted } from './coordinates'

test('positions change their system and find their way back', () => {
  const here = { latitude: 30.2461, longitude: 120.1413 }
  const onMap = converted(here, 'WGS84', 'BD09')
  expect(onMap.longitude - here.longitude).toBeGreaterThan(0.008)
  const back = converted(onMap, 'BD09', 'WGS84')
  // Four digits allow a difference below 0.00005 degrees, as the way back isn't exact.
  expect(back.latitude).toBeCloseTo(here.latitude, 4)
  expect(back.longitude).toBeCloseTo(here.longitude, 4)
})
