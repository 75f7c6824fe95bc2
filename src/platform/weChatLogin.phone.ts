import { failing } from './otherApps'
import type { SealedPhone, WeChatProfile } from './types'

export const weChatCode = () =>
  new Promise<string | undefined>((resolve, reject) =>
    uni.login({
      provider: 'weixin',
      onlyAuthorize: true,
      success: ({ code }) => resolve(code),
      fail: failing('weixin', reject, () => resolve(undefined)),
    }),
  )

export const weChatProfile = () =>
  new Promise<WeChatProfile | undefined>((resolve, reject) => {
    const fail = failing('weixin', reject, () => resolve(undefined))
    uni.login({
      provider: 'weixin',
      success: () =>
        uni.getUserProfile({
          provider: 'weixin',
          lang: 'zh_CN',
          desc: '用于完善会员资料',
          success: ({ userInfo }) => resolve(userInfo),
          fail,
        }),
      fail,
    })
  })

/** WeChat tells phone numbers to its mini programs alone; here the phone's own network vouches for the number. */
export const weChatPhone = () =>
  new Promise<SealedPhone | undefined>((resolve, reject) =>
    uni.login({
      provider: 'univerify',
      success({ authResult }) {
        uni.closeAuthView()
        // The typings know the answer of other providers only.
        const { access_token, openid } = authResult as unknown as { access_token: string; openid: string }
        resolve({ encryptedData: access_token, iv: openid })
      },
      fail: failing('univerify', reject, () => resolve(undefined)),
    }),
  )
