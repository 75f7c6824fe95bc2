import { expect, test, vi } from 'vitest'
import { Refused } from '@/api/accepted'
import { reasonFor } from './tips'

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
