import { Refused } from '@/api/accepted'

/** The app's toast. Settles when it has gone. */
export function showTipsModel(title = '提示', icon: 'none' | 'success' | 'loading' = 'none', duration = 2000) {
  uni.showToast({ title, icon, duration })
  return new Promise<void>((resolve) => setTimeout(resolve, duration))
}

/** A refusal and a lost connection (a record with a `message`) are the user's to know; a fault is ours. */
export function tellFailure(failure: unknown) {
  if (failure instanceof Error && !(failure instanceof Refused)) console.error(failure)
  else showTipsModel((failure as { message?: string } | undefined)?.message)
}

/** The loading mark covers the screen as long as the work goes on. */
export function withLoading<Result>(work: Promise<Result>, title = '加载中') {
  uni.showLoading({ title, mask: true })
  return work.finally(() => uni.hideLoading())
}
