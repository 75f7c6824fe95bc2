/*
 * Checks with fake timers that ending the scope clears the waiting step and that a later request
 * sets no new one.
 */
import { expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { useDelays } from './useDelays'

test('a page that has gone leaves no step behind, whoever asks for one by then', () => {
  vi.useFakeTimers()
  const scope = effectScope()
  const later = scope.run(useDelays)!
  later('card', 5000, () => {})
  scope.stop()
  later('card', 5000, () => {})
  expect(vi.getTimerCount()).toBe(0)
  vi.useRealTimers()
})
