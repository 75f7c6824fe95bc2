import { need } from '@/composables/useAction'

/** What a buyer agrees to. */
export interface Terms {
  /** All of it, as the page shows it. */
  shown(): string
  /** Takes the latest terms to the page. */
  renew(): Promise<unknown>
}

export const termsChanged = '订单内容已变化，请确认后再提交'

/** Long enough to read what has changed. */
const reading = 1000

/**
 * Keeps prices from changing unseen: where the latest terms differ from what was shown, the order is stopped, and so
 * is the second of two quick taps.
 */
export function useSeenTerms({ shown, renew }: Terms) {
  let changedAt = 0
  return async () => {
    const seen = shown()
    await renew()
    if (shown() !== seen) changedAt = Date.now()
    need(Date.now() - changedAt >= reading, termsChanged)
  }
}
