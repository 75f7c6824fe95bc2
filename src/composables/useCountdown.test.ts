import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { useCountdown } from './useCountdown'

beforeEach(() => vi.useFakeTimers())
afterEach(() => vi.useRealTimers())

test('counts by the clock, also after a sleep, and stops at zero', () => {
  const { parts, start } = effectScope().run(useCountdown)!
  start(93_784)
  expect(parts.value).toEqual([1, 2, 3, 4])
  vi.advanceTimersByTime(1000)
  expect(parts.value).toEqual([1, 2, 3, 3])

  vi.setSystemTime(Date.now() + 86_400_000) // Asleep: the clock goes on, the ticks don't.
  vi.advanceTimersByTime(1000)
  expect(parts.value).toEqual([0, 2, 3, 2])

  vi.setSystemTime(Date.now() + 86_400_000)
  vi.advanceTimersByTime(1000)
  expect(parts.value).toEqual([0, 0, 0, 0])
  expect(vi.getTimerCount()).toBe(0)
})

test('starting over leaves one ticker, and none once its component has gone', () => {
  const scope = effectScope()
  const { start } = scope.run(useCountdown)!
  start(60)
  start(30)
  expect(vi.getTimerCount()).toBe(1)
  scope.stop()
  expect(vi.getTimerCount()).toBe(0)
})
