import { onBackPress } from '@dcloudio/uni-app'
import { goBack } from '@/app/navigation'
import { isConfirmed } from '@/lib/tips'

/**
 * Asks whoever leaves by the back button, as long as there is a reason to. A page has but one answer to that button:
 * `close` closes what lies over the page, and tells whether there was something.
 */
export function useLeaveQuestion(question: string, hasReason: () => boolean, close = () => false) {
  let isAgreed = false
  async function ask() {
    isAgreed = await isConfirmed(question, '提示')
    if (isAgreed) goBack()
  }
  onBackPress(() => {
    if (close()) return true
    if (isAgreed || !hasReason()) return false
    ask()
    return true
  })
}
