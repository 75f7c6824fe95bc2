import { computed, nextTick, reactive, ref, type Ref } from 'vue'

/**
 * Any number of photos in the three places of a swiper. Unless it goes `round`, it stops at both ends: there the photo in
 * front moves into the first or last place, unseen, so that there is nothing behind it.
 */
export function useRing(current: Ref<number>, count: () => number, round = false) {
  const places = computed(() => Math.min(3, count()))
  const isEnd = () => !round && (current.value === 0 || current.value === count() - 1)
  const endPlace = () => (current.value === 0 ? 0 : places.value - 1)

  const place = ref(count() > 1 ? 1 : 0)
  const isCircular = ref(true)
  /** Without an animation nobody sees that places are changed. */
  const duration = ref(0)

  async function settle() {
    isCircular.value = !isEnd() && places.value === 3
    if (isCircular.value || place.value === endPlace()) return
    if (!isEnd()) return
    duration.value = 0
    place.value = endPlace()
    await nextTick()
    setTimeout(() => (duration.value = 300), 50)
  }

  /** How far a place is from the one in front, in photos. */
  function distance(other: number) {
    const way = other - place.value
    return isCircular.value ? ((way + 4) % 3) - 1 : way
  }

  /** The user has swiped to this place. */
  function turn(next: number) {
    if (next === place.value) return
    const way = distance(next)
    place.value = next
    current.value = round ? (current.value + way + count()) % count() : current.value + way
  }

  settle()
  setTimeout(() => (duration.value = 300), 50)

  return reactive({
    place,
    duration,
    isCircular,
    /** The places with the photos that stand in them, by their place in the list. */
    slots: computed(() =>
      Array.from({ length: places.value }, (_, slot) => {
        const index = current.value + distance(slot)
        return { slot, index: round ? (index + count()) % count() : index }
      }),
    ),
    turn,
    /** On by one photo, or back by -1, where there is one. */
    leaf(way: 1 | -1) {
      const next = [0, 1, 2].slice(0, places.value).find((other) => distance(other) === way)
      if (next !== undefined && (round || (current.value + way >= 0 && current.value + way < count()))) turn(next)
    },
    /** Once nothing moves any more, and when photos have joined the list. */
    settle,
  })
}
