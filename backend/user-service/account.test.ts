/*
 * Plays through registration, login, passwords, texted codes and WeChat as the app would, by
 * calling the API as a visitor or as a signed-in user. Backstage actions supply what a real phone
 * would receive, such as the text of a message or WeChat's sealed data, and moving the clock lets
 * codes, waits and proofs run out. Each test starts in a newly opened world, so the same two phone
 * numbers can serve throughout.
 */
import { beforeEach, expect, test } from 'vitest'
import {
  checkPhone,
  editPhone,
  editUserInfo,
  getUserInfo,
  passwordLogin,
  registerOrSetPassword,
  wxXcxLogin,
} from '@/api/user-service'
import { checkCode, getCode } from '@/api/push-service'
import { getWxUserPhone, getXcxOpenId } from '@/api/common-service'
import { actions } from '../backstage'
import { caller, closeAccount } from '../testCaller'
import { moveClock, now } from '../world'
import { devicesOf } from './sessions'
import { userWithPhone } from './users'
import { openTestWorld } from '../worlds'

/**
 * Belongs to user 1001 of the test world, who has a password; the next number is nobody's until a
 * test registers it.
 */
const known = '13800000001'
const fresh = '13900000001'
const device = { loginDevice: 'android', loginDeviceBrand: '暂无', deviceId: 'phone A' } as const
const visitor = caller()
/**
 * Counts from the world's present time, so several calls in one test add up.
 */
const later = (minutes: number) => moveClock(now() + minutes * 60_000)
/**
 * The result type is the caller's claim and isn't checked; an unknown name fails at once.
 */
const backstage = <Result>(name: string, fields = {}) => actions.get(name)!.run(fields) as Result

beforeEach(() => openTestWorld())

/**
 * Reads the code out of the first text listed for the phone, which therefore has to be the latest.
 */
async function textedCode(phone: string, type: 0 | 1 | 4) {
  expect((await visitor(getCode, { phone, type })).code).toBe(0)
  const [{ text }] = backstage<{ text: string }[]>('texts', { phone })
  return /\d{6}/.exec(text)![0]
}
const logIn = (phone: string, password: string) => visitor(passwordLogin, { phone, password, ...device })
/**
 * Whatever is in more replaces the defaults, the password included.
 */
const setPassword = (type: 0 | 1, phone: string, code: string, more = {}) =>
  visitor(registerOrSetPassword, { phone, code, type, password: 'secret99', registerSource: 1, ...device, ...more })

test('a texted code registers its own phone, once', async () => {
  const code = await textedCode(fresh, 0)
  const other = '13900000002'
  await textedCode(other, 1)
  // In turn: a wrong guess, a code that was sent to another phone, and a code that was asked for
  // to set a password rather than to register.
  for (const [phone, typed] of [
    [fresh, '000000'],
    [other, code],
    [other, await textedCode(other, 1)],
  ]) {
    expect((await setPassword(0, phone, typed)).code).not.toBe(0)
  }
  // Both values are text, as a link would carry them, and are expected to be kept as numbers.
  const { data } = await setPassword(0, fresh, code, { registerEntranceType: '7', recommendUserId: '1002' })
  expect(data).toMatchObject({ phone: fresh, registerState: 0, token: expect.any(String) })
  expect(data).not.toHaveProperty('passwordHash')
  expect(userWithPhone(fresh)).toMatchObject({ registerEntranceType: 7, recommendUserId: 1002 })
  // The spent code doesn't work for the other type either, and with a different password the
  // repeated form isn't taken for one whose answer was lost.
  expect((await setPassword(1, fresh, code)).code).not.toBe(0)
  expect((await setPassword(0, fresh, code, { password: 'another9' })).message).toContain('已注册')
})

test('whoever was sent no code is told that theirs is wrong, whatever they send', async () => {
  const asked = { phone: fresh, type: 0 } as const
  // The first form has no code at all, which must read the same as a wrong one.
  for (const fields of [asked, { ...asked, code: '123456' }])
    expect((await visitor(checkCode, fields as never)).message).toBe('验证码错误或已过期')
})

test.each([
  { deed: 'registers', type: 0, phone: fresh },
  { deed: 'sets a password', type: 1, phone: known },
] as const)('whoever $deed and hears no answer sends the form once more, and is in', async ({ type, phone }) => {
  const code = await textedCode(phone, type)
  // The second round finds the code spent and gets in only because phone, type, code and password
  // are the same as before.
  for (let time = 0; time < 2; time++) expect((await setPassword(type, phone, code)).data).toMatchObject({ phone })
  expect((await setPassword(type, phone, code, { password: 'another9' })).code).not.toBe(0)
  expect((await logIn(phone, 'secret99')).code).toBe(0)
})

