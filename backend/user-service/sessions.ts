import { createHash, randomUUID } from 'node:crypto'
import { day, now, table } from '../world'
import { users } from './users'

interface Session {
  id: number
  tokenHash: string
  userId: number
  expires: number
  /** The account was signed in on another phone, or closed by the staff. */
  forcedOut: boolean
}

const sessions = table<Session>('sessions')

const hash = (token: string) => createHash('sha256').update(token).digest('hex')

export function startSession(userId: number) {
  const token = randomUUID()
  sessions.add({ tokenHash: hash(token), userId, expires: now() + 30 * day, forcedOut: false })
  return token
}

export function sessionOf(token: string) {
  const session = sessions.rows.find(({ tokenHash }) => tokenHash === hash(token))
  if (!session || session.expires < now()) return undefined
  return { user: users.get(session.userId), forcedOut: session.forcedOut }
}

export function endSession(token: string) {
  const session = sessions.rows.find(({ tokenHash }) => tokenHash === hash(token))
  if (session) sessions.remove(session)
}

export const forceOut = (userId: number) =>
  sessions.rows.filter((session) => session.userId === userId).forEach((session) => (session.forcedOut = true))
