import type { PayParam } from '@/api/records/order'

/** Has the phone's payment app pay. False: it failed, or the user thought better of it. */
export const requestPayment = (provider: 'alipay' | 'wxpay', { wxPackage, ...param }: PayParam) =>
  new Promise<boolean>((resolve) =>
    uni.requestPayment({
      provider,
      ...param,
      package: wxPackage,
      orderInfo: '',
      success: () => resolve(true),
      fail: () => resolve(false),
    } as UniApp.RequestPaymentOptions),
  )
