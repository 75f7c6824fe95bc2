import { JumpType } from '@/api/records/push'
import { pushToUser } from '../pushes'
import { exchangedWith } from './relations'
import { users, type User } from './users'

/** The people who came through somebody's links and codes, and those who have exchanged cards with them. */
export function connectionsOf({ id }: { id: number }): User[] {
  const exchanged = new Set(exchangedWith({ id }))
  return users.rows.filter((user) => user.id !== id && (user.recommendUserId === id || exchanged.has(user.id)))
}

/** Tells somebody of a new connection. */
export const tellNewConnection = (userId: number, { name }: User) =>
  pushToUser(userId, { jumpType: JumpType.connections, title: '新的人脉', body: `${name || '新用户'} 成为了你的人脉` })

/** Members among those whom somebody has brought to the app, the latest first. */
export const invitedMembersOf = ({ id }: { id: number }) =>
  users.rows.filter(({ recommendUserId, vipLevel }) => recommendUserId === id && vipLevel > 0).reverse()
