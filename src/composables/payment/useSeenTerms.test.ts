/*
 * Expects a price that rises during a tap to stop that tap and one 300 ms later, and one after
 * 1000 ms to go through.
 */
import { expect, test, vi } from 'vitest'
import { useSeenTerms } from './useSeenTerms'

test('changed terms stop an order, and the second of two quick taps', async () => {
  vi.useFakeTimers()
  let price = 100
  const check = useSeenTerms(() => String(price))
  const tap = () => check(async () => void (price = 110))
  const refusal = { message: '商品价格已变化，请确认后再提交' }
  await expect(tap()).rejects.toEqual(refusal)
  vi.advanceTimersByTime(300)
  await expect(tap()).rejects.toEqual(refusal)
  vi.advanceTimersByTime(700)
  await tap()
})
