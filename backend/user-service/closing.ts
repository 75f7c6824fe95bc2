import type { User } from './users'

const areas: ((user: User) => void)[] = []

/**
 * Somebody closes their account: each area says in its own files what becomes of their records. The user's own record
 * is still whole then. What they wrote for others to read may stay, under a name that tells nothing.
 */
export const whenClosed = (settle: (user: User) => void) => void areas.push(settle)

/** Each area settles what a closed account leaves behind. */
export const settleAll = (user: User) => areas.forEach((settle) => settle(user))