test('a new phone number signs all phones out; the one that changed it may ask again, as its answer can get lost', async () => {
  // Two sessions of the same user, of which only the first makes the change.
  const [changing, other] = [caller(known), caller(known)]
  const change = { newPhone: fresh, code: await textedCode(fresh, 4) }
  for (let time = 0; time < 2; time++) expect((await changing(editPhone, change)).code).toBe(0)
  // Asking again is allowed only with the code that made the change.
  expect((await changing(editPhone, { ...change, code: '000000' })).code).not.toBe(0)
  expect((await other(getUserInfo, undefined)).code).toBe(1005)
  // The phone that made the change keeps its old session for a short while only; eleven minutes
  // later that is over too.
  later(11)
  expect((await changing(getUserInfo, undefined)).code).toBe(1005)
})

test('a code is gone after ten minutes, or after five wrong guesses', async () => {
  const old = await textedCode(fresh, 0)
  later(11)
  expect((await setPassword(0, fresh, old)).code).not.toBe(0)
  const guessed = await textedCode(fresh, 0)
  // The guesses use up the code itself, so that even the right one fails afterwards.
  for (let guess = 0; guess < 5; guess++) await setPassword(0, fresh, '000000')
  expect((await setPassword(0, fresh, guessed)).code).not.toBe(0)
})

test('the first card is kept as plain text and finishes the registration', async () => {
  const user = caller('13800000003')
  // Puts the user back to before the first card, so that the call has a registration to finish.
  userWithPhone('13800000003')!.registerState = 0
  const card = { face: 'bucket://a.png', cardBackgroundId: 23, job: '店主', company: '岚山' }
  expect((await user(editUserInfo, {} as never)).code).toBe(1)
  // The percent sign travels as %25; decoding once gives "100%", while decoding twice would fail
  // on it.
  await user(editUserInfo, { ...card, name: encodeURI('阿May & 100%'), personalSignature: encodeURI('你好') })
  const { data } = await user(getUserInfo, undefined)
  expect(data).toMatchObject({ registerState: 1, name: '阿May & 100%', personalSignature: '你好', company: '岚山' })
  expect(data.cardBackgroundUrl).toMatch(/^http.*cardBg/)
})

test('wrong passwords make everyone wait, until the owner sets a new one', async () => {
  for (let guess = 0; guess < 5; guess++) expect((await logIn(known, 'wrong')).message).toBe('密码错误')
  // After five wrong guesses even the right password has to wait.
  expect((await logIn(known, 'orlimo123')).message).toMatch(/请\d+秒后再试/)
  later(1)
  // A minute later one guess is let through, but as it is wrong, the wait begins again at once.
  expect((await logIn(known, 'wrong')).message).toBe('密码错误')
  expect((await logIn(known, 'orlimo123')).code).not.toBe(0)

  // Signed in before the password changes, to show below that the change ends sessions elsewhere.
  const elsewhere = caller(known)
  expect((await setPassword(1, known, await textedCode(known, 1))).code).toBe(0)
  expect((await logIn(known, 'secret99')).code).toBe(0)
  expect((await elsewhere(getUserInfo, undefined)).code).toBe(1005)
})

test('a stranger’s wrong passwords and requests for codes don’t keep the owner out', async () => {
  // The second argument is the address that the calls come from; the visitor's is a different one.
  const stranger = caller(undefined, '203.0.113.7')
  const guess = () => stranger(passwordLogin, { phone: known, password: 'wrong', ...device })
  for (let time = 0; time < 6; time++) await guess()
  expect((await guess()).message).toMatch(/请\d+秒后再试/)
  expect((await logIn(known, 'orlimo123')).code).toBe(0)
  // The owner's successful login doesn't lift the stranger's wait.
  expect((await guess()).message).toMatch(/请\d+秒后再试/)

  const requests = Array.from({ length: 11 }, () => stranger(getCode, { phone: known, type: 1 }))
  // The answers keep the order of the requests, so the last is that of the eleventh, which is one
  // too many.
  expect((await Promise.all(requests)).at(-1)!.message).toContain('过于频繁')
  expect((await visitor(getCode, { phone: known, type: 1 })).code).toBe(0)
})

test('pushes for a user go to the phone of the latest login', async () => {
  await logIn(known, 'orlimo123')
  expect(devicesOf(1001)).toEqual(['phone A'])
  // Another user signs in with the same device id, which then has to leave the first user.
  await logIn('13800000002', 'orlimo123')
  expect([devicesOf(1001), devicesOf(1002)]).toEqual([[], ['phone A']])
})

type Sealed = Record<'code' | 'encryptedData' | 'iv', string>

