/*
 * Runs `updateApp` against a simulated phone and backend and checks what reaches the user. The
 * mocked platform functions and the `uni` stub write each outcome into `phone.deeds`: an install,
 * an opened address, a quit or the text of a toast. A test sets the phone, the modal's answer or
 * the download status, stores a reply with `config`, then calls `check` and compares the deeds or
 * the store.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { createPinia, setActivePinia } from 'pinia'
import type { AppConfig } from '@/api/records/common'
import { useStore } from '@/store'
import { updateApp } from './updateCheck'

/**
 * Vitest lifts `vi.mock` above the imports, so the state that the mock factories read has to be
 * hoisted with them.
 */
const phone = vi.hoisted(() => ({ os: 'android', installs: true, deeds: [] as string[] }))
const backend = vi.hoisted(() => ({ answer: {} }))
vi.mock('@/platform/device', () => ({ os: () => phone.os }))
vi.mock('@/platform/appPackage', () => ({
  // Must not be empty: `updateApp` stops before asking the backend when there is no installed
  // version.
  installedVersion: () => '3.13',
  openOutside: (address: string) => phone.deeds.push(`open ${address}`),
  quitApp: () => phone.deeds.push('quit'),
  installPackage: async (path: string) => {
    if (!phone.installs) throw new Error('broken package')
    phone.deeds.push(`install ${path}`)
  },
}))
vi.mock('@/api/common-service', () => ({ getAppConfig: async () => backend.answer }))

let confirm = true
let statusCode = 200
vi.stubGlobal('uni', {
  showModal: async () => ({ confirm }),
  showLoading: () => {},
  hideLoading: () => {},
  showToast: ({ title }: { title: string }) => phone.deeds.push(title),
  // Answers at once, with the last part of the address as the file's path: `.../new.apk` becomes
  // `new.apk`, which the install then records.
  downloadFile: ({ url, success }: { url: string; success(file: object): void }) =>
    success({ statusCode, tempFilePath: url.split('/').pop() }),
})

const config = (data: AppConfig) => (backend.answer = { code: 0, message: '', data })

beforeEach(() => {
  setActivePinia(createPinia())
  // A fresh `deeds` array keeps one test's outcomes out of the next.
  Object.assign(phone, { os: 'android', installs: true, deeds: [] })
  confirm = true
  statusCode = 200
  vi.useFakeTimers()
})

async function check() {
  // Not awaited yet: if the update waits on a fake timer, it can go on only once the timers have
  // been run.
  const done = updateApp()
  await vi.runAllTimersAsync()
  await done
  return phone.deeds
}

const https = 'https://orlimo.example/new.apk'

test.each([
  ['installs a package', {}, https, ['install new.apk']],
  ['tells of a broken package', { installs: false }, https, ['安装失败']],
  ['installs nothing that could have been changed on its way', {}, 'http://orlimo.example/new.apk', ['更新失败']],
  ['leaves an iPhone to the store', { os: 'ios' }, 'http://store.example/1', ['open http://store.example/1']],
  ['opens no other scheme', { os: 'ios' }, 'javascript:alert(1)', ['更新失败']],
])('an accepted update %s', async (_, change, appUrl, deeds) => {
  Object.assign(phone, change)
  config({ status: 0, appVersion: { message: '', appUrl, updateType: 0 } })
  expect(await check()).toEqual(deeds)
})

test('a download that fails installs nothing', async () => {
  // The download still ends in `success`, but a status other than 200 yields no path, so the
  // install is never reached.
  statusCode = 404
  config({ status: 0, appVersion: { message: '', appUrl: https, updateType: 0 } })
  expect(await check()).toEqual(['更新失败'])
})

test.each([
  [1, ['quit']],
  [0, []],
] as const)('declining an update of type %i', async (updateType, deeds) => {
  confirm = false
  config({ status: 0, appVersion: { message: '', appUrl: https, updateType } })
  expect(await check()).toEqual(deeds)
})

// Without an `appVersion`, the status goes to `appStatusAll` on both systems, while `appStatus`
// takes it on iOS alone and stays 0 on Android.
test.each([
  ['ios', 1],
  ['android', 0],
])('a review on %s sets the review mode to %i', async (os, appStatus) => {
  phone.os = os
  config({ status: 1 })
  await check()
  expect(useStore()).toMatchObject({ phoneInfo: os, appStatus, appStatusAll: 1 })
})
