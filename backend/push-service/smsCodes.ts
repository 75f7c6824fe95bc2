import { Refusal } from '../reply'
import { now, table } from '../world'

/** What a texted code can be for. */
export const codePurposes = { 0: '注册', 1: '设置密码', 2: '商户认证', 4: '更换手机号' }
type Purpose = keyof typeof codePurposes

/** A text message with a code. */
interface Text {
  id: number
  phone: string
  /** Where it was asked for: what a stranger asks for doesn't count against the owner. */
  address?: string
  type: Purpose
  code: string
  time: number
  /** Wrong guesses that are still forgiven. */
  tries: number
  isUsed?: boolean
}

export const texts = table<Text>('texts')
const lifetime = 10 * 60_000

/** Only the latest code counts, for its own phone and purpose. */
function latestText(phone: string, type: Purpose) {
  const text = texts
    .where('phone', phone)
    .filter((other) => other.type === type)
    .at(-1)
  return text && text.tries > 0 && text.time + lifetime > now() ? text : undefined
}

/** A code that can still be used, or a refusal. */
export function checkedCode(phone: string, type: Purpose, code: string) {
  const text = latestText(phone, type)
  if (text && text.code === code && !text.isUsed) return text
  throw new Refusal('验证码错误或已过期', 1, () => text && text.tries--)
}

/** Takes a texted code, or refuses it. */
export function redeemCode(phone: string, type: Purpose, code: string) {
  checkedCode(phone, type, code).isUsed = true
}

/** Whether a code has just been taken: where the answer was lost, it comes again. */
export function isRedeemed(phone: string, type: Purpose, code: string) {
  const text = latestText(phone, type)
  return text && text.code === code && text.isUsed
}
