import type { Id, Switch } from '@/api/records/user'
import { users, type User } from '../user-service/users'
import { table } from '../world'
import { isPay, type StoredActivity } from './activities'
import { broughtBy, enrolledIn, type Enrollment } from './enrollments'

/** Who has looked at an activity, once for each link that brought them; `promoterId` 0: nobody's. */
const views = table<{ id: number; activityId: number; userId: number; promoterId: number }>('activityViews')

/** Whoever brings somebody: neither they themselves nor the creator, whom pages name when it was nobody. */
export function promoterOf(activity: StoredActivity, user: User, recommendUserId?: Id) {
  const promoter = users.get(recommendUserId ?? 0)
  return promoter?.phone && ![user.id, activity.userId].includes(promoter.id) ? promoter.id : 0
}

/** The page loads again whenever it is shown: only somebody's first look counts. Guests have no name to tell them by. */
export function noteView(activity: StoredActivity, viewer?: User, recommendUserId?: Id) {
  if (!viewer) return void activity.viewNum++
  const seen = views.where('userId', viewer.id).filter(({ activityId }) => activityId === activity.id)
  if (!seen.length) activity.viewNum++
  const promoterId = promoterOf(activity, viewer, recommendUserId)
  if (!seen.some((view) => view.promoterId === promoterId))
    views.add({ activityId: activity.id, userId: viewer.id, promoterId })
}

/** Everybody who takes part because of a promoter, the latest first, by that one's id. */
export function broughtByEach(activity: StoredActivity) {
  const brought = new Map<number, Enrollment[]>()
  for (const enrollment of enrolledIn(activity)) {
    const { promoterId } = enrollment
    if (!promoterId) continue
    if (!brought.has(promoterId)) brought.set(promoterId, [])
    brought.get(promoterId)!.push(enrollment)
  }
  return brought
}

const viewsBroughtBy = ({ id }: User, activity: StoredActivity) =>
  views.where('promoterId', id).filter(({ activityId }) => activityId === activity.id)

/** A reward that was switched on before a number was chosen would be everybody's. */
const isMet = (status: Switch, needed: number, brought: unknown[]): Switch =>
  status && needed >= 1 && needed <= 999 && brought.length >= needed ? 1 : 0

/** The rewards of promoters, and which of them somebody has reached: either makes their own place free. */
export function rewardsOf(user: User, activity: StoredActivity) {
  const { viewFreeStatus, viewFreeNum, inviteEnrollStatus, inviteEnrollNum } = activity.rewards
  return {
    viewFreeNum,
    inviteEnrollNum,
    isMeetViewFreeNum: isMet(viewFreeStatus, viewFreeNum, viewsBroughtBy(user, activity)),
    isMeetInviteEnrollNum: isMet(inviteEnrollStatus, inviteEnrollNum, broughtBy(user.id, activity)),
  }
}

/** What promoters earn now, in percent. */
export const cashbackOf = (activity: StoredActivity) =>
  isPay(activity) && activity.rewards.cashbackStatus ? activity.rewards.cashbackRatio : 0
