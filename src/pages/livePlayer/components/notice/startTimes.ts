import { formatTime } from '@/lib/time'

/** The first moment a live can be announced for: a quarter of an hour ahead, or the full hour if that comes before. */
export function firstStart(now = Date.now()) {
  const first = new Date(now + 15 * 60_000)
  first.setSeconds(0, 0)
  const isSameDay = first.getDate() === new Date(now).getDate()
  if (isSameDay && first.getHours() !== new Date(now).getHours()) first.setMinutes(0)
  return first
}

const dayText = (date: Date) => formatTime(date).slice(0, 10)
/** What the wheels for day, hour and minute show of a moment. */
export const wheelsAt = (moment: Date) => [dayText(moment), moment.getHours(), moment.getMinutes()] as const
export type Wheels = ReturnType<typeof wheelsAt>

/** The moment that the wheels show, or the first one where that has passed. */
export function momentOf([day, hour, minute]: Wheels, first: Date) {
  const moment = new Date(`${day.replace(/-/g, '/')} ${hour}:${minute}:00`)
  return moment < first ? first : moment
}

const counted = (from: number, to: number, unit: string) =>
  Array.from({ length: to - from + 1 }, (_, index) => ({ value: from + index, label: `${from + index}${unit}` }))

/** All that the wheels offer while they show `moment`: thirty days, of which only the first one lacks hours. */
export function startColumns(moment: Date, first: Date) {
  const days = Array.from({ length: 30 }, (_, later) => {
    const date = new Date(first.getFullYear(), first.getMonth(), first.getDate() + later)
    return { value: dayText(date), label: `${date.getMonth() + 1}月${date.getDate()}日` }
  })
  const isFirstDay = dayText(moment) === dayText(first)
  const isFirstHour = isFirstDay && moment.getHours() === first.getHours()
  return [
    days,
    counted(isFirstDay ? first.getHours() : 0, 23, '时'),
    counted(isFirstHour ? first.getMinutes() : 0, 59, '分'),
  ]
}
