import type { PayParam } from '@/api/records/order'
import { payInPerson } from './virtualPayment'

/** Has the phone's payment app pay. False: it failed, or the user thought better of it. */
export const requestPayment = (provider: 'alipay' | 'wxpay', { wxPackage }: PayParam) =>
  payInPerson(provider === 'alipay' ? '支付宝' : '微信支付', wxPackage)
