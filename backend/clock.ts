import { allOrNothing } from './changes'
import { meetDeadlines } from './deadlines'

const watchers = [meetDeadlines]
let ticking: NodeJS.Timeout | undefined

/** For what has to be noticed though nobody calls. */
export const everySecond = (look: () => void) => void watchers.push(() => allOrNothing(look))

/** From now on deadlines are met at their time, and not only with the next call. */
export function startClock() {
  stopClock()
  ticking = setInterval(() => {
    for (const look of watchers)
      try {
        look()
      } catch (failure) {
        console.error(failure)
      }
  }, 1000).unref()
}

export const stopClock = () => clearInterval(ticking)
