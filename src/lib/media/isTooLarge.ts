/** Whether a file has more than so many MB. If so, the user reads it; `what` names the file. */
export function isTooLarge(bytes: number, limit: number, what = '') {
  const isSo = bytes > limit * 1024 * 1024
  if (isSo) uni.showModal({ title: '提示', content: `${what}大小不能大于 ${limit}MB`, showCancel: false })
  return isSo
}
