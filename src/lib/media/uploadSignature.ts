import { sha1 } from 'js-sha1'
import type { CosCredentials } from '@/api/records/common'

const day = 86_400

/** What the object store wants to see before it takes a form. */
export function uploadSignature({ TmpSecretId, TmpSecretKey, ExpiredTime }: CosCredentials) {
  // Counted back from the credentials' own end, since a phone's clock can be wrong.
  const time = `${ExpiredTime - day};${ExpiredTime}`
  const form = sha1('post\n/\n\n\n')
  const signature = sha1.hmac(sha1.hmac(TmpSecretKey, time), `sha1\n${time}\n${form}\n`)
  return [
    'q-sign-algorithm=sha1',
    `q-ak=${TmpSecretId}`,
    `q-sign-time=${time}`,
    `q-key-time=${time}`,
    'q-header-list=',
    'q-url-param-list=',
    `q-signature=${signature}`,
  ].join('&')
}
