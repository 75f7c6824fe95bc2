import { backUnanswered, failing, lacking } from './otherApps'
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

/** Name and picture stay with WeChat: a phone would have to know the app's secret to read them. */
export const weChatProfile = async (): Promise<WeChatProfile | undefined> =>
  (await weChatCode()) ? { nickName: '', avatarUrl: '' } : undefined

/** The user closed the carrier's page, or wants to sign in by other means. */
const refusals = [30002, 30003]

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
      fail(reason: { code?: number | string }) {
        // Some phones tell it as text.
        const code = Number(reason.code)
        // The carrier's page never closes by itself. Without a code, the package came without the service.
        if (code) uni.closeAuthView()
        if (refusals.includes(code)) resolve(undefined)
        else reject(lacking('univerify'))
      },
    }),
  )
