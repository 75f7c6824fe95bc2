import { getCurrentInstance, type Ref, shallowRef } from 'vue'

/**
 * A grid of equal tiles that the finger drags into another order. `id` is the grid's, which holds nothing else unless
 * its tiles are square; the gap between them is in rpx.
 */
export function usePictureOrder<Item>(
  pictures: Ref<Item[]>,
  { id, columns, gap, isSquare = true }: { id: string; columns: number; gap: number; isSquare?: boolean },
) {
  const self = getCurrentInstance()!
  /** The tile that follows the finger, how far, and the place that it would take. */
  const drag = shallowRef<{ from: number; to: number; x: number; y: number }>()
  let start: { place: number; x: number; y: number; time: number } | undefined
  /** From one tile to the next, and from row to row. */
  let step = 0
  let rowStep = 0

  function touch(place: number, { touches }: TouchEvent) {
    start = { place, x: touches[0].clientX, y: touches[0].clientY, time: Date.now() }
    uni
      .createSelectorQuery()
      // What stands in a pop-up lies outside the page.
      .in(self.proxy)
      .select(`#${id}`)
      .boundingClientRect((grid) => {
        if (!grid) return
        const { width, height } = grid as UniApp.NodeInfo
        step = (width! + uni.upx2px(gap)) / columns
        rowStep = isSquare ? step : (height! + uni.upx2px(gap)) / Math.ceil(pictures.value.length / columns)
      })
      .exec()
  }

  function move(event: TouchEvent) {
    if (!start || !step) return
    const { touches } = event
    const { place: from, ...at } = start
    // After a short hold the tile moves, not the page. On a phone, only the handle can see to that.
    if (drag.value || Date.now() - at.time > 250) event.preventDefault?.()
    const [x, y] = [touches[0].clientX - at.x, touches[0].clientY - at.y]
    if (!drag.value && Math.hypot(x, y) < 8) return
    const column = Math.min(columns - 1, Math.max(0, Math.round((from % columns) + x / step)))
    const row = Math.max(0, Math.round(Math.floor(from / columns) + y / rowStep))
    drag.value = { from, to: Math.min(pictures.value.length - 1, row * columns + column), x, y }
  }

  /** The page scrolls after all. */
  function leave() {
    start = drag.value = undefined
  }

  function drop() {
    if (drag.value) {
      const { from, to } = drag.value
      const order = pictures.value.filter((_, place) => place !== from)
      order.splice(to, 0, pictures.value[from])
      pictures.value = order
    }
    leave()
  }

  /** The others make room. */
  function shift(place: number) {
    if (!drag.value) return {}
    const { from, to, x, y } = drag.value
    if (place === from) return { transform: `translate(${x}px, ${y}px) scale(1.05)`, zIndex: 1 }
    const moved = place > from && place <= to ? place - 1 : place < from && place >= to ? place + 1 : place
    const right = ((moved % columns) - (place % columns)) * step
    const down = (Math.floor(moved / columns) - Math.floor(place / columns)) * rowStep
    return { transform: `translate(${right}px, ${down}px)`, transition: 'transform 0.2s' }
  }

  return { touch, move, leave, drop, shift }
}
