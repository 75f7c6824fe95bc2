import { liveIn } from '../live-service/lives'
import { callOff, pendingNotice } from '../live-service/notices'
import { endLive } from '../live-service/steering'
import { whenClosed } from '../user-service/closing'
import { applications, joinAnswers } from './applications'
import { circles, memberIn, members, membersOf, tellOf, type Member, type StoredCircle } from './circles'
import { count } from './figures'
import { payBackEntry } from './joinOrders'

/** Every way out of a community ends here. */
export function leave(member: Member) {
  payBackEntry(member)
  members.remove(member)
  count('quitCircleUserNum', member.circleId, member.userId)
}

/** Its owner no longer gives the community's lives, nor the one announced. */
function endLivesIn(circle: StoredCircle) {
  const live = liveIn(circle)
  if (live) endLive(live)
  const notice = pendingNotice(circle)
  if (notice) callOff(notice)
}

/** Another member owns the community from now on. */
export function handOver(circle: StoredCircle, heir: Member) {
  endLivesIn(circle)
  memberIn(circle, { id: circle.ownerId })!.type = 2
  heir.type = 1
  circle.ownerId = heir.userId
}

/** A manager takes over what they own, or whoever has been there longest. */
whenClosed(({ id }) => {
  for (const circle of circles.where('ownerId', id)) {
    const others = membersOf(circle).filter(({ userId }) => userId !== id)
    const heir = others.find(({ type }) => type === 3) ?? others[0]
    if (!heir) {
      dissolve(circle)
      continue
    }
    handOver(circle, heir)
    tellOf(circle, heir.userId, `“${circle.title}”的群主已注销账号，您现在是群主`)
  }
  members.where('userId', id).forEach(leave)
  applications
    .where('userId', id)
    .filter(({ state }) => state === undefined)
    .forEach(applications.remove)
  joinAnswers.where('userId', id).forEach(joinAnswers.remove)
})

/** Ends a community: everybody leaves, and what was on its way is settled. */
export function dissolve(circle: StoredCircle) {
  endLivesIn(circle)
  membersOf(circle).reverse().forEach(leave)
  applications.where('circleId', circle.id).forEach(applications.remove)
  circles.remove(circle)
}
