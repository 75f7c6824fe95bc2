/*
 * Checks that the open photo is remembered by its id, so that the list may grow in front of it.
 */
import { expect, test, vi } from 'vitest'
import { type CameraPhoto, useCameraRoll } from './useCameraRoll'

vi.mock('@dcloudio/uni-app', () => ({ onLoad() {} }))
vi.mock('@/api/accepted', () => ({}))
vi.mock('./useDestination', () => ({ useDestination: () => ({}) }))

const photo = (id: string) => ({ id, file: `${id}.jpg` }) as CameraPhoto

test('the photo that lies open stays in front when another one is shot', () => {
  const roll = useCameraRoll()
  roll.photos = [photo('b'), photo('a')]
  roll.openPhoto(1)
  // This moves 'a' from place 1 to 2.
  roll.photos.unshift(photo('c'))
  expect(roll.shown[roll.opened!].id).toBe('a')
})
