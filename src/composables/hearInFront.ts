import { onHide, onShow } from '@dcloudio/uni-app'
import { hear, type Events } from '@/app/events'

/** Hears what other pages `tell`, but acts only once its page is in front, however often it was told meanwhile. */
export function hearInFront(event: keyof Events, act: () => unknown) {
  let isInFront = true
  let isDue = false
  function turn() {
    if (!isInFront || !isDue) return
    isDue = false
    act()
  }
  onHide(() => (isInFront = false))
  onShow(() => {
    isInFront = true
    turn()
  })
  hear(event, () => {
    isDue = true
    turn()
  })
}
