import { randomUUID } from 'node:crypto'
import { Refusal } from '../reply'
import { whenClosed } from '../user-service/closing'
import { holderOf } from '../user-service/sessions'
import { userWithPhone } from '../user-service/users'
import { now, table } from '../world'

/** A WeChat account, known by the phone number it belongs to, and the user that it signs in here. */
interface WeChatAccount {
  id: number
  phone: string
  openId: string
  /** 0: none yet. */
  userId: number
  /** The phone that has claimed the number from outside; undefined: it was done at this very machine. */
  deviceId?: string
}

/** What WeChat gives an app when its user agrees: a login code, and the phone number under seal. */
interface Grant {
  id: number
  openId: string
  phone: string
  code: string
  encryptedData: string
  iv: string
  time: number
  /** The seal was opened, so this `openId` and this phone belong together. */
  isProven: boolean
}

const accounts = table<WeChatAccount>('weChatAccounts')
export const grants = table<Grant>('weChatGrants')
const lifetime = 15 * 60_000

/** What people have allowed the app in WeChat, as long as it holds. */
export const liveGrants = () => grants.rows.filter(({ time }) => time + lifetime > now())

/** The WeChat account with a phone number, made at its first use. */
export const weChatWithPhone = (phone: string, deviceId?: string) =>
  accounts.where('phone', phone).find((account) => account.deviceId === deviceId) ??
  accounts.add({ phone, deviceId, openId: randomUUID(), userId: 0 })

const accountWith = (openId: string) => accounts.where('openId', openId)[0]

/**
 * This server stands in for WeChat, and from outside anybody can claim any number. There it vouches for those that
 * nobody has here, and for whoever has signed in on the same phone by other means.
 */
function isVouchedFor(openId: string) {
  const { phone, userId, deviceId } = accountWith(openId)
  if (deviceId === undefined) return true
  return [userWithPhone(phone)?.id, userId].every((id) => !id || id === holderOf(deviceId))
}

/** Refuses a login whose number WeChat doesn't stand for. */
export function refuseUnlessVouched({ openId }: Grant) {
  if (!isVouchedFor(openId)) throw new Refusal('微信无法确认该手机号属于您，请使用密码或验证码登录')
}

/** What stands behind a login code, which works once. */
export function grantFor(code: string) {
  const grant = liveGrants().find((other) => other.code && other.code === code)
  if (!grant) throw new Refusal('微信登录已失效，请重试')
  grant.code = ''
  return grant
}

/** Whether WeChat has just vouched for this identity, and for its phone number where one is given. */
export const isProven = (openId: string, phone?: string) =>
  liveGrants().some((grant) => grant.isProven && grant.openId === openId && (!phone || grant.phone === phone)) &&
  isVouchedFor(openId)

/** Whom a WeChat account signs in. */
export const userIdOf = (openId: string) => accountWith(openId).userId

/** Whether somebody signs in with another WeChat account than this one. */
export const hasOtherWeChat = (user: { id: number }, openId: string) =>
  accounts.where('userId', user.id).some(({ phone }) => phone !== accountWith(openId).phone)

/** Its owner may sign up anew. */
whenClosed(({ id }) => accounts.where('userId', id).forEach((account) => (account.userId = 0)))

/** Somebody gives up a phone number, which may soon be another one's, and so may the WeChat account that belongs to it. */
export const releaseWeChat = (former: string) =>
  accounts.where('phone', former).forEach((account) => (account.userId = 0))

/** From now on this WeChat account signs this user in, and nobody else. */
export const bindWeChat = (openId: string, userId: number) => void (accountWith(openId).userId = userId)
