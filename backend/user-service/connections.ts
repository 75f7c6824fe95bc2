import { cardExchanges } from './relations'
import { users, type User } from './users'

/** The people who came through somebody's links and codes, and those who have exchanged cards with them. */
export function connectionsOf({ id }: { id: number }): User[] {
  const exchanged = new Set(
    cardExchanges.rows.flatMap(({ userId, objUserId, state }) =>
      state === 1 && [userId, objUserId].includes(id) ? [userId + objUserId - id] : [],
    ),
  )
  return users.rows.filter((user) => user.id !== id && (user.recommendUserId === id || exchanged.has(user.id)))
}

/** Members among those whom somebody has brought to the app, the latest first. */
export const invitedMembersOf = ({ id }: { id: number }) =>
  users.rows.filter(({ recommendUserId, vipLevel }) => recommendUserId === id && vipLevel > 0).reverse()
