import { service } from './service'

const push = service('push-service/push')

export const pushNoePhoneNotice = push.signed('pushNoePhoneNotice')

const im = service('push-service/im')

/** What the user signs in to the chat service with. */
export const getTencentImUserSig = im.signed<void, string>('getTencentImUserSig')
