import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import { getUserInfo } from '@/api/user-service'
import { useMe } from '@/store/me'
import { setUserInfo, storeLogin } from './session'

vi.mock('@/api/user-service', () => ({ getUserInfo: vi.fn() }))

let storage: Record<string, unknown>
const known = { token: 't1', userInfo: { id: 1, vipExpireLevel: 2 } }

beforeEach(() => {
  storage = { ...known }
  vi.stubGlobal('uni', {
    getStorageSync: (key: string) => storage[key] ?? '',
    setStorageSync: (key: string, value: unknown) => (storage[key] = value),
    removeStorageSync: (key: string) => delete storage[key],
    getStorageInfoSync: () => ({ keys: Object.keys(storage) }),
  })
  vi.stubGlobal('getCurrentPages', () => [])
  setActivePinia(createPinia())
})

const answer = (code: number) => Promise.resolve({ code, message: '', data: { id: 1 } } as never)

test('a refresh replaces the whole record, and a failed one changes nothing', async () => {
  vi.mocked(getUserInfo).mockReturnValueOnce(answer(1)).mockRejectedValueOnce({ message: '网络超时' })
  expect([await setUserInfo(), await setUserInfo()]).toEqual([false, false])
  expect([storage, useMe().user]).toEqual([known, known.userInfo])

  vi.mocked(getUserInfo).mockReturnValueOnce(answer(0))
  expect(await setUserInfo()).toBe(true)
  expect([storage.userInfo, useMe().user]).toEqual([{ id: 1 }, { id: 1 }])
})

test.each([
  ['an answer brings nobody back who has signed out', 0, {}],
  ['an end of the login leaves a newer one alone', 1018, { token: 't2', userInfo: { id: 2 } }],
])('too late, %s', async (_, code, now) => {
  vi.mocked(getUserInfo).mockReturnValueOnce(answer(code))
  const refresh = setUserInfo()
  storage = { ...now }
  await refresh
  expect(storage).toEqual(now)
})

test('whoever signs in where another login has ended finds nothing of its user', () => {
  storage = { launchFlag: true, registerUserId: 1, registerName: '林', circleDetail: { memberType: 1 } }
  const signIn = (id: number) => storeLogin({ id, token: 't' } as never)
  signIn(1)
  expect(storage).toMatchObject({ registerName: '林', circleDetail: { memberType: 1 } })
  signIn(2)
  expect(storage).toEqual({ launchFlag: true, registerUserId: 2, token: 't', userInfo: { id: 2, token: 't' } })
})
