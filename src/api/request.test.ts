import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { useStore } from '@/store'
import { useMe } from '@/store/me'
import { request } from './request'

interface Sent {
  url: string
  data: Record<string, unknown>
  success(answer: { data: unknown }): void
  fail(): void
}

/** The page framework, as far as a request needs it. */
let storage: Record<string, unknown>
let sent: Sent[]
let front: string
const redirectTo = vi.fn(({ complete }: { complete(): void }) => setTimeout(complete))

beforeEach(() => {
  storage = { token: 't1', userInfo: { id: 1 }, launchFlag: true }
  sent = []
  redirectTo.mockClear()
  vi.stubGlobal('location', { origin: 'http://phone.test' })
  vi.stubGlobal('uni', {
    getStorageSync: (key: string) => storage[key] ?? '',
    removeStorageSync: (key: string) => delete storage[key],
    clearStorageSync: () => (storage = {}),
    request: (options: Sent) => sent.push({ ...options, data: { ...options.data } }),
    showModal: ({ success }: { success(): void }) => success(),
    redirectTo,
  })
  front = 'pages/index/index'
  vi.stubGlobal('getCurrentPages', () => [{ route: front }])
  setActivePinia(createPinia())
})

const ask = (data?: object) => request({ url: 'user-service/user/getUserInfo', method: 'POST', isSign: true, data })

afterEach(() => new Promise((moved) => setTimeout(moved)))

test('a record that is sent again is signed as if it were new', () => {
  vi.setSystemTime(1700000000000)
  const fields = { toPage: 1 }
  ask(fields)
  ask(fields)
  expect(sent[0].data).toMatchObject({ toPage: 1, token: 't1', timestamp: 1700000000000 })
  expect(sent[1].data.sign).toBe(sent[0].data.sign)
})

test('several calls that meet an expired login end on one login page, with the login forgotten', async () => {
  const store = useStore()
  store.recommendUserId = '12'
  const answers = [ask(), ask(), ask()]
  for (const { success } of sent) success({ data: { code: 1005, message: 'expired' } })

  expect(await Promise.all(answers)).toHaveLength(3)
  expect(redirectTo).toHaveBeenCalledTimes(1)
  expect(storage).toEqual({ launchFlag: true })
  expect([useMe().isGuest, store.recommendUserId]).toEqual([true, ''])
})

test.each([
  ['a late answer leaves a newer login alone', { token: 't2' }, 'pages/index/index', 0, '12'],
  ['a newcomer keeps the one who sent them', { token: '' }, 'pages/index/index', 1, '12'],
  ['whoever is signing in stays there', { token: 't1' }, 'pages/login/register', 0, ''],
  ['whoever fills in the first card does not', { token: 't1' }, 'pages/login/cardEdit', 1, ''],
])('an expired login: %s', async (_, now, page, moves, recommendUserId) => {
  if (!now.token) storage = {}
  useStore().recommendUserId = '12'
  const answer = ask()
  storage.token = now.token
  front = page
  sent[0].success({ data: { code: 1005, message: '' } })
  await answer
  expect(redirectTo).toHaveBeenCalledTimes(moves)
  expect(useStore().recommendUserId).toBe(recommendUserId)
})

test('an account that was forced out leaves nothing on the phone', async () => {
  const answer = ask()
  sent[0].success({ data: { code: 1007, message: 'elsewhere' } })
  await answer
  expect(storage).toEqual({})
})

test('fails only when no answer comes', async () => {
  const lost = ask()
  sent[0].fail()
  await expect(lost).rejects.toEqual({ message: '网络超时' })
})
