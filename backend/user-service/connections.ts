import { JumpType } from '@/api/records/push'
import { pushToUser } from '../pushes'
import { exchangedWith } from './relations'
import { table } from '../world'
import { users, type User } from './users'

/** The people who came through somebody's links and codes, and those who have exchanged cards with them. */
export function connectionsOf({ id }: { id: number }): User[] {
  const exchanged = new Set(exchangedWith({ id }))
  return users.rows.filter((user) => user.id !== id && (user.recommendUserId === id || exchanged.has(user.id)))
}

/** People whom this world doesn't know by name: they only count. */
const strangers = table<{ id: number; contacts: number; invited: number }>('strangers')

export function setStrangers({ id }: { id: number }, counts: { contacts: number; invited: number }) {
  if (strangers.get(id)) Object.assign(strangers.existing(id), counts)
  else strangers.add({ id, ...counts })
}

/** How many contacts somebody has. */
export const contactCount = (user: { id: number }) =>
  connectionsOf(user).length + (strangers.get(user.id)?.contacts ?? 0)

/** How many people have registered through somebody's links and codes. */
export const invitedCount = ({ id }: { id: number }) =>
  users.where('recommendUserId', id).length + (strangers.get(id)?.invited ?? 0)

/** Tells somebody of a new connection. */
export const tellNewConnection = (userId: number, { name }: User) =>
  pushToUser(userId, { jumpType: JumpType.connections, title: '新的人脉', body: `${name || '新用户'} 成为了你的人脉` })

/** Members among those whom somebody has brought to the app, the latest first. */
export const invitedMembersOf = ({ id }: { id: number }) =>
  users
    .where('recommendUserId', id)
    .filter(({ vipLevel }) => vipLevel > 0)
    .reverse()
