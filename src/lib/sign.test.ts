import { expect, test } from 'vitest'
import { signApi } from './sign'

test('signs the address, the sorted fields and the signing text', () => {
  const fields = {
    toPage: 1,
    token: 't1',
    timestamp: 1700000000000,
    Zz: '你好 &=',
    ids: [1, 2],
    n: null,
    u: undefined,
    e: '',
    o: { b: 1, a: 'x' },
    f: true,
  }
  let sign = ''
  signApi('http://127.0.0.1:8080/user-service/user/getUserInfo', fields, (digest) => (sign = digest))
  expect(sign).toBe('18c3b5df0af1545e1d2372968ab9cbc5')
})
