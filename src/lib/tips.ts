import { Refused } from '@/api/accepted'
import { followPage, inFront, isInFront } from '@/app/actingPage'
import { closeDialog } from '@/platform/dialog'

/** The app's toast. Settles when it has gone. */
export function showTipsModel(title = '提示', icon: 'none' | 'success' | 'loading' = 'none', duration = 2000) {
  return inFront(() => {
    uni.showToast({ title, icon, duration })
    return new Promise<void>((resolve) => setTimeout(resolve, duration))
  })
}

/** What the user gets to know. A refusal and a lost connection say it themselves; a fault is ours to look into. */
export function reasonFor(failure: unknown) {
  const { message } = (failure ?? {}) as { message?: string }
  if (message && (failure instanceof Refused || !(failure instanceof Error))) return message
  console.error(failure)
  return '出错了，请稍后再试'
}

/** Tells the user why something went wrong, as `useAction` does by itself. That a login has ended, `request` tells. */
export async function tellFailure(failure: unknown) {
  const { code = 0 } = (failure ?? {}) as Partial<Refused>
  if (![1005, 1007].includes(code)) await showTipsModel(reasonFor(failure))
}

/** Tells the user what they have to know before they go on. `yes` names the button. */
export const told = async (content: string, title = '', yes = '确定') =>
  void (await inFront(() => uni.showModal({ title, content, confirmText: yes, showCancel: false })))

/** A question goes with its page, as when a login takes its place: the answer is no. */
const asked = <Answer>(ask: () => Promise<Answer>) =>
  inFront(() => {
    // It stays while people look at another app.
    const unfollow = followPage(() => isInFront() || closeDialog())
    return ask().finally(unfollow)
  })

/** Asks the user for a yes or no. `yes` and `no` name the buttons. Whoever never sees the question says no. */
export async function isConfirmed(content: string, title = '', { yes = '确定', no = '取消' } = {}) {
  const answer = await asked(() => uni.showModal({ title, content, confirmText: yes, cancelText: no }))
  return answer?.confirm ?? false
}

/** Lets the user choose one of a few words. Answers its place, or -1 when they think better of it. */
export async function chosenPlace(words: string[], title = ''): Promise<number> {
  // The framework keeps the title of the last one that had any.
  const choice = asked(() => uni.showActionSheet({ title, itemList: words }))
  return Promise.resolve(choice).then(
    (chosen) => chosen?.tapIndex ?? -1,
    () => -1,
  )
}

/** What the page in front waits for. */
const loads = new Set<Promise<unknown>>()

/** Covers its page with the loading mark as long as the work goes on, or any other that began meanwhile. */
export function withLoading<Result>(work: Promise<Result>, title = '加载中', mask = true) {
  const end = () => loads.delete(work) && !loads.size && uni.hideLoading()
  const unfollow = followPage((isHere) => {
    if (!isHere) return end()
    loads.add(work)
    uni.showLoading({ title, mask })
  })
  return work.finally(() => {
    unfollow()
    end()
  })
}
