import { onBackPress } from '@dcloudio/uni-app'
import { onScopeDispose } from 'vue'
import { askBeforeTabs, goBack } from '@/app/navigation'
import { isConfirmed } from '@/lib/tips'
import { isForCover } from './useCover'

/** Asks whoever leaves by the back button or for a tab, as long as there is a reason to. */
export function useLeaveQuestion(question: string, hasReason: () => boolean) {
  let isAgreed = false
  async function ask() {
    isAgreed = await isConfirmed(question, '提示')
    if (isAgreed) goBack()
  }
  onScopeDispose(askBeforeTabs(async () => !hasReason() || isConfirmed(question, '提示')))
  onBackPress((press) => {
    if (isAgreed || isForCover(press) || !hasReason()) return false
    ask()
    return true
  })
}
