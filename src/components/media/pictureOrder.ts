import { type Ref, shallowRef } from 'vue'

/** A grid of square tiles that the finger drags into another order. `id` is the grid's, in rpx the gap between tiles. */
export function usePictureOrder(
  pictures: Ref<string[]>,
  { id, columns, gap }: { id: string; columns: number; gap: number },
) {
  /** The tile that follows the finger, how far, and the place that it would take. */
  const drag = shallowRef<{ from: number; to: number; x: number; y: number }>()
  let start: { place: number; x: number; y: number } | undefined
  /** From one tile to the next. */
  let step = 0

  function touch(place: number, { touches }: TouchEvent) {
    start = { place, x: touches[0].clientX, y: touches[0].clientY }
    uni
      .createSelectorQuery()
      .select(`#${id}`)
      .boundingClientRect((grid) => {
        step = ((grid as UniApp.NodeInfo).width! + uni.upx2px(gap)) / columns
      })
      .exec()
  }

  function move({ touches }: TouchEvent) {
    if (!start || !step) return
    const { place: from, ...at } = start
    const [x, y] = [touches[0].clientX - at.x, touches[0].clientY - at.y]
    if (!drag.value && Math.hypot(x, y) < 8) return
    const column = Math.min(columns - 1, Math.max(0, Math.round((from % columns) + x / step)))
    const row = Math.max(0, Math.round(Math.floor(from / columns) + y / step))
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
    const down = (Math.floor(moved / columns) - Math.floor(place / columns)) * step
    return { transform: `translate(${right}px, ${down}px)`, transition: 'transform 0.2s' }
  }

  return { touch, move, leave, drop, shift }
}
