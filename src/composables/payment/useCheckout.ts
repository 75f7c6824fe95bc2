import { quietly } from '@/api/accepted'
import { getOrderToken } from '@/api/order-service'
import type { OrderTokenType } from '@/api/records/order'
import { need } from '@/composables/useAction'
import { usePayment, type Checkout, type Host } from './usePayment'

/** Long enough to read what has changed. */
const reading = 1000

interface Terms extends Host {
  /** All that the buyer agrees to, as the page shows it. */
  shown(): string
  /** Takes the latest terms to the page. */
  renew(): Promise<void>
}

/**
 * To buy what can change its price at any time. Nobody orders or pays on terms that they haven't seen: where the latest
 * ones differ, the order is stopped, and so is the second of two quick taps.
 */
export function useCheckout(type: OrderTokenType, { shown, renew, ...host }: Terms) {
  const payment = usePayment(host)
  let changedAt = 0
  /** Kept until the backend refuses it: sent again after a lost answer, it leads to the order that it has made. */
  let token = ''
  /** The terms of that order. */
  let ordered = ''

  async function renewToken() {
    token = (await quietly(getOrderToken({ type }))) ?? ''
    ordered = ''
  }
  renewToken()

  async function checkTerms() {
    const seen = shown()
    await renew()
    if (shown() !== seen) changedAt = Date.now()
    need(Date.now() - changedAt >= reading, '商品价格已变化，请确认后再提交')
  }

  function buy(checkout: Omit<Checkout, 'token'>) {
    // Without one this tap fails, but not the next.
    if (!token) renewToken()
    return payment.buy({
      ...checkout,
      token,
      async save(order) {
        await checkTerms()
        ordered ||= shown()
        const answer = await checkout.save(order)
        if (answer.code !== 0) renewToken()
        return answer
      },
      isSeen: () => shown() === ordered,
    })
  }

  return { buy, isPaying: payment.isPaying }
}
