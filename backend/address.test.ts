/*
 * Tests which callers reach the backstage actions and the API, and under which address. Requests
 * go straight into the app with made-up sockets and headers, so that one can seem to come from
 * this machine, from the network or through a proxy. Every test starts by opening the test world
 * and setting a public address, on which the expected results depend.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { signApi } from '@/lib/sign'
import { app } from './app'
import { actions } from './backstage'
import { openTestWorld } from './worlds'

beforeEach(() => {
  openTestWorld()
  // The address is read from the environment at each use, so setting it after the imports still
  // takes effect.
  vi.stubEnv('VITE_PUBLIC_URL', 'https://app.example/')
})

/** A request as it comes in from the network. */
function ask(path: string, body: object, headers: Record<string, string>, remoteAddress = '127.0.0.1') {
  // Whether a caller is local is judged by these two addresses: the default for remoteAddress
  // equals localAddress and so means this very machine.
  const incoming = { url: path, headers, socket: { remoteAddress, localAddress: '127.0.0.1' } }
  const init = { method: 'POST', body: JSON.stringify(body), headers }
  // The third argument becomes the context's env, where the app looks for the incoming message.
  return app.request(`http://${headers.host}${path}`, init, { incoming })
}

test.each([
  { who: 'whoever sits here', host: 'localhost:5173', login: 200, weChat: 200 },
  { who: 'another computer', host: '192.168.1.5:5173', from: '192.168.1.9', login: 403, weChat: 200 },
  { who: 'another computer that lies about the name', host: 'localhost', from: '192.168.1.9', login: 403, weChat: 200 },
  { who: 'a visitor through the proxy', host: 'app.example', login: 403, weChat: 200 },
  { who: 'a visitor whose name the proxy hides', host: 'localhost', forwarded: '203.0.113.7', login: 403, weChat: 200 },
  { who: "another website's name for this machine", host: 'rebound.example:5173', login: 403, weChat: 403 },
])('behind the scenes, $who is answered $login and $weChat', async ({ host, forwarded, from, login, weChat }) => {
  // The header is left out entirely when a row has none: isFromHere asks whether the key exists,
  // and even an undefined value would count as forwarded.
  const headers = { host, 'content-type': 'application/json', ...(forwarded && { 'x-forwarded-for': forwarded }) }
  const status = async (action: string) =>
    (await ask(`/backstage/${action}`, { phone: '13800000001' }, headers, from)).status
  expect(await status('login')).toBe(login)
  // Naming the more open action in the query must not loosen the rule for login.
  expect(await status('login?/backstage/weChat')).toBe(login)
  expect(await status('weChat')).toBe(weChat)
})

test('under the public address calls are signed with it, and pictures lie below it', async () => {
  const url = '/api/user-service/user/getUserInfo'
  const fields: { token: string; sign?: string } = actions.get('login')!.run({ phone: '13800000001' }) as never
  const body = { token: fields.token, sign: '' }
  // Signed with https, though ask sends the request over http: the call succeeds only if the
  // server checks the signature against its public address.
  signApi(`https://app.example${url}`, { token: fields.token }, (sign) => (body.sign = sign))
  const { code, data } = await (await ask(url, body, { host: 'app.example' })).json()
  expect(code).toBe(0)
  expect(data.face).toBe('https://app.example/bucket/demo/people/1.png')
  const fromThere = { host: 'app.example', origin: 'https://app.example' }
  expect((await ask('/backstage/weChat', { phone: '13800000001' }, fromThere)).status).toBe(200)
})

test('a misspelt or failing action says so', async () => {
  const headers = { host: 'localhost', 'content-type': 'application/json' }
  const misspelt = await ask('/backstage/logn', {}, headers)
  expect([misspelt.status, await misspelt.text()]).toEqual([404, expect.stringContaining('logn')])
  for (const [action, fields] of Object.entries({ world: { name: 'nowhere' }, login: { phone: 'nobody' } })) {
    const failing = await ask(`/backstage/${action}`, fields, headers)
    // The pattern covers both rounds: the first failure names the world that was asked for, the
    // second says that there is no such user.
    expect([failing.status, await failing.text()]).toEqual([400, expect.stringMatching(/nowhere|没有这个用户/)])
  }
})

test('a call of several megabytes is refused in words', async () => {
  const answer = await ask('/api/user-service/user/getUserInfo', { token: 'x'.repeat(3e6) }, { host: 'localhost' })
  // Any Chinese character will do: the answer has to be JSON with a message in words, not just a
  // bare status.
  expect((await answer.json()).message).toMatch(/\p{Script=Han}/u)
})
