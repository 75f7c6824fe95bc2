/*
 * Asks WeChat for a login code through `uni.login`. Whichever comes first, its answer or
 * `backUnanswered`, settles the promise, and what follows changes nothing. Declining gives
 * undefined; only other failures reject.
 */
import { backUnanswered, failing } from './otherApps'
import type { SealedPhone, WeChatProfile } from './types'

export const weChatCode = () =>
  new Promise<string | undefined>((resolve, reject) => {
    const declined = () => resolve(undefined)
    backUnanswered().then(declined)
    uni.login({
      provider: 'weixin',
      onlyAuthorize: true,
      success: ({ code }) => resolve(code),
      fail: failing('weixin', reject, declined),
    })
  })

/** Here nobody comes to the logins that ask for these. */
export const weChatProfile = async (): Promise<WeChatProfile | undefined> => undefined
export const weChatPhone = async (): Promise<SealedPhone | undefined> => undefined
