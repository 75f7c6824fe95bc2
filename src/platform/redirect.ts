/** Puts a page in the place of another, or over it; pages use `replacePage`. */
export const redirect = (url: string, _isHere: () => boolean, isOver = false) =>
  void (isOver ? uni.navigateTo({ url }) : uni.redirectTo({ url }))

/** Opens a page in the place of all others; pages use `startOver`. Its arrow leads home: vite/libraries.ts. */
export const relaunch = (url: string) => void uni.reLaunch({ url })