/** What the app learns when the owner of this phone number agrees in WeChat. */
async function throughWeChat(phone: string) {
  const { code, ...sealed } = backstage<Sealed>('weChat', { phone })
  const openId = (await visitor(getXcxOpenId, { code })).data
  // A WeChat code can be exchanged only once.
  expect((await visitor(getXcxOpenId, { code })).code).not.toBe(0)
  // Revealing the phone is left to the test, so that it can also try what the openId is worth
  // before.
  return { openId, reveal: () => visitor(getWxUserPhone, { openId, ...sealed }) }
}

test('WeChat signs in only whoever it has just vouched for', async () => {
  const { openId, reveal } = await throughWeChat(fresh)
  const register = (phone: string) =>
    visitor(registerOrSetPassword, { phone, openId, code: '1', type: 0, registerSource: 0, loginDevice: 'wxxcx' })
  // The openId exists by now, but WeChat hasn't yet proven any phone for it.
  expect((await register(fresh)).code).not.toBe(0)
  expect((await reveal()).data).toBe(fresh)

  // Proven for one number, the openId opens neither a registered account nor a registration under
  // another number.
  expect((await visitor(checkPhone, { phone: known, openId })).data).toBeNull()
  expect((await register('13900000002')).code).not.toBe(0)
  // Here the proof holds and just the account is missing, hence 1010 rather than a refusal of the
  // proof.
  expect((await visitor(checkPhone, { phone: fresh, openId })).code).toBe(1010)
  expect((await register(fresh)).code).toBe(0)
  expect((await visitor(checkPhone, { phone: fresh, openId })).data.phone).toBe(fresh)
  // The proof runs out within sixteen minutes, even for the account that is bound to this openId.
  later(16)
  expect((await visitor(checkPhone, { phone: fresh, openId })).data).toBeNull()
})

test('from outside, WeChat vouches for new numbers, and for whoever the same phone has signed in before', async () => {
  const claim = async (phone: string, deviceId: string = device.deviceId) => {
    // The false marks a run from outside, which the backstage helper above never passes.
    const { code, ...sealed } = actions.get('weChat')!.run({ phone, deviceId }, false) as Sealed
    const openId = (await visitor(getXcxOpenId, { code })).data
    const revealed = await visitor(getWxUserPhone, { openId, ...sealed })
    return { openId, revealed, login: async () => (await visitor(checkPhone, { phone, openId })).data?.phone }
  }
  const stranger = await claim(known)
  expect(stranger.revealed.message).toContain('请使用密码或验证码登录')
  expect(await stranger.login()).toBeUndefined()

  await logIn(known, 'orlimo123')
  // The login just before was from this same device id, which is what lets WeChat vouch for the
  // number now.
  expect(await (await claim(known)).login()).toBe(known)
  expect((await claim(known, 'another phone')).revealed.code).not.toBe(0)
  // Once somebody else signs in on the device, it no longer speaks for the first user.
  await logIn('13800000002', 'orlimo123')
  expect((await claim(known)).revealed.code).not.toBe(0)

  // Whoever claims a number before it is anybody's has no part in what becomes of it.
  const early = await claim(fresh, 'another phone')
  const { openId, login } = await claim(fresh)
  // Two claims to the same number get different openIds, so registering with one gives the other
  // no way in.
  expect([early.revealed.data, openId === early.openId]).toEqual([fresh, false])
  await visitor(registerOrSetPassword, { phone: fresh, openId, code: '1', type: 0, registerSource: 0, ...device })
  expect([await early.login(), await login()]).toEqual([undefined, fresh])
})

test('a phone that belongs to another WeChat account is told so', async () => {
  // Binds the account to the WeChat of another number, so the one that proves the phone below is a
  // different one.
  backstage('bindWeChat', { phone: known, weChat: '13900000009' })
  const { openId, reveal } = await throughWeChat(known)
  await reveal()
  expect(await visitor(checkPhone, { phone: known, openId })).toMatchObject({ code: 2222 })
})

test('WeChat opens no closed account', async () => {
  backstage('bindWeChat', { phone: known, weChat: known })
  const { code } = backstage<{ code: string }>('weChat', { phone: known })
  // Shows that the binding works while the account is open, so the 1010 below comes from closing
  // it.
  expect((await visitor(wxXcxLogin, { code })).data.id).toBe(1001)

  await closeAccount(known)
  const { openId, reveal } = await throughWeChat(known)
  await reveal()
  expect((await visitor(checkPhone, { phone: '', openId })).code).not.toBe(0)
  expect(await visitor(checkPhone, { phone: known, openId })).toMatchObject({ code: 1010 })
  const again = backstage<{ code: string }>('weChat', { phone: known })
  expect(await visitor(wxXcxLogin, { code: again.code })).toMatchObject({ code: 1010 })
})
