import { randomUUID } from 'node:crypto'
import type { OrderTokenType } from '@/api/records/order'
import type { Id } from '@/api/records/user'
import { Refusal } from '../reply'
import type { User } from '../user-service/users'
import { day, now, table } from '../world'

/** What a token is good for: a type of order, or one record that hands it over. */
type Purpose = OrderTokenType | `${string} ${number}`

interface Token {
  id: number
  token: string
  userId: number
  purpose: Purpose
  time: number
  /** Once it is used: the order that it has made, and what was wanted. */
  orderNum: string
  wish: string
}

const tokens = table<Token>('orderTokens')
const lifetime = day
const isLive = ({ time }: Token) => time > now() - lifetime

/** A fresh one each time, since two open checkouts need two. */
export function newToken(user: User, purpose: Purpose) {
  tokens.rows.filter((token) => !isLive(token)).forEach(tokens.remove)
  return tokens.add({ token: randomUUID(), userId: user.id, purpose, time: now(), orderNum: '', wish: '' }).token
}

/** What a token is for: one record of a kind of order. */
export const recordPurpose = (kind: { name: string }, record: Id): Purpose => `${kind.name} ${Number(record)}`

/** For a record that can be bought: the same one each time, until it is used. */
export function recordToken(user: User, kind: { name: string }, record: Id) {
  const purpose = recordPurpose(kind, record)
  const unused = tokens.where('purpose', purpose).find(({ userId, orderNum }) => userId === user.id && !orderNum)
  if (!unused) return newToken(user, purpose)
  unused.time = now()
  return unused.token
}

/** A price has changed: nobody pays the new one who still has the old one before them. */
export function endOffers(kind: { name: string }, record: Id) {
  tokens
    .where('purpose', recordPurpose(kind, record))
    .filter(({ orderNum }) => !orderNum)
    .forEach(tokens.remove)
}

const outdated = () => new Refusal('订单已失效，请重新下单')

/** Takes an order's token, which holds for one user and purpose. */
export function tokenOf(user: User, text: string, purpose: Purpose) {
  const found = tokens.where('token', text).at(0)
  if (found?.userId !== user.id || found.purpose !== purpose || !isLive(found)) throw outdated()
  return found
}
