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
  /** Wrong guesses that are still forgiven; a code that was used has none. */
  tries: number
}

export const texts = table<Text>('texts')
const lifetime = 10 * 60_000

/** Only the latest code counts, for its own phone and purpose. */
export function checkedCode(phone: string, type: Purpose, code: string) {
  const text = texts.rows.filter((other) => other.phone === phone && other.type === type).at(-1)
  const counts = text && text.tries > 0 && text.time + lifetime > now()
  if (counts && text.code === code) return text
  throw new Refusal('验证码错误或已过期', 1, () => counts && text.tries--)
}

/** Takes a texted code, or refuses it. */
export function redeemCode(phone: string, type: Purpose, code: string) {
  checkedCode(phone, type, code).tries = 0
}
