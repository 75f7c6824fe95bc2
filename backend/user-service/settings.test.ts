/*
 * Tests the settings, the computer's login code, the logout and the closing of an account through
 * the app's calls. Each test starts with a new world and a new login in call; another caller with
 * the same phone number stands for a second phone of the same user.
 */
import { beforeEach, expect, test } from 'vitest'
import {
  cancellationUser,
  getUserInfo,
  passwordLogin,
  scanCodeLogin,
  signOutLogin,
  userSetUp,
} from '@/api/user-service'
import { actions } from '../backstage'
import { caller } from '../testCaller'
import { openTestWorld } from '../worlds'

const phone = '13800000001'
let call: ReturnType<typeof caller>
const record = async () => (await call(getUserInfo, undefined)).data

beforeEach(() => {
  openTestWorld()
  call = caller(phone)
})

test('the home tab opens on one thing: choosing it ends the former choice, and nothing else changes', async () => {
  await call(userSetUp, { isStrangerVisible: 1 })
  await call(userSetUp, { isDefaultDisplayLog: 1 })
  await call(userSetUp, { isDefaultAlbum: 1 })
  const chosen = { isStrangerVisible: 1, isDefaultDisplayLog: 0, isDefaultAlbum: 1, isDefaultActivity: 0 }
  expect(await record()).toMatchObject(chosen)
  // Switching off what is off already must not clear the album chosen before.
  await call(userSetUp, { isDefaultActivity: 0 })
  expect(await record()).toMatchObject(chosen)
})

// Each case breaks another rule: no setting at all, a field that is none, a value beyond 0 to 3,
// and two settings at once.
test.each([{}, { vipLevel: 3 }, { logViewRange: 4 }, { isStrangerVisible: 1, isDefaultAlbum: 1 }])(
  'refuses %j as a setting',
  async (fields) => {
    const before = await record()
    expect((await call(userSetUp, fields as object)).code).not.toBe(0)
    // The whole record is compared, so a refused call can't have changed part of it.
    expect(await record()).toEqual(before)
  },
)

test('a computer’s code is good for whoever scans it first, however often', async () => {
  const code = { qrKey: actions.get('officeLogin')!.run({}) as string }
  const scan = async (ask: typeof call) => (await ask(scanCodeLogin, code)).code
  // The first user may repeat the scan, and the second user is turned away.
  expect([await scan(call), await scan(call), await scan(caller('13800000002'))]).toEqual([0, 0, 1])
})

test('a logout ends the login of this phone alone', async () => {
  const otherPhone = caller(phone)
  expect((await call(signOutLogin, undefined)).code).toBe(0)
  // The token's session is gone, while the other phone has one of its own.
  expect((await call(getUserInfo, undefined)).code).toBe(1005)
  expect((await otherPhone(getUserInfo, undefined)).code).toBe(0)
})

test('a cancelled account ends with the staff: until then its password still opens it', async () => {
  const login = async () => {
    const device = { loginDevice: 'android', loginDeviceBrand: '', deviceId: '' } as const
    return (await call(passwordLogin, { phone, password: 'orlimo123', ...device })).code
  }
  expect((await call(cancellationUser, undefined)).code).toBe(0)
  expect((await call(getUserInfo, undefined)).code).toBe(1005)
  // The wish alone changes neither the phone nor the password on record.
  expect(await login()).toBe(0)
  // Has to sign in before the staff agree, as afterwards no account has this phone.
  const otherPhone = caller(phone)
  actions.get('cancellation')!.run({ phone, answer: '同意' })
  expect(await login()).toBe(1010)
  // This login was forced out and not removed, so it hears of the closing with 1007 instead of the
  // 1005 after a logout.
  expect(await otherPhone(getUserInfo, undefined)).toMatchObject({ code: 1007, message: '您的账号已注销' })
})
