/*
 * Drives `request` with no network by stubbing the global `uni`, so that each outgoing call lands
 * in `sent` and the test itself plays the backend by calling `success` or `fail`. The storage, the
 * page in front and the list of sent calls are shared variables that the stubs read anew at every
 * call; a test can therefore change them between question and answer. Much of it checks what an
 * ended login does to storage, pages and notices. The last tests put a `firstCall` in place, a
 * request that the document made before the app did.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import { signApi } from '@/lib/sign'
import { useStore } from '@/store'
import { useMe } from '@/store/me'
import { getLiveCommonMixStreamList } from './live-service'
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
let front: object
/**
 * Each opening makes a new `$vm`, so the same route opened twice still counts as two pages.
 */
const open = (route: string) =>
  (front = { route, $vm: { $: {} }, $page: { path: `/${route}`, options: { name: 'a&b' } } })
/**
 * Moves the front page as a real redirect would. It also serves as `navigateTo`, so its call count
 * covers both ways of leaving a page.
 */
const redirectTo = vi.fn(({ url }: { url: string }) => open(url.slice(1)))
const showModal = vi.fn(async () => ({ confirm: true }))
const showToast = vi.fn()

beforeEach(() => {
  storage = { token: 't1', userInfo: { id: 1 }, launchFlag: true }
  sent = []
  redirectTo.mockClear()
  showModal.mockClear()
  showToast.mockClear()
  vi.useFakeTimers()
  // Has to follow `useFakeTimers`: only then is `setTimeout` the fake one, and frames pass when a
  // test advances the clock.
  vi.stubGlobal('requestAnimationFrame', setTimeout)
  vi.stubGlobal('location', { origin: 'http://phone.test' })
  vi.stubGlobal('uni', {
    getStorageSync: (key: string) => storage[key] ?? '',
    setStorageSync: (key: string, value: unknown) => (storage[key] = value),
    removeStorageSync: (key: string) => delete storage[key],
    getStorageInfoSync: () => ({ keys: Object.keys(storage) }),
    // The copy keeps the fields as they were at sending, even if the caller's object changes or is
    // sent again.
    request: (options: Sent) => sent.push({ ...options, data: { ...options.data } }),
    showModal,
    showToast,
    redirectTo,
    navigateTo: redirectTo,
  })
  open('pages/index/index')
  vi.stubGlobal('getCurrentPages', () => [front])
  setActivePinia(createPinia())
})

const ask = (data?: object, url = 'user-service/user/getUserInfo') =>
  request({ url, method: 'POST', isSign: true, data })

test('a record that is sent again is signed as if it were new', () => {
  vi.setSystemTime(1700000000000)
  const fields = { toPage: 1 }
  ask(fields)
  ask(fields)
  // The clock stands still, so equal fields must give equal signatures. A token or sign written
  // back into `fields` by the first call would show up in the second.
  expect(sent[0].data).toMatchObject({ toPage: 1, token: 't1', timestamp: 1700000000000 })
  expect(sent[1].data.sign).toBe(sent[0].data.sign)
})

test('several calls that meet an expired login end on one login page, with the login forgotten', async () => {
  useStore().recommendUserId = '12'
  const answers = [ask(), ask(), ask()]
  // The login takes a moment to come up.
  redirectTo.mockReturnValueOnce(front as never)
  // The stubbed return value replaces `open`, so the second and third answers still find the index
  // page in front.
  for (const { success } of sent) success({ data: { code: 1005, message: 'expired' } })

  expect(await Promise.all(answers)).toHaveLength(3)
  // The name is encoded twice: `a&b` becomes `a%26b` in the page's own query, then the whole path
  // is encoded as one parameter.
  const target = encodeURIComponent('/pages/index/index?name=a%26b')
  const url = `/pages/login/login?redirectTo=${target}&recommendUserId=12&userId=1`
  expect(redirectTo.mock.calls).toEqual([[{ url }]])
  expect(showToast.mock.calls).toEqual([[{ title: 'expired', icon: 'none' }]])
  // Token and user record go, the user's id stays behind as `registerUserId`, and unrelated keys
  // such as `launchFlag` survive.
  expect(storage).toEqual({ launchFlag: true, registerUserId: 1 })
  expect(useMe().isGuest).toBe(true)
})

// `token` is stored when the call goes out and `then` when its answer comes; `asks` and `then` in
// the third column are the pages in front at those two moments. The last number is how many
// redirects follow. In the first row t1 has become t2 by the time of the answer, so the page
// stays: 0.
test.each([
  ['a newer login stays', { token: 't1', then: 't2' }, {}, 0],
  ['a guest has none, and is led to one', { token: '', then: '' }, {}, 1],
  ['a guest goes on watching a live', { token: '', then: '' }, { url: getLiveCommonMixStreamList.url }, 0],
  ['a user doesn’t', { token: 't1', then: 't1' }, { url: getLiveCommonMixStreamList.url }, 1],
  ['a page that was opened meanwhile stays', { token: 't1', then: 't1' }, { then: 'pages/shop/otherIndex' }, 0],
  ['whoever is signing in stays there', { token: 't1', then: 't1' }, { asks: 'pages/login/register' }, 0],
  ['whoever fills in the first card does not', { token: 't1', then: 't1' }, { asks: 'pages/login/cardEdit' }, 1],
])('an ended login: %s', async (_, { token, then }, page: { url?: string; asks?: string; then?: string }, moves) => {
  storage = token ? { token, userInfo: { id: 1 } } : {}
  if (page.asks) open(page.asks)
  const answer = ask({}, page.url)
  if (then) storage.token = then
  if (page.then) open(page.then)
  sent[0].success({ data: { code: 1005, message: '登录已过期' } })
  // A call sent without a token gets the guest's text in place of the backend's, whether or not a
  // redirect follows.
  expect((await answer).message).toBe(token ? '登录已过期' : '请先登录')
  expect(redirectTo).toHaveBeenCalledTimes(moves)
})

