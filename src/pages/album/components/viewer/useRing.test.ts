/*
 * Swipes through `useRing` as a swiper would and compares the photo in front with `current`, for
 * open lists and for rings, also with fewer photos than the three places.
 */
import { expect, test, vi } from 'vitest'
import { ref } from 'vue'
import { useRing } from './useRing'

// `useRing` sets its duration by timers, which needn't really run here.
vi.useFakeTimers()

test.each([1, 2, 3, 4, 5, 7])(
  '%i photos pass one by one, and nothing comes before the first or after the last',
  (count) => {
    const current = ref(0)
    const ring = useRing(current, () => count)
    const photoAt = (slot: number) => ring.slots.find((place) => place.slot === slot)?.index
    /** What a finger brings into front, as the swiper does it. */
    const swipe = (way: 1 | -1) => {
      // Adding 3 keeps a step back from place 0 positive: (0 - 1 + 3) % 3 is 2.
      const next = ring.isCircular ? (ring.place + way + 3) % 3 : ring.place + way
      if (photoAt(next) === undefined) return
      ring.turn(next)
      // Not awaited: the place changes before its first `await`.
      ring.settle()
      expect(photoAt(ring.place)).toBe(current.value)
    }
    // Two swipes more than there are photos, to push against the end.
    for (let index = 0; index < count + 2; index++) {
      expect(current.value).toBe(Math.min(index, count - 1))
      swipe(1)
    }
    for (let index = count - 1; index > -3; index--) {
      expect(current.value).toBe(Math.max(index, 0))
      swipe(-1)
    }
  },
)

test('a ring goes on with the first photo after the last', () => {
  const current = ref(3)
  const ring = useRing(current, () => 4, true)
  ring.turn((ring.place + 1) % 3)
  expect(current.value).toBe(0)
})

test.each([1, 2, 3])('a ring of %i photos opens with one of them in front', (count) => {
  const ring = useRing(ref(0), () => count, true)
  expect(ring.slots.find(({ slot }) => slot === ring.place)?.index).toBe(0)
})
