import { askPerson } from './askPerson'
import type { SealedPhone, WeChatProfile } from './types'
import { virtualPhone } from './virtualPhone'

/** Name and picture; nothing when the person refuses. */
export async function weChatProfile(): Promise<WeChatProfile | undefined> {
  if (!(await agrees('Orlimo 申请获取你的昵称和头像'))) return undefined
  return { nickName: '微信用户', avatarUrl: `${location.origin}/bucket/demo/people/18.png` }
}

/** The person's phone number; nothing when they refuse. */
export async function weChatPhone(): Promise<SealedPhone | undefined> {
  const phone = Object.assign(document.createElement('input'), {
    value: virtualPhone.settings.weChatPhone,
    inputMode: 'numeric',
    maxLength: 11,
    className: 'ask-person-field',
  })
  if (!(await agrees('Orlimo 申请获取你的手机号', phone))) return undefined
  virtualPhone.set({ weChatPhone: phone.value })
  return grant()
}

/** Lets the backend find out, once, who is signed in to WeChat. */
export const weChatCode = async (): Promise<string | undefined> =>
  virtualPhone.settings.hasWeChat ? (await grant()).code : undefined

async function agrees(wish: string, ...field: HTMLElement[]) {
  const { hasWeChat, weChatGrant } = virtualPhone.settings
  if (!hasWeChat || weChatGrant !== 'ask me') return hasWeChat && weChatGrant === 'granted'
  return (await askPerson('微信', wish, ['允许', '拒绝'], ...field)) === '允许'
}

/** The local backend stands in for WeChat's servers. */
async function grant(): Promise<SealedPhone & { code: string }> {
  const { weChatPhone: phone, clientId: deviceId } = virtualPhone.settings
  const answer = await fetch('/backstage/weChat', { method: 'POST', body: JSON.stringify({ phone, deviceId }) })
  if (!answer.ok) throw { message: await answer.text() }
  return answer.json()
}
