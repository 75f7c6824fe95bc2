/*
 * Counts how often a loader that fails is called again, on fake timers.
 */
import { expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { laterPart } from './loadLater'

vi.mock('./tips', () => ({ showTipsModel: () => {} }))
vi.useFakeTimers()

test('a part that is missing is asked for ever more seldom, and no more once its page has closed', async () => {
  const load = vi.fn(() => Promise.reject(new Error('404')))
  const page = effectScope()
  const part = page.run(() => laterPart(load)) as unknown as { __asyncLoader(): Promise<unknown> }
  void part.__asyncLoader()
  const asksIn = async (minutes: number) => {
    load.mockClear()
    await vi.advanceTimersByTimeAsync(minutes * 60_000)
    return load.mock.calls.length
  }
  // The pauses are 1, 2, 4, 8 and then 15 seconds, so retries come at 1, 3, 7, 15, 30, 45 and 60:
  // seven in this minute, four in the next.
  expect(await asksIn(1)).toBeLessThan(10)
  expect(await asksIn(1)).toBeLessThan(5)
  page.stop()
  expect(await asksIn(10)).toBe(0)
})
