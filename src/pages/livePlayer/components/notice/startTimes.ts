import { clock } from '@/lib/countdown'
import { dayOf, formatTime, monthAndDay, timeOf } from '@/lib/time'

const minute = 60_000
const day = 24 * 60 * minute
const hourAt = (time: number | Date) => Number(formatTime(time).slice(11, 13))
const minuteAt = (time: number | Date) => Number(formatTime(time).slice(14, 16))

/** The first moment a live can be announced for: a quarter of an hour ahead, or the full hour if that comes before. */
export function firstStart(now = Date.now()) {
  const first = now + 15 * minute - (now % minute)
  const passesHour = dayOf(first) === dayOf(now) && hourAt(first) !== hourAt(now)
  return new Date(passesHour ? first - minuteAt(first) * minute : first)
}

/** What the wheels for day, hour and minute show of a moment. */
export const wheelsAt = (moment: Date) => [dayOf(moment), hourAt(moment), minuteAt(moment)] as const
export type Wheels = ReturnType<typeof wheelsAt>

/** The moment that the wheels show, or the first one where that has passed. */
export function momentOf([day, hour, minute]: Wheels, first: Date) {
  const moment = new Date(timeOf(`${day} ${clock(hour, minute)}`))
  return moment < first ? first : moment
}

const counted = (from: number, to: number, unit: string) =>
  Array.from({ length: to - from + 1 }, (_, index) => ({ value: from + index, label: `${from + index}${unit}` }))

/** All that the wheels offer while they show `moment`: thirty days, of which only the first one lacks hours. */
export function startColumns(moment: Date, first: Date) {
  const days = Array.from({ length: 30 }, (_, later) => {
    const value = dayOf(first.getTime() + later * day)
    return { value, label: monthAndDay(value) }
  })
  const isFirstDay = dayOf(moment) === dayOf(first)
  const isFirstHour = isFirstDay && hourAt(moment) === hourAt(first)
  return [days, counted(isFirstDay ? hourAt(first) : 0, 23, '时'), counted(isFirstHour ? minuteAt(first) : 0, 59, '分')]
}
