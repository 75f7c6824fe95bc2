import { clock, timeText } from './countdown'

/** China's clock, which all texts of the backend follow, whatever the phone's own says: its "UTC" day and hour. */
const inChina = (time: number | string | Date) => new Date(new Date(time).getTime() + 8 * 3_600_000)

/** A time as text: 2026-03-02 00:00:00. */
export function formatTime(time: number | string | Date) {
  const date = inChina(time)
  const day = [date.getUTCFullYear(), clock(date.getUTCMonth() + 1), clock(date.getUTCDate())].join('-')
  return `${day} ${clock(date.getUTCHours(), date.getUTCMinutes(), date.getUTCSeconds())}`
}

/** The day in China, as 2026-03-02. */
export const dayOf = (time: number | Date = Date.now()) => formatTime(time).slice(0, 10)

/** A day for calendars to pick from: those read the phone's own clock. */
export const calendarDay = (day = dayOf()) => new Date(day.replace(/-/g, '/'))

/** As 3月2日, of a text like 2026-03-02 09:30:00. */
export function monthAndDay(text: string) {
  const [, month, day] = text.slice(0, 10).split('-').map(Number)
  return `${month}月${day}日`
}

/** The moment that a text of the backend names, as 2026-03-02 09:30:00. Older iPhones can't read it as it stands. */
export function timeOf(text: string) {
  const [day, time = '00:00'] = text.split(' ')
  return new Date(`${day}T${time}+08:00`).getTime()
}

/** When a message was written, as briefly as its age allows: 下午15:05, 昨天下午15:05, 3月2日下午15:05. */
export function timestamp2date(time: number | string) {
  const date = inChina(Number(time))
  const now = inChina(Date.now())
  const hour = date.getUTCHours()
  const hourAndMinute = `${partOfDay(hour)}${hour}:${clock(date.getUTCMinutes())}`
  const dayAndTime = `${date.getUTCMonth() + 1}月${date.getUTCDate()}日${hourAndMinute}`

  const isLong = now.setUTCMilliseconds(0) - date.getTime() > 86_400_000
  const year = date.getUTCFullYear()
  if (year !== now.getUTCFullYear() && (isLong || date > now)) return `${year}年${dayAndTime}`
  if (isLong) return dayAndTime
  return date.getTime() < now.setUTCHours(0, 0, 0, 0) ? `昨天${hourAndMinute}` : hourAndMinute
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
