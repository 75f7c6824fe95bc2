import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import { getUserInfo } from '@/api/user-service'
import { useMe } from '@/store/me'
import { setUserInfo } from './session'

vi.mock('@/api/user-service', () => ({ getUserInfo: vi.fn() }))

let storage: Record<string, unknown>
const known = { token: 't1', userInfo: { id: 1, vipExpireLevel: 2 } }

beforeEach(() => {
  storage = { ...known }
  vi.stubGlobal('uni', {
    getStorageSync: (key: string) => storage[key] ?? '',
    setStorageSync: (key: string, value: unknown) => (storage[key] = value),
  })
  setActivePinia(createPinia())
})

const answer = (code: number) => Promise.resolve({ code, message: '', data: { id: 1 } } as never)

test('a refresh replaces the whole record, and a failed one changes nothing', async () => {
  vi.mocked(getUserInfo).mockReturnValueOnce(answer(1003)).mockRejectedValueOnce({ message: '网络超时' })
  expect([(await setUserInfo())?.code, await setUserInfo()]).toEqual([1003, undefined])
  expect([storage, useMe().user]).toEqual([known, known.userInfo])

  vi.mocked(getUserInfo).mockReturnValueOnce(answer(0))
  await setUserInfo()
  expect([storage.userInfo, useMe().user]).toEqual([{ id: 1 }, { id: 1 }])
})

test('a refresh that arrives after the logout brings nobody back', async () => {
  vi.mocked(getUserInfo).mockReturnValueOnce(answer(0))
  const refresh = setUserInfo()
  storage = {}
  await refresh
  expect(storage).toEqual({})
})
