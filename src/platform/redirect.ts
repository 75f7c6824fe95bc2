export const redirect = (url: string, _isHere: () => boolean) => void uni.redirectTo({ url })
