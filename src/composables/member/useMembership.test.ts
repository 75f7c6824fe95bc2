/*
 * Calls `buy` four times on the same membership while the plans behind it change, and reads from
 * the requested endpoints how far each call came. Only the last one gets as far as saving an
 * order.
 */
import { createPinia, setActivePinia } from 'pinia'
import { expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { sendThrough } from '@/api/service'
import { useMe } from '@/store/me'
import { useMembership } from './useMembership'

test('a level is ordered neither without a price, nor at one that was shown before the membership lapsed, or may be', async () => {
  setActivePinia(createPinia())
  const asked: string[] = []
  const kept: Record<string, unknown> = {}
  sendThrough(async ({ url }) => {
    asked.push(url.split('/').at(-1)!)
    return { code: 0, message: '测试服支付', data: 'token' }
  })
  vi.useFakeTimers()
  vi.stubGlobal('getCurrentPages', () => [])
  vi.stubGlobal('uni', {
    showToast: vi.fn(),
    showLoading: vi.fn(),
    hideLoading: vi.fn(),
    getStorageSync: (key: string) => kept[key] ?? '',
    setStorageSync: (key: string, value: unknown) => (kept[key] = value),
    showModal: async () => ({ confirm: false }),
  })
  useMe().user = { id: 1, vipLevel: 1, isVipExpire: 0 } as never

  const plans = { data: [{ level: 2 as const, amount: 615 }], failure: '网络超时', refresh: async () => {} }
  const { buy } = effectScope().run(() => useMembership({ word: '续费', plans, paid() {} }))!
  // The plans hold level 2 only, so this stops before any request.
  await buy(1)
  expect(asked).toEqual([])
  await buy(2)
  // The failed refresh stopped the call before. Now refreshing succeeds but turns 615 into 980, so
  // the next call stops as well, with nothing but a token requested.
  Object.assign(plans, { failure: '', refresh: async () => void (plans.data = [{ level: 2, amount: 980 }]) })
  await buy(2)
  expect(asked).toEqual(['getOrderToken'])
  vi.advanceTimersByTime(1000)
  await buy(2)
  // The price shown is 980 before and after refreshing, so the order is saved, as a renewal or
  // upgrade because this user is already a member.
  expect(asked.at(-1)).toBe('saveUpgradeOrRenewVipOrder')
})
