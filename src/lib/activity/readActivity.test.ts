import { beforeEach, expect, test, vi } from 'vitest'
import type { EnrollCostInfo } from '@/api/records/activity'
import { feeOf, secondsUntilClosed } from './readActivity'

beforeEach(() => void vi.useFakeTimers({ now: Date.parse('2026-06-01T12:00+08:00') }))

const paid = { type: 1, costTitle: '票', price: 100 } as const
const reduced = { ...paid, isDiscount: 1, discountPrice: '80', discountEndTime: '2026-06-01 00:00:00' } as const
test.each<[string, EnrollCostInfo | undefined, string | undefined]>([
  ['without a fee nothing', undefined, undefined],
  ['on a discount’s last day the lower price', reduced, '80'],
  ['after it the whole price', { ...reduced, discountEndTime: '2026-05-31 00:00:00' }, '100'],
  ['where nobody says how long it holds, the lower price', { ...reduced, discountEndTime: undefined }, '80'],
  ['with a discount that was taken back the whole price', { ...reduced, isDiscount: 0 }, '100'],
])('enrolling costs %s', (_, fee, yuan) => expect(feeOf(fee)).toBe(yuan))

test.each([
  ['1:2:3:4', 93784],
  ['00:00:00:00', 0],
  ['', 3600],
  [null, 3600],
])('with a countdown of %o people can enroll for %i more seconds', (countdownTime, seconds) =>
  expect(secondsUntilClosed({ countdownTime, endEnrollTime: '2026-06-01 13:00:00' })).toBe(seconds),
)
