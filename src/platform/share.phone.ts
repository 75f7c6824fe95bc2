/*
 * Finds WeChat among the phone's share services, and turns a share's callbacks into a promise that
 * the first outcome settles.
 */
import { backUnanswered, failing } from './otherApps'
import type { WeChatShare } from './types'

export const weChatShare = () =>
  new Promise<WeChatShare | undefined>((resolve, reject) =>
    plus.share.getServices((services) => {
      const isWeChat = ({ id, nativeClient }: PlusShareShareService) => String(id) === 'weixin' && nativeClient
      resolve(services.find(isWeChat) as WeChatShare | undefined)
    }, reject),
  )

export const share = (message: UniApp.ShareOptions) =>
  new Promise<void>((resolve, reject) => {
    const notShared = () => reject(new Error('Not shared'))
    // Races with the callbacks below: once `success` has resolved the promise, this rejection
    // changes nothing.
    backUnanswered().then(notShared)
    uni.share({
      ...message,
      success: () => resolve(),
      fail: failing(message.provider!, reject, notShared),
    })
  })
