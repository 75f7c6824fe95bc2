import { quietly } from '@/api/accepted'
import { getOrderToken } from '@/api/order-service'
import type { OrderTokenType } from '@/api/records/order'
import { usePayment, type Checkout, type Host } from './usePayment'
import { useSeenTerms } from './useSeenTerms'

interface Terms extends Host {
  /** All that the buyer agrees to, as the page shows it. */
  shown(): string
  /** Takes the latest terms to the page. */
  renew(): Promise<unknown>
}

/** For goods, which are ordered once though an answer is lost, and neither ordered nor paid on terms not yet seen. */
export function useCheckout(type: OrderTokenType, { shown, renew, ...host }: Terms) {
  const payment = usePayment(host)
  const checkTerms = useSeenTerms(shown, renew)
  /** Kept until the backend refuses it: sent again after a lost answer, it leads to the order that it has made. */
  let token = ''
  /** The terms of that order. */
  let ordered = ''

  async function renewToken() {
    token = ordered = ''
    const fresh = await quietly(getOrderToken({ type }))
    // Two taps may have asked for two: the second one must not take the place of one that is in use.
    token ||= fresh ?? ''
  }
  renewToken()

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
        if (answer.code !== 0) await renewToken()
        return answer
      },
      isSeen: () => shown() === ordered,
    })
  }

  return { buy, isPaying: payment.isPaying }
}
