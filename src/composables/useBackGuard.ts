import { onBackPress } from '@dcloudio/uni-app'
import { showTipsModel } from '@/lib/tips'
import { isForCover } from './useCover'

/** Holds whoever leaves unsaved work: the first press only warns. Call what it answers once all is saved. */
export function useBackGuard() {
  let isSaved = false
  let lastPress = -Infinity
  onBackPress((press) => {
    if (isSaved || isForCover(press)) return false
    showTipsModel('返回将不保存任何信息')
    const isFirst = Date.now() - lastPress > 5000
    lastPress = Date.now()
    return isFirst
  })
  return () => (isSaved = true)
}
