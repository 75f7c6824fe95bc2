/*
 * Checks where a long picture puts its photos and how high it grows, without drawing it.
 */
import { expect, test, vi } from 'vitest'
import { longPicture } from './albumPosters'

vi.mock('@/app/config', () => ({ picture: (name: string) => name }))

const photo = (width: number, height: number) => ({ url: 'photo.jpg', width, height })

// A width of 200 leaves 80 of 280, so left is 20 + 40; 560 is halved to 280, and 420 with it to
// 210.
test.each([
  ['small', photo(200, 300), { left: 60, width: 200, height: 300 }],
  ['large', photo(560, 420), { left: 20, width: 280, height: 210 }],
])('a %s photo stands in the middle of a long picture, in its own shape', (_, given, place) => {
  expect(longPicture([given]).layers[0]).toMatchObject(place)
})

test('a long picture is as high as its photos, and its footer where it has one', () => {
  const photos = [photo(280, 100), photo(280, 100), photo(280, 100)]
  // 20 above and three times 100; the footer adds 251.
  expect(longPicture(photos).height).toBe(320)
  expect(longPicture(photos, { title: '茶会', qrCode: 'code' }).height).toBe(571)
})
