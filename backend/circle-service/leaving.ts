import { applications, joinAnswers } from './applications'
import { circles, members, membersOf, type StoredCircle } from './circles'
import { count } from './figures'
import { payBackEntry } from './joinOrders'

/** Every way out of a community ends here. */
export function leave(member: (typeof members.rows)[number]) {
  payBackEntry(member)
  members.remove(member)
  count('quitCircleUserNum', member.circleId, member.userId)
}

/** Somebody closes their account. What they own stays with its members. */
export function leaveAll({ id }: { id: number }) {
  members.rows.filter(({ userId, type }) => userId === id && type !== 1).forEach(leave)
  applications.rows.filter(({ userId, state }) => userId === id && state === undefined).forEach(applications.remove)
  joinAnswers.rows.filter(({ userId }) => userId === id).forEach(joinAnswers.remove)
}

export function dissolve(circle: StoredCircle) {
  membersOf(circle).forEach(leave)
  applications.rows.filter(({ circleId }) => circleId === circle.id).forEach(applications.remove)
  circles.remove(circle)
}
