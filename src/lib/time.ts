import { clock, timeText } from './countdown'

/** A time as text: 2026-03-02 00:00:00. */
export function formatTime(time: number | string | Date) {
  const date = new Date(time)
  const day = [date.getFullYear(), clock(date.getMonth() + 1), clock(date.getDate())].join('-')
  return `${day} ${clock(date.getHours(), date.getMinutes(), date.getSeconds())}`
}

/** The moment that a text of the backend names, as 2026-03-02 09:30:00. Older iPhones can't read its "-". */
export const timeOf = (text: string) => new Date(text.replace(/-/g, '/')).getTime()

/** When a message was written, as briefly as its age allows: 下午15:05, 昨天下午15:05, 3月2日下午15:05. */
export function timestamp2date(time: number | string) {
  const date = new Date(Number(time))
  const now = new Date()
  const hour = date.getHours()
  const hourAndMinute = `${partOfDay(hour)}${hour}:${clock(date.getMinutes())}`
  const dayAndTime = `${date.getMonth() + 1}月${date.getDate()}日${hourAndMinute}`

  if (date.getFullYear() > now.getFullYear()) return `${date.getFullYear()}年${dayAndTime}`
  if (now.setMilliseconds(0) - date.getTime() > 86_400_000) return dayAndTime
  return date.getTime() < now.setHours(0, 0, 0, 0) ? `昨天${hourAndMinute}` : hourAndMinute
}

function partOfDay(hour: number) {
  if (hour <= 6) return '凌晨'
  if (hour <= 12) return '上午'
  if (hour <= 14) return '中午'
  if (hour <= 18) return '下午'
  return '晚上'
}

/** The length of a video in seconds, as 01:01:15. */
export function formateSeconds(duration: number | string) {
  const seconds = parseInt(String(duration || 0))
  return Number.isNaN(seconds) ? '' : timeText(seconds)
}
