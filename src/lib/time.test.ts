import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { formateSeconds, formatTime, timeOf, timestamp2date } from './time'

const { TZ } = process.env
beforeEach(() => void (process.env.TZ = 'America/New_York'))
afterEach(() => {
  process.env.TZ = TZ ?? ''
  vi.useRealTimers()
})
const inChina = (time: string) => new Date(`${time}+08:00`)

test.each([
  ['2026-06-02T15:15', '2026-06-02T15:05', '下午15:05'],
  ['2026-06-02T12:40', '2026-06-02T12:30', '上午12:30'],
  ['2026-06-02T07:09', '2026-06-02T06:59', '凌晨6:59'],
  ['2026-06-02T07:09', '2026-06-02T00:00', '凌晨0:00'],
  ['2026-06-02T15:05:00.400', '2026-06-01T15:05', '昨天下午15:05'],
  ['2026-06-02T15:05', '2026-06-01T23:59:59.500', '昨天晚上23:59'],
  ['2026-06-02T15:05', '2026-06-01T14:05', '6月1日中午14:05'],
  ['2026-01-01T09:00', '2025-12-31T23:05', '昨天晚上23:05'],
  ['2026-06-02T15:05', '2025-06-01T15:05', '2025年6月1日下午15:05'],
  ['2026-06-02T15:05', '2027-06-01T15:05', '2027年6月1日下午15:05'],
])('at %s in China a message of %s was written %s, wherever it is read', (now, time, text) => {
  vi.useFakeTimers({ now: inChina(now) })
  expect(timestamp2date(String(inChina(time).getTime()))).toBe(text)
})

test.each([
  [59, '00:00:59'],
  [3599, '00:59:59'],
  [3661, '01:01:01'],
  [360_000, '100:00:00'],
  ['12.7', '00:00:12'],
  ['', '00:00:00'],
  ['unknown', ''],
])('a video of %s seconds lasts %s', (seconds, text) => {
  expect(formateSeconds(seconds)).toBe(text)
})

test('times travel as texts in China’s time, each part with its two digits', () => {
  const time = inChina('2026-03-02T00:00:05').getTime()
  expect(formatTime(time)).toBe('2026-03-02 00:00:05')
  expect(timeOf('2026-03-02 00:00:05')).toBe(time)
  expect(timeOf('2026-03-02')).toBe(time - 5000)
})
