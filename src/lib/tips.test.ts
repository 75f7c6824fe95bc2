import { expect, test, vi } from 'vitest'
import { Refused } from '@/api/accepted'
import { reasonFor, withLoading } from './tips'

const fault = '出错了，请稍后再试'

test.each([
  [new Refused('密码错误', 1), '密码错误'],
  [{ message: '网络超时' }, '网络超时'],
  [{ errMsg: 'getFileInfo:fail' }, fault],
  [new TypeError('rows is undefined'), fault],
  [undefined, fault],
])('%o is told as %s', (failure, reason) => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  expect(reasonFor(failure)).toBe(reason)
})

test('the loading mark ends with the last of two loads', async () => {
  const hideLoading = vi.fn()
  vi.stubGlobal('uni', { showLoading() {}, hideLoading })
  vi.stubGlobal('getCurrentPages', () => [])
  let end = () => {}
  const slow = withLoading(new Promise<void>((resolve) => (end = resolve)))
  await withLoading(Promise.resolve())
  expect(hideLoading).not.toHaveBeenCalled()
  end()
  await slow
  expect(hideLoading).toHaveBeenCalledOnce()
})
