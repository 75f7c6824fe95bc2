/** When each move began that the runtime hasn't reported back on yet. */
const underWay = new Map<object, number>()
for (const move of ['navigateTo', 'redirectTo', 'reLaunch', 'switchTab']) {
  uni.addInterceptor(move, {
    invoke: (options: object) => void underWay.set(options, Date.now()),
    complete: (...[, options]: object[]) => void underWay.delete(options),
  })
}
// One that the runtime has dropped is never reported.
const isMoving = () => [...underWay.values()].some((since) => Date.now() - since < 3000)

/** A phone drops a move that meets another one, and calls nobody back: this one waits for its turn. */
export function redirect(url: string, isHere: () => boolean, isOver = false) {
  if (!isHere()) return
  if (isMoving()) setTimeout(() => redirect(url, isHere, isOver), 100)
  else if (isOver) uni.navigateTo({ url })
  else uni.redirectTo({ url })
}

/** On a phone the only page has no arrow, and nobody would get out of it: the home tab comes below. */
export const relaunch = (url: string) =>
  void uni.reLaunch({ url: '/pages/index/index', success: () => uni.navigateTo({ url, animationType: 'none' }) })
