/** Puts a page in the place of another; pages use `replacePage`. */
export const redirect = (url: string, _isHere: () => boolean) => void uni.redirectTo({ url })
