import { onScopeDispose, reactive, ref, watch } from 'vue'
import { converted } from '@/lib/coordinates'
import { placesAround, placesNamed, presentCity, type FoundPlace } from '@/lib/places'
import type { Position } from '@/platform/types'

/** A list of places that grows page by page. The answers to an earlier search are dropped. */
function placeList(load: (page: number) => Promise<FoundPlace[]>) {
  const rows = ref<FoundPlace[]>([])
  let page = 0
  let latest = 0

  async function fetch(next: number) {
    const turn = ++latest
    const found = await load(next).catch(() => undefined)
    if (turn !== latest || !found) return
    page = next
    // A page that brings nothing more is the last one.
    rows.value = next === 1 ? found : [...rows.value, ...found]
  }
  return reactive({
    rows,
    restart() {
      rows.value = []
      return fetch(1)
    },
    more: () => rows.value.length > 0 && fetch(page + 1),
  })
}

/** The places around the map's middle, and those that were searched by name. */
export function usePlaceSearch() {
  const keyword = ref('')
  let middle: Position = { latitude: 0, longitude: 0 }
  let city = ''
  presentCity().then((found) => (city = found))

  const nearby = placeList((page) => placesAround(middle, page))
  const named = placeList((page) => placesNamed(keyword.value, city, page))

  let typing: ReturnType<typeof setTimeout> | undefined
  watch(keyword, (text) => {
    clearTimeout(typing)
    if (text) typing = setTimeout(search, 200)
  })
  function search() {
    clearTimeout(typing)
    return (keyword.value ? named : nearby).restart()
  }
  onScopeDispose(() => clearTimeout(typing))

  return {
    keyword,
    nearby,
    named,
    /** Asks again, also for the places around, which a lost connection has left out. */
    search,
    /** Takes a point of the map. */
    lookAround(center: Position) {
      middle = converted(center, 'BD09', 'GCJ02')
      return nearby.restart()
    },
  }
}
