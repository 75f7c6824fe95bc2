import { applications } from './applications'
import { circles, members, membersOf, type StoredCircle } from './circles'
import { count } from './figures'
import { payBackEntry } from './joinOrders'

/** Every way out of a community ends here. */
export function leave(member: (typeof members.rows)[number]) {
  payBackEntry(member)
  members.remove(member)
  count('quitCircleUserNum', member.circleId, member.userId)
}

export function dissolve(circle: StoredCircle) {
  membersOf(circle).forEach(leave)
  applications.rows.filter(({ circleId }) => circleId === circle.id).forEach(applications.remove)
  circles.remove(circle)
}
