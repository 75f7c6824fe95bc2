/** Work that is asked for while it goes on is done once more after that, however often it was asked for. */
export function oneAtATime(work: () => Promise<unknown>) {
  let isRunning = false
  let isWanted = false
  return async () => {
    isWanted = true
    if (isRunning) return
    isRunning = true
    try {
      while (isWanted) {
        isWanted = false
        await work()
      }
    } finally {
      isRunning = false
    }
  }
}
