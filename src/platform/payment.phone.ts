import type { PayParam } from '@/api/records/order'

/** False: it failed, or the user thought better of it. */
export const payWithAlipay = ({ wxPackage, ...param }: PayParam) =>
  new Promise<boolean>((resolve) =>
    uni.requestPayment({
      provider: 'alipay',
      ...param,
      package: wxPackage,
      // The one value that the runtime hands on to Alipay.
      orderInfo: wxPackage,
      success: () => resolve(true),
      fail: () => resolve(false),
    }),
  )
