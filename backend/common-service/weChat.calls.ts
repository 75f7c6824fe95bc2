/*
 * Plays WeChat's part in a login. A backstage action issues a grant for a phone number; one call
 * trades its code for an openId, another trades the openId and the sealed data for the number. The
 * grant's row ties these steps together.
 */
import { randomUUID } from 'node:crypto'
import { getWxUserPhone, getXcxOpenId } from '@/api/common-service'
import { backstage } from '../backstage'
import { answer } from '../call'
import { checked, is } from '../checks'
import { Refusal } from '../reply'
import { now } from '../world'
import { grantFor, grants, liveGrants, refuseUnlessVouched, weChatWithPhone } from './weChat'

backstage('weChat', '微信授权', { phone: '微信绑定的手机号' }, (fields, isFromHere) => {
  const { phone, deviceId } = checked(fields, {
    phone: is.mobile,
    deviceId: is.optional(is.text('设备', 200)),
  })
  const { code, encryptedData, iv } = grants.add({
    openId: weChatWithPhone(phone, isFromHere ? undefined : deviceId).openId,
    phone,
    time: now(),
    isProven: false,
    code: randomUUID(),
    encryptedData: randomUUID(),
    iv: randomUUID(),
  })
  return { code, encryptedData, iv }
})

answer(getXcxOpenId, ({ code }) => grantFor(code).openId)

answer(getWxUserPhone, (fields) => {
  // All three values must come from the same live grant; a mixture from two grants finds nothing.
  const grant = liveGrants().find(
    ({ openId, encryptedData, iv }) =>
      openId === fields.openId && encryptedData === fields.encryptedData && iv === fields.iv,
  )
  if (!grant) throw new Refusal('获取手机号失败，请重新授权')
  // This throws before the grant is marked, so a refused one never becomes proven.
  refuseUnlessVouched(grant)
  grant.isProven = true
  return grant.phone
})
