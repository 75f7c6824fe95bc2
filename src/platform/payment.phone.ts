import type { PayParam } from '@/api/records/order'
import { failing } from './otherApps'

const payWith =
  (provider: 'alipay' | 'wxpay') =>
  ({ wxPackage, ...param }: PayParam) =>
    new Promise<boolean>((resolve, reject) =>
      uni.requestPayment({
        provider,
        ...param,
        package: wxPackage,
        // The one value that the runtime hands on to Alipay.
        orderInfo: wxPackage,
        success: () => resolve(true),
        fail: failing(provider, reject, () => resolve(false)),
      }),
    )

/** False: it failed, or the user thought better of it. */
export const payWithAlipay = payWith('alipay')
export const payWithWeChat = payWith('wxpay')
