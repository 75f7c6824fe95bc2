import { savePurchaseIntegralOrder } from '@/api/order-service'
import type { IntegralPackage } from '@/api/records/common'
import { usePayment } from './usePayment'

/** Buys a package of points. `paid` hears of it also when the money was paid in WeChat. */
export function usePointsPurchase(paid = () => {}) {
  const { buy, isPaying } = usePayment({
    name: 'points',
    ended: (how) => how === 'paid' && paid(),
  })
  return {
    isPaying,
    /** `placing` is called once the order is about to be placed. */
    buy: ({ id }: IntegralPackage, placing?: () => void) =>
      buy({
        token: 7,
        save(order) {
          placing?.()
          return savePurchaseIntegralOrder({ ...order, id })
        },
      }),
  }
}
