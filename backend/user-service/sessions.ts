import { createHash, randomUUID } from 'node:crypto'
import { day, now, table } from '../world'
import { users } from './users'

interface Session {
  id: number
  tokenHash: string
  userId: number
  expires: number
  /** The phone, as the push service names it; empty where it can't be reached. */
  deviceId: string
  /** The account was signed in on another phone, or closed by the staff. */
  forcedOut: boolean
  /** Signs this login in to the chat service. */
  chatSignature?: string
}

const sessions = table<Session>('sessions')

/** How long a login lasts without being used. */
const lifetime = 30 * day
/** What is left of one that is ending: use doesn't prolong it. */
const respite = 10 * 60_000

/** Who was the last to sign in on a phone by password or texted code. */
const holders = table<{ id: number; deviceId: string; userId: number }>('phoneHolders')
/** Who is signed in on a phone. */
export const holderOf = (deviceId: string) => holders.where('deviceId', deviceId).at(0)?.userId

const hash = (token: string) => createHash('sha256').update(token).digest('hex')

/** Signs somebody in and answers the token. `isHolder`: they have proven by password or texted code who they are. */
export function startSession(userId: number, deviceId = '', isHolder = true) {
  const token = randomUUID()
  if (deviceId) {
    // Whoever had this phone before gets no more pushes on it.
    sessions.where('deviceId', deviceId).forEach((other) => (other.deviceId = ''))
    if (isHolder) {
      holders.where('deviceId', deviceId).forEach(holders.remove)
      holders.add({ deviceId, userId })
    }
  }
  sessions.add({ tokenHash: hash(token), userId, expires: now() + lifetime, deviceId, forcedOut: false })
  return token
}

/** Where pushes for this user go. */
export const devicesOf = (userId: number) =>
  sessions
    .where('userId', userId)
    .flatMap(({ deviceId, forcedOut, expires }) => (deviceId && !forcedOut && expires > now() ? deviceId : []))

function sessionWith(token: string) {
  return sessions.where('tokenHash', hash(token)).at(0)
}

/** The login that a token stands for, as long as it holds. */
export function sessionOf(token: string) {
  const session = sessionWith(token)
  if (!session || session.expires < now()) return undefined
  const rest = session.expires - now()
  // Once a day is enough to write it down.
  if (rest > respite && rest < lifetime - day) session.expires = now() + lifetime
  return { user: users.get(session.userId), forcedOut: session.forcedOut }
}

let ended = (_: number) => {}
/** For whoever keeps a connection open for a login. */
export const whenSessionEnds = (listener: (sessionId: number) => void) => void (ended = listener)

function remove(session: Session) {
  sessions.remove(session)
  ended(session.id)
}

/** Signs out. */
export function endSession(token: string) {
  const session = sessionWith(token)
  if (session) remove(session)
}

/**
 * On all phones: what stands for the account has changed, and has to be proven anew. The phone with this token has ten
 * minutes more, in which it can ask again whether the change has arrived.
 */
export function endSessions(userId: number, token = '') {
  const asking = sessionWith(token)?.id
  for (const session of sessions.where('userId', userId)) {
    if (session.id === asking) session.expires = Math.min(session.expires, now() + respite)
    else remove(session)
  }
  holders.where('userId', userId).forEach(holders.remove)
}

/** Ends all logins of an account. */
export const forceOut = (userId: number) =>
  sessions.where('userId', userId).forEach((session) => {
    session.forcedOut = true
    ended(session.id)
  })

/** What the chat service knows a login by. */
export const chatSignatureOf = (token: string) => (sessionWith(token)!.chatSignature ??= randomUUID())

/** The login that a chat signature stands for. */
export const chatLogin = (signature: string) =>
  sessions.rows.find(
    ({ chatSignature, forcedOut, expires }) =>
      signature && chatSignature === signature && !forcedOut && expires > now(),
  )
