import type { CountdownText } from '@/api/records/order'

/** The seconds of a time left like 47:59:59; none for a text that isn't one. */
export function secondsOf(text?: CountdownText | null) {
  const [hours = 0, minutes = 0, seconds = 0] = (text ?? '').split(':').map(Number)
  return hours * 3600 + minutes * 60 + seconds || 0
}

/** The parts of a time, each with two digits or more, as 04:59. */
export const clock = (...parts: number[]) => parts.map((part) => String(Math.floor(part)).padStart(2, '0')).join(':')

/** Seconds as 47:59:59; days aren't counted apart. */
export const timeText = (seconds: number) => clock(seconds / 3600, (seconds / 60) % 60, seconds % 60)
