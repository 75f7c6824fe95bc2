import { onBackPress } from '@dcloudio/uni-app'
import { onScopeDispose } from 'vue'
import { askBeforeTabs, goBack } from '@/app/navigation'
import { isConfirmed } from '@/lib/tips'
import { isForCover } from './useCover'

/** Asks whoever leaves by the back button or for a tab, as long as there is a reason to. */
export function useLeaveQuestion(question: string, hasReason: () => boolean) {
  const mayLeave = async () => !hasReason() || isConfirmed(question, '提示')
  onScopeDispose(askBeforeTabs(mayLeave))
  onBackPress((press) => {
    if (press.from !== 'backbutton' || isForCover(press) || !hasReason()) return false
    mayLeave().then((may) => may && goBack())
    return true
  })
}
