import { asThisPage, inFront } from '@/app/actingPage'
import { hear, type Events } from '@/app/events'

/** Hears what other pages `tell`, but acts only once its page is in front, however often it was told meanwhile. */
export function hearInFront(event: keyof Events, act: () => unknown) {
  let isDue = false
  function turn() {
    isDue = false
    return act()
  }
  const take = asThisPage(() => {
    if (isDue) return
    isDue = true
    void inFront(turn)
  })
  hear(event, take)
}
