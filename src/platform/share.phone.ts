import { failing } from './otherApps'
import type { WeChatShare } from './types'

export const weChatShare = () =>
  new Promise<WeChatShare | undefined>((resolve, reject) =>
    plus.share.getServices(
      (services) => resolve(services.find(({ id }) => String(id) === 'weixin') as WeChatShare | undefined),
      reject,
    ),
  )

export const share = (message: UniApp.ShareOptions) =>
  new Promise<void>((resolve, reject) =>
    uni.share({
      ...message,
      success: () => resolve(),
      fail: failing(message.provider!, reject, () => reject(new Error('Not shared'))),
    }),
  )
