import { decoded, parsed } from '@/lib/outside'
import { toCents, type Cents } from '@/lib/money'
import { isMobile } from '@/lib/phoneNumber'
import { Refusal } from './reply'
import { dayOf, timeOf } from './time'

/** Answers the clean value of what a call has sent, or refuses it. */
export type Check<Value> = (value: unknown) => Value

type Checks<Values> = { [Name in keyof Values]: Check<Values[Name]> }
/** Only what the call has can be checked. */
export type ChecksOf<Fields, Values> = {
  [Name in keyof Values]: Name extends keyof Fields ? Check<Values[Name]> : never
}

/** The fields that a call stores. Whatever isn't named here doesn't get in. */
export function checked<Fields extends object, Values>(fields: Fields, checks: ChecksOf<Fields, Values>) {
  return clean(fields, Object.entries<Check<unknown>>(checks)) as Values
}

/** For calls that take only what changes: those of the fields that were sent, at least one. */
export function checkedChanges<Fields extends object, Values>(fields: Fields, checks: ChecksOf<Fields, Values>) {
  const sent = Object.entries<Check<unknown>>(checks).filter(([name]) => fields[name as keyof Fields] !== undefined)
  if (!sent.length) throw wrong()
  return clean(fields, sent) as Partial<Values>
}

const clean = (fields: object, checks: [string, Check<unknown>][]) =>
  Object.fromEntries(checks.map(([name, check]) => [name, check(fields[name as keyof object])]))

const wrong = (name = '提交的内容') => new Refusal(`${name}有误，请检查后重试`)

/** Numbers become texts: a page sends either. Half an emoji, as a cut leaves it, can't stand in any address. */
function plainText(value: unknown, name?: string) {
  if (typeof value !== 'string' && typeof value !== 'number') throw wrong(name)
  return String(value)
    .replace(/\p{Surrogate}/gu, '')
    .trim()
}

const isMissing = (value: unknown) => value === undefined || value === null || value === ''

/** `name` is what the user calls it: refusals say "职位不能为空". */
const text =
  (name: string, longest: number): Check<string> =>
  (value) => {
    const clean = isMissing(value) ? '' : plainText(value, name)
    if (!clean) throw new Refusal(`${name}不能为空`)
    if (clean.length > longest) throw new Refusal(`${name}最多${longest}个字`)
    return clean
  }

/** What people tell each other, as they have typed it: blanks are a text, too. */
const words =
  (name: string, longest: number): Check<string> =>
  (value) => {
    if (typeof value !== 'string' || !value) throw new Refusal(`请填写${name}`)
    if (value.length > longest) throw new Refusal(`${name}最多${longest}个字`)
    return value
  }

/** What may be left out, and is `otherwise` then; a text may also be emptied. */
function optional<Value>(check: Check<Value>): Check<Value | ''>
function optional<Value, Other>(check: Check<Value>, otherwise: Other): Check<Value | Other>
function optional(check: Check<unknown>, otherwise: unknown = '') {
  return (value: unknown) => {
    const given = typeof value === 'string' ? value.trim() : value
    if (given === '' && typeof otherwise === 'string') return ''
    return isMissing(given) ? otherwise : check(given)
  }
}

/** What travels URI-encoded. */
const encoded =
  <Value>(check: Check<Value>): Check<Value> =>
  (value) =>
    check(typeof value === 'string' ? (decoded(value) ?? value) : value)

/** 1 for the "1" of a page's query. */
const oneOf =
  <const Value extends string | number>(values: readonly Value[]): Check<Value> =>
  (value) => {
    const found = values.find((allowed) => String(allowed) === plainText(value))
    if (found === undefined) throw wrong()
    return found
  }

const whole =
  (name: string, least = 0, most = 1_000_000): Check<number> =>
  (value) => {
    const number = plainText(value, name)
    if (!/^-?\d+$/.test(number)) throw new Refusal(`${name}应为整数`)
    return between(Number(number), name, least, most)
  }

const amount =
  (name: string, least = 0.01, most = 1_000_000): Check<Cents> =>
  (value) => {
    const yuan = plainText(value, name)
    if (!/^\d+(\.\d{1,2})?$/.test(yuan)) throw new Refusal(`${name}应为金额，最多两位小数`)
    return toCents(between(Number(yuan), name, least, most))
  }

function between(number: number, name: string, least: number, most: number) {
  if (number < least) throw new Refusal(`${name}不能小于${least}`)
  if (number > most) throw new Refusal(`${name}不能大于${most}`)
  return number
}

const id: Check<number> = (value) => {
  const number = plainText(value)
  if (!/^\d{1,15}$/.test(number)) throw wrong()
  return Number(number)
}

const mobile: Check<string> = (value) => {
  const phone = isMissing(value) ? '' : plainText(value)
  if (!isMobile(phone)) throw new Refusal('手机号码有误')
  return phone
}

/** A photo's address names its watermarks. */
const inBucket = /^bucket:\/\/[^\s"'<>]{1,2000}$/
const atVideoService = new RegExp(`^https?://${import.meta.env.VITE_VIDEO_HOST}/[^\\s"'<>]{1,500}$`)

const address =
  (...places: RegExp[]): Check<string> =>
  (value) => {
    const text = plainText(value)
    if (!places.some((place) => place.test(text))) throw wrong('图片或视频')
    return text
  }

/** The address of a picture or a sound. It lies in the bucket: any other server would learn who looks at it. */
const file = address(inBucket)
/** Phones bring their videos to the video service, which also keeps a picture of each. */
const video = address(inBucket, atVideoService)

/** On the map: at most 90 for a latitude, 180 for a longitude. */
const degrees =
  (most: 90 | 180): Check<number> =>
  (value) => {
    if (isMissing(value) || !(Math.abs(Number(value)) <= most)) throw new Refusal('位置有误')
    return Number(value)
  }

/** As 2026-06-01 10:00; answers milliseconds. */
const time =
  (name: string): Check<number> =>
  (value) => {
    const when = plainText(value, name)
    if (!/^\d{4}-\d\d-\d\d( \d\d:\d\d(:\d\d)?)?$/.test(when) || Number.isNaN(Date.parse(when))) throw wrong(name)
    // February 30 would count as March 2.
    const date = when.slice(0, 10)
    if (dayOf(timeOf(date)) !== date) throw wrong(name)
    return timeOf(when)
  }

const list =
  <Value>(check: Check<Value>, most = 100): Check<Value[]> =>
  (value) => {
    if (!Array.isArray(value)) throw wrong()
    if (value.length > most) throw new Refusal(`最多${most}项`)
    return value.map(check)
  }

/** Several in one text, as "1,2,3": `is.joined(is.id)`. */
const joined =
  <Value>(check: Check<Value>, most?: number): Check<Value[]> =>
  (value) =>
    list(check, most)(plainText(value).split(',').filter(Boolean))

/** JSON text, as `is.json(is.list(is.record({ objId: is.id })))`. */
const json =
  <Value>(check: Check<Value>): Check<Value> =>
  (value) =>
    check(parsed(plainText(value)))

const record =
  <Values>(checks: Checks<Values>): Check<Values> =>
  (value) => {
    if (typeof value !== 'object' || !value) throw wrong()
    return clean(value, Object.entries<Check<unknown>>(checks)) as Values
  }

/** What a field has to be, as `is.text('职位', 8)`. */
export const is = {
  text,
  words,
  optional,
  encoded,
  oneOf,
  whole,
  amount,
  id,
  mobile,
  file,
  video,
  degrees,
  time,
  list,
  joined,
  json,
  record,
}
