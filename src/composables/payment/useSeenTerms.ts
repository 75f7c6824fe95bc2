import { need } from '@/composables/useAction'

/** Long enough to read what has changed. */
const reading = 1000

/**
 * Nobody orders on terms that they haven't seen. `renew` takes the latest ones to the page; where they differ from what
 * was `shown`, the order is stopped, and so is the second of two quick taps.
 */
export function useSeenTerms(shown: () => string, renew: () => Promise<unknown>) {
  let changedAt = 0
  return async () => {
    const seen = shown()
    await renew()
    if (shown() !== seen) changedAt = Date.now()
    need(Date.now() - changedAt >= reading, '商品价格已变化，请确认后再提交')
  }
}
