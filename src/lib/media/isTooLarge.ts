import { told } from '@/lib/tips'

/** Whether a file has more than so many MB. If so, the user reads it; `what` names the file. */
export function isTooLarge(bytes: number, limit: number, what = '') {
  const isSo = bytes > limit * 1024 * 1024
  if (isSo) told(`${what}大小不能大于 ${limit}MB`, '提示')
  return isSo
}
