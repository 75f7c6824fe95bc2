/**
 * What a row does when a finger has rested on it. It happens once the finger has lifted: otherwise letting go is a tap on
 * whatever has come up.
 */
export function useHold<Args extends unknown[]>(act: (...args: Args) => void) {
  let start = { time: 0, x: 0, y: 0 }
  let isHeld = false

  return {
    press({ touches: [finger, second] }: TouchEvent) {
      // Two fingers zoom, though one of them may rest.
      start = { time: second ? Infinity : Date.now(), x: finger.clientX, y: finger.clientY }
    },
    lift({ changedTouches: [finger] }: TouchEvent, ...args: Args) {
      const way = Math.hypot(finger.clientX - start.x, finger.clientY - start.y)
      if (Date.now() - start.time < 350 || way > 10) return
      isHeld = true
      setTimeout(() => {
        isHeld = false
        act(...args)
      }, 100)
    },
    /** A tap that only comes from letting go. */
    isLetGo: () => isHeld,
  }
}
