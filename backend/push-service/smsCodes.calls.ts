/*
 * Stores a texted code on request and checks one that is typed in. Both calls work on the same
 * table of texts: asking first clears it of what is older than a day, then counts, then adds.
 */
import { randomInt } from 'node:crypto'
import { checkCode, getCode } from '@/api/push-service'
import { backstage } from '../backstage'
import { answer } from '../call'
import { checked, is } from '../checks'
import { Refusal } from '../reply'
import { dateTime } from '../time'
import { day, hour, now } from '../world'
import { checkedCode, codePurposes, texts } from './smsCodes'

const mostAnHour = 10

answer(getCode, (fields, _, address) => {
  const { phone, type } = checked(fields, { phone: is.mobile, type: is.oneOf([0, 1, 2, 4]) })
  texts.rows.filter(({ time }) => time < now() - day).forEach(texts.remove)
  // Counted for this phone and this address together: ten within an hour pass, the eleventh is
  // refused.
  const recent = texts.where('phone', phone).filter((text) => text.address === address && text.time > now() - hour)
  if (recent.length >= mostAnHour) throw new Refusal('获取验证码过于频繁，请稍后再试')
  texts.add({ phone, address, type, code: String(randomInt(100_000, 1_000_000)), time: now(), tries: 5 })
})

answer(checkCode, ({ phone, type, code }) => {
  // A right code stays unused, for `redeemCode` to take; a wrong one costs a try.
  checkedCode(phone, type, code)
})

/** What a phone's owner reads on it; no answer to the app ever tells a code. */
backstage('texts', '短信', { phone: '手机号，可不填' }, ({ phone }) =>
  texts.rows
    .filter((text) => !phone || text.phone === phone)
    .reverse()
    .map((text) => ({
      phone: text.phone,
      time: dateTime(text.time),
      text: `【Orlimo】验证码 ${text.code}，用于${codePurposes[text.type]}，10分钟内有效，请勿告诉他人。`,
    })),
)
