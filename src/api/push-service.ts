import { service } from './service'

interface SmsCode {
  phone: string
  /** 0 registration, 1 password reset, 2 merchant registration or bank card, 4 phone change. */
  type: 0 | 1 | 2 | 4
}

const push = service('push-service/push')

export const getCode = push.unsigned<SmsCode>('sendSms')
export const checkCode = push.unsigned<SmsCode & { code: string }>('checkSmsCode')
export const pushNoePhoneNotice = push.signed('pushNoePhoneNotice')

const im = service('push-service/im')

/** What the user signs in to the chat service with. */
export const getTencentImUserSig = im.signed<void, string>('getTencentImUserSig', { timeout: 10_000 })
