import type { CountdownText } from '@/api/records/order'

/** The seconds of a time left like 47:59:59; none for a text that isn't one. */
export function secondsOf(text: CountdownText = '') {
  const [hours = 0, minutes = 0, seconds = 0] = text.split(':').map(Number)
  return hours * 3600 + minutes * 60 + seconds || 0
}

/** Seconds left, as 47:59:59. */
export const timeText = (seconds: number) =>
  [seconds / 3600, (seconds / 60) % 60, seconds % 60].map((part) => String(Math.floor(part)).padStart(2, '0')).join(':')
