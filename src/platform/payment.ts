import type { PayParam } from '@/api/records/order'
import { payInPerson } from './virtualPayment'

/** False: it failed, or the user thought better of it. */
export const payWithAlipay = ({ wxPackage }: PayParam) => payInPerson('支付宝', wxPackage)
