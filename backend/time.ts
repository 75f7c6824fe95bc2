import { timeText } from '@/lib/countdown'
import { day, now } from './world'

/** The company's clock, which all times on the wire follow, runs on China's time. */
const ahead = 8 * 3_600_000

/** As 2026-06-01 10:00:00. */
export const dateTime = (time: number) => new Date(time + ahead).toISOString().slice(0, 19).replace('T', ' ')

/** As 2026-06-01. */
export const dayOf = (time: number) => dateTime(time).slice(0, 10)

/** The moment that a text of the app names, as 2026-06-01 10:00:00. */
export function timeOf(text: string) {
  const time = Date.parse(`${text.replace(' ', 'T')}Z`) - ahead
  if (Number.isNaN(time)) throw new Error(`不是时间：${text}`)
  return time
}

/** How long ago, in people's words. */
export function timeAgo(time: number) {
  const minutes = Math.floor((now() - time) / 60_000)
  const text = dateTime(time)
  if (minutes < 1) return '刚刚'
  if (minutes < 60) return `${minutes}分钟前`
  if (dayOf(time) === dayOf(now())) return `${Math.floor(minutes / 60)}小时前`
  if (dayOf(time) === dayOf(now() - day)) return `昨天 ${text.slice(11, 16)}`
  return text.slice(0, 4) === dateTime(now()).slice(0, 4) ? text.slice(5, 16) : dayOf(time)
}

/** Time left, as 47:59:59. */
export const countdown = (milliseconds: number) => timeText(Math.max(0, milliseconds / 1000))