test('a login whose end another page learnt first still leads to the login page', async () => {
  ask()
  open('pages/personal/notice')
  const late = ask()
  // The index page's answer comes first and ends the login while another page is in front. The
  // second answer then finds no token in storage, yet its own page is in front and has to move.
  for (const { success } of sent) success({ data: { code: 1005, message: 'expired' } })
  await late
  expect(redirectTo).toHaveBeenCalledOnce()
})

test('an account that was forced out leaves only what has no answer yet, and is told once', async () => {
  const unsent = { unanswered: { '1 withdrawal': {} }, unsentLines: [{ from: 1 }] }
  Object.assign(storage, unsent)
  const answers = [ask(), ask()]
  for (const { success } of sent) success({ data: { code: 1007, message: 'elsewhere' } })
  await Promise.all(answers)
  // Stricter than code 1005: `launchFlag` goes as well, and only the two kinds of unfinished work
  // and the user's id remain.
  expect(storage).toEqual({ ...unsent, registerUserId: 1 })
  expect(showModal).toHaveBeenCalledOnce()
})

test('a page that opens behind the notice of a forced-out login is still that user’s', async () => {
  let read = (_: { confirm: boolean }) => {}
  // Holds the notice open until the test calls `read`, so a page can open and be refused behind
  // it.
  showModal.mockReturnValueOnce(new Promise((done) => (read = done)))
  const ended = ask()
  sent[0].success({ data: { code: 1007, message: 'elsewhere' } })
  await ended
  open('pages/order/orderDetail')
  const refused = ask()
  sent[1].success({ data: { code: 1005, message: '请先登录' } })
  await refused
  read({ confirm: true })
  await vi.runAllTimersAsync()
  // One redirect in all, leading back to the page opened last. The id is still 1 although the
  // login was already forgotten when that page asked.
  expect(redirectTo.mock.calls).toEqual([[{ url: expect.stringMatching(/orderDetail.*&userId=1$/) }]])
})

test('fails only when no answer comes', async () => {
  const lost = ask()
  sent[0].fail()
  await expect(lost).rejects.toEqual({ message: '网络超时' })
})

test.each([
  ['takes over what the document has asked already', { userId: 1 }, { code: 0 }, 0],
  ['asks by itself if that failed', { userId: 1 }, undefined, 1],
  ['asks by itself if it wants to know something else', { userId: 2 }, { code: 0 }, 1],
])('%s', async (_, asked, answer, count) => {
  const url = 'http://phone.test/api/user-service/user/getUserInfo'
  // The signature covers the timestamp, so `firstCall` carries both; different fields, such as
  // `userId` 2, give a different sign and no match.
  signApi(url, { ...asked, token: 't1', timestamp: 5 }, (sign) => {
    // An undefined `answer` stays undefined and stands for an early call that failed.
    const early = answer && { message: '', data: null, ...answer }
    vi.stubGlobal('firstCall', { url, timestamp: 5, sign, answer: Promise.resolve(early) })
  })
  ask({ userId: 1 })
  await vi.advanceTimersByTimeAsync(0)
  expect(sent).toHaveLength(count)
  // It counts once. The next one waits until the page has been drawn.
  ask({ userId: 1 })
  await vi.advanceTimersByTimeAsync(20)
  expect(sent).toHaveLength(count + 1)
})

test('a login whose end the document has learnt ends like any other', async () => {
  const url = 'http://phone.test/api/user-service/user/getUserInfo'
  signApi(url, { token: 't1', timestamp: 5 }, (sign) => {
    const answer = Promise.resolve({ code: 1005, message: 'expired', data: null })
    vi.stubGlobal('firstCall', { url, timestamp: 5, sign, answer })
  })
  // No `success` is called here: the code 1005 reaches `request` through `firstCall` alone.
  await ask()
  expect(useMe().isGuest).toBe(true)
})

test('other calls wait for a linked page that comes slowly, but not for long', async () => {
  const url = 'http://phone.test/api/user-service/user/getUserInfo'
  signApi(url, { userId: 1, token: 't1', timestamp: 5 }, (sign) =>
    vi.stubGlobal('firstCall', { url, timestamp: 5, sign, answer: new Promise(() => {}) }),
  )
  ask({ userId: 1 })
  ask({ userId: 2 })
  await vi.advanceTimersByTimeAsync(2000)
  expect(sent).toHaveLength(0)
  await vi.advanceTimersByTimeAsync(1000)
  // The early answer never comes. The wait ends between two and three seconds and lets one call
  // out; the other is still held.
  expect(sent).toHaveLength(1)
})
