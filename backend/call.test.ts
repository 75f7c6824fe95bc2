/*
 * Sends whole requests through the app to check what happens around a handler: signature, login,
 * broken input, picture addresses and the codes of refusals. Backstage actions are run directly to
 * log in, force out, move the clock or order an answer, while the calls themselves are signed as
 * the app signs them. Every test starts with a newly opened world, so sessions and a moved clock
 * don't reach the next one.
 */
import { beforeEach, expect, test } from 'vitest'
import { signApi } from '@/lib/sign'
import { app } from './app'
import { actions } from './backstage'
import { day, moveClock, now } from './world'
import { openTestWorld } from './worlds'

const address = 'http://phone.test/api/'

/** A call as the app makes it. */
async function call(url: string, fields: object = {}, origin = address) {
  const body: { sign?: string } = { ...fields }
  // Only the signature uses `origin`; the request always goes to `address`. The signature must be
  // in the body before the next line turns it into text.
  signApi(origin + url, body, (sign) => (body.sign = sign))
  const answer = await app.request(address + url, { method: 'POST', body: JSON.stringify(body) })
  return (await answer.json()) as { code: number; message: string; data: Record<string, string> }
}
const login = () => actions.get('login')!.run({ phone: '13800000001' }) as { token: string }

beforeEach(() => openTestWorld())

test('knows the caller by the login token alone, until it expires or is forced out', async () => {
  const getUserInfo = (fields: object) => call('user-service/user/getUserInfo', fields)
  const { token } = login()
  expect(await getUserInfo({ token })).toMatchObject({ code: 0, data: { phone: '13800000001' } })
  // A user id in the fields proves nothing: without a token there is no caller.
  expect((await getUserInfo({ userId: 1001 })).code).toBe(1005)
  expect((await getUserInfo({ token: 'made up' })).code).toBe(1005)
  // A token that isn't a text is treated like none, rather than failing with 1002.
  expect((await getUserInfo({ token: 7 })).code).toBe(1005)

  actions.get('forceOut')!.run({ phone: '13800000001' })
  expect((await getUserInfo({ token })).code).toBe(1007)

  const later = login()
  actions.get('clock')!.run({ time: '2099-01-01' })
  expect((await getUserInfo({ token: later.token })).code).toBe(1005)
})

test('a login that is used lasts, one that is left for a month ends', async () => {
  const { token } = login()
  // Each step counts from the one before. The second call comes 40 days after the login and still
  // works, because the call on day 20 prolonged it; 31 days without a call are too many.
  for (const [days, code] of [
    [20, 0],
    [20, 0],
    [31, 1005],
  ]) {
    moveClock(now() + days * day)
    expect((await call('user-service/user/getUserInfo', { token })).code).toBe(code)
  }
})

test('refuses a signature made for another address, and an unknown call, with a text', async () => {
  expect(await call('user-service/user/getUserInfo', {}, 'http://elsewhere/')).toMatchObject({ code: 1004 })
  const unknown = await call('user-service/user/nobodyAnswers')
  expect(unknown.code).not.toBe(0)
  expect(unknown.message).toMatch(/\p{Script=Han}/u)
})

// These bodies carry no signature, yet get code 1 and not 1004, since the fields are read before
// the signature is checked. `null` needs a check of its own, as its typeof is "object" too.
test.each(['', 'null', '7', '{"token":'])('a broken body (%s) is refused in words', async (body) => {
  const answer = await app.request(`${address}user-service/user/getUserInfo`, { method: 'POST', body })
  expect(await answer.json()).toMatchObject({ code: 1 })
})

test.each<object>([{}, { 0: 7 }, { toString: 1, valueOf: 1 }])(
  '%j where a number belongs is refused in words',
  async (shopId) => {
    // The last record would make a plain conversion to a number throw a TypeError, which ends as
    // 1002. The conversion that refuseAsText puts on it takes precedence, so it is refused with 1.
    expect(await call('shop-service/shop/getIndexShop', { shopId })).toMatchObject({
      code: 1,
      message: '提交的内容有误',
    })
  },
)

test('pictures travel with the address that the caller used', async () => {
  const { data } = await call('user-service/user/getUserInfo', login())
  expect(data.face).toBe('http://phone.test/bucket/demo/people/1.png')
})

test('another website open in the same browser gets nowhere behind the scenes', async () => {
  const init = { method: 'POST', body: '{"phone":"13800000001"}', headers: { origin: 'http://elsewhere.test' } }
  expect((await app.request('http://phone.test/backstage/login', init)).status).toBe(403)
})

test('answers the next call with the code that backstage asked for, once', async () => {
  // The order is used up by the first call, so the second one with the same token reaches the
  // handler.
  actions.get('next')!.run({ url: 'user-service/user/getUserInfo', code: '1002', message: '', delay: '' })
  const fields = login()
  expect((await call('user-service/user/getUserInfo', fields)).code).toBe(1002)
  expect((await call('user-service/user/getUserInfo', fields)).code).toBe(0)
})
