/*
 * Plays the system's part towards `askPermission`. On Android a request leaves its resolve and
 * reject in `phone`, and the test answers by calling one of them. `panel` is shared by the tests,
 * so a request left open would still show in the next one.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { askPermission, panel } from './permission'

/**
 * `vi.mock` factories are lifted above ordinary constants, so what they use has to be hoisted as
 * well.
 */
const phone = vi.hoisted(() => ({ os: 'android', answer: (_: 1 | 0 | -1) => {}, fail: () => {} }))
vi.mock('@/platform/device', () => ({ os: () => phone.os }))
vi.mock('@/platform/permission', () => ({
  requestPermission: () => new Promise((resolve, reject) => Object.assign(phone, { answer: resolve, fail: reject })),
}))

const showToast = vi.fn()
vi.stubGlobal('uni', { showToast })
const ask = () => askPermission({ permission: 'CAMERA', title: '相机权限', desc: '', question: '' })

beforeEach(() => {
  phone.os = 'android'
  showToast.mockClear()
})

test.each([
  [1, true, undefined],
  [0, false, '你已经拒绝本次申请'],
  [-1, false, '你已经永久拒绝申请的权限，请在应用设置中手动打开'],
] as const)('the system answers %i', async (answer, isGranted, tip) => {
  const asked = ask()
  expect(panel.value?.title).toBe('相机权限')
  phone.answer(answer)
  expect(await asked).toBe(isGranted)
  expect(panel.value).toBeUndefined()
  // A granted request shows no toast: the lookup then gives undefined, as its row expects.
  expect(showToast.mock.calls[0]?.[0].title).toBe(tip)
})

test('a refusal on the panel stands, whatever the system says later', async () => {
  const asked = ask()
  panel.value?.refuse()
  // This reaches `settle` a second time, where `isOpen` is already false.
  phone.answer(1)
  expect(await asked).toBe(false)
})

test('a request that fails, and a system that explains by itself, let the user go on', async () => {
  const asked = ask()
  phone.fail()
  expect(await asked).toBe(true)
  phone.os = 'ios'
  expect(await ask()).toBe(true)
  expect(panel.value).toBeUndefined()
})
