import { accepted, Refused } from '@/api/accepted'
import { checkPhone } from '@/api/user-service'
import { getWxUserPhone, getXcxOpenId } from '@/api/common-service'
import { openPage } from '@/app/navigation'
import { weChatCode, weChatPhone } from '@/platform/weChatLogin'
import { storeLogin } from './session'
import { deviceFacts } from './deviceFacts'
import { isConfirmed } from '@/lib/tips'

/** A phone number that WeChat vouches for, and whose it is there. */
interface WeChatOwner {
  phone: string
  openId: string
}

/** Asks for the phone number. Nothing: it was refused, and the person knows, or WeChat didn't answer. */
export async function askWeChatPhone(): Promise<WeChatOwner | undefined> {
  const sealed = await weChatPhone()
  if (!sealed) return void uni.showToast({ title: '您点击了拒绝授权', icon: 'none' })
  const code = await weChatCode()
  if (!code) return undefined
  const openId = await accepted(getXcxOpenId({ code }))
  return { openId, phone: await accepted(getWxUserPhone({ openId, ...sealed })) }
}

/**
 * Signs in the account that holds the phone. Where that account is another WeChat owner's, the person can go on
 * to register a different number; `query` goes to that page.
 */
export async function signInByPhone(owner: WeChatOwner, query: Record<string, string | undefined> = {}) {
  const { code, message, data } = await checkPhone({ ...owner, deviceId: deviceFacts().deviceId })
  if (code === 1010) return 'unregistered'
  if (code === 2222) {
    if (await isConfirmed(`${message}，请绑定其他号码`))
      openPage('/pages/login/wxregister', { openid: owner.openId, ...query })
    return 'taken'
  }
  if (code !== 0) throw new Refused(message, code)
  storeLogin(data)
  return 'signed in'
}
