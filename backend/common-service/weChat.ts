import { randomUUID } from 'node:crypto'
import { Refusal } from '../reply'
import { whenClosed } from '../user-service/closing'
import { now, table } from '../world'

/** A WeChat account, known by the phone number it belongs to, and the user that it signs in here. */
interface WeChatAccount {
  id: number
  phone: string
  openId: string
  /** 0: none yet. */
  userId: number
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

export const liveGrants = () => grants.rows.filter(({ time }) => time + lifetime > now())

export const weChatWithPhone = (phone: string) =>
  accounts.rows.find((account) => account.phone === phone) ?? accounts.add({ phone, openId: randomUUID(), userId: 0 })

/** The WeChat identity behind a login code, which works once. */
export function openIdOf(code: string) {
  const grant = liveGrants().find((other) => other.code && other.code === code)
  if (!grant) throw new Refusal('微信登录已失效，请重试')
  grant.code = ''
  return grant.openId
}

/** Whether WeChat has just vouched for this identity, and for its phone number where one is given. */
export const isProven = (openId: string, phone?: string) =>
  liveGrants().some((grant) => grant.isProven && grant.openId === openId && (!phone || grant.phone === phone))

export const userIdOf = (openId: string) => accounts.rows.find((account) => account.openId === openId)?.userId

export const openIdOfUser = (userId: number) => accounts.rows.find((account) => account.userId === userId)?.openId

/** Its owner may sign up anew. */
whenClosed(({ id }) => {
  const account = accounts.rows.find(({ userId }) => userId === id)
  if (account) account.userId = 0
})

/** From now on this WeChat account signs this user in, and nobody else. */
export function bindWeChat(openId: string, userId: number) {
  accounts.rows.find((account) => account.openId === openId)!.userId = userId
}
