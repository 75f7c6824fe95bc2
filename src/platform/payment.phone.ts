import type { PayParam } from '@/api/records/order'
import { backUnanswered, failing, lacking } from './otherApps'

/** False: it failed, or the user thought better of it. Who comes back without an answer may have paid. */
export const payWithAlipay = ({ wxPackage: orderInfo }: PayParam) =>
  new Promise<boolean>((resolve, reject) => {
    backUnanswered().then(() => resolve(true))
    uni.requestPayment({
      provider: 'alipay',
      orderInfo,
      success: () => resolve(true),
      fail: failing('alipay', reject, () => resolve(false)),
    })
  })

/** WeChat takes the app's money in its mini program alone. */
export const payWithWeChat = async (_param: PayParam): Promise<boolean> => {
  throw lacking('weixin')
}
