import { randomInt } from 'node:crypto'
import { checkCode, getCode } from '@/api/push-service'
import { isMobile } from '@/lib/phoneNumber'
import { answer } from '../call'
import { backstage } from '../backstage'
import { Refusal } from '../reply'
import { dateTime } from '../time'
import { day, hour, now, table } from '../world'

const purposes = { 0: '注册', 1: '设置密码', 2: '商户认证', 4: '更换手机号' }
type Purpose = keyof typeof purposes

/** A text message with a code. */
interface Text {
  id: number
  phone: string
  type: Purpose
  code: string
  time: number
  /** Wrong guesses that are still forgiven; a code that was used has none. */
  tries: number
}

const texts = table<Text>('texts')
const lifetime = 10 * 60_000
const mostAnHour = 10

answer(getCode, ({ phone, type }) => {
  if (!isMobile(phone) || !(type in purposes)) throw new Refusal('手机号码有误')
  texts.rows.filter(({ time }) => time < now() - day).forEach(texts.remove)
  const recent = texts.rows.filter((text) => text.phone === phone && text.time > now() - hour)
  if (recent.length >= mostAnHour) throw new Refusal('获取验证码过于频繁，请稍后再试')
  texts.add({ phone, type, code: String(randomInt(100_000, 1_000_000)), time: now(), tries: 5 })
})

/** Only the latest code counts, for its own phone and purpose. */
function checked(phone: string, type: Purpose, code: string) {
  const text = texts.rows.filter((other) => other.phone === phone && other.type === type).at(-1)
  if (text && text.tries > 0 && text.time + lifetime > now()) {
    if (text.code === code) return text
    text.tries--
  }
  throw new Refusal('验证码错误或已过期')
}

export function redeemCode(phone: string, type: Purpose, code: string) {
  checked(phone, type, code).tries = 0
}

answer(checkCode, ({ phone, type, code }) => {
  checked(phone, type, code)
})

/** What a phone's owner reads on it; no answer to the app ever tells a code. */
backstage('texts', '短信', { phone: '手机号，可不填' }, ({ phone }) =>
  texts.rows
    .filter((text) => !phone || text.phone === phone)
    .reverse()
    .map((text) => ({
      phone: text.phone,
      time: dateTime(text.time),
      text: `【Orlimo】验证码 ${text.code}，用于${purposes[text.type]}，10分钟内有效，请勿告诉他人。`,
    })),
)
