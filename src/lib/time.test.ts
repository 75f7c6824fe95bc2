import { afterEach, expect, test, vi } from 'vitest'
import { formateSeconds, formatTime, timeOf, timestamp2date } from './time'

afterEach(() => void vi.useRealTimers())

test.each([
  ['2026-06-02T15:15', '2026-06-02T15:05', '下午15:05'],
  ['2026-06-02T12:40', '2026-06-02T12:30', '上午12:30'],
  ['2026-06-02T07:09', '2026-06-02T06:59', '凌晨6:59'],
  ['2026-06-02T07:09', '2026-06-02T00:00', '凌晨0:00'],
  ['2026-06-02T15:05:00.400', '2026-06-01T15:05', '昨天下午15:05'],
  ['2026-06-02T15:05', '2026-06-01T23:59:59.500', '昨天晚上23:59'],
  ['2026-06-02T15:05', '2026-06-01T14:05', '6月1日中午14:05'],
  ['2026-01-01T09:00', '2025-12-31T23:05', '昨天晚上23:05'],
  ['2026-06-02T15:05', '2025-06-01T15:05', '6月1日下午15:05'],
  ['2026-06-02T15:05', '2027-06-01T15:05', '2027年6月1日下午15:05'],
])('at %s a message of %s was written %s', (now, time, text) => {
  vi.useFakeTimers({ now: new Date(now) })
  expect(timestamp2date(String(new Date(time).getTime()))).toBe(text)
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

test('each part of a full time has its two digits', () => {
  expect(formatTime(new Date(2026, 2, 2))).toBe('2026-03-02 00:00:00')
})

test("a time as text is read on the phone's own clock", () => {
  expect(formatTime(timeOf('2026-03-02 09:30:00'))).toBe('2026-03-02 09:30:00')
})
