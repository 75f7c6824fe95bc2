import type { ApiResponse } from '@/api/service'
import { backFromHere } from '@/app/navigation'
import { showTipsModel } from '@/lib/tips'

/** Loads what a shop sells; when that is gone, the user reads it, and a second later the page goes back by itself. */
export async function backIfGone<Data>(call: Promise<ApiResponse<Data>>) {
  const goBack = backFromHere()
  const answer = await call
  if (answer.code === 1015 || answer.code === 1016) {
    showTipsModel(answer.message)
    setTimeout(goBack, 1000)
  }
  return answer
}
