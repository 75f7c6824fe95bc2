import { liveIn } from '../live-service/lives'
import { callOff, pendingNotice } from '../live-service/notices'
import { endLive } from '../live-service/steering'
import { whenClosed } from '../user-service/closing'
import { applications, joinAnswers, waitingFor } from './applications'
import { circles, memberIn, members, membersOf, refundHours, tellOf, type Member, type StoredCircle } from './circles'
import { count } from './figures'
import { isPaidForGood, payBackEntry } from './joinOrders'

/** Every way out of a community ends here. Whoever hasn't chosen it reads `why`, and what becomes of their money. */
export function leave(member: Member, why?: string) {
  const { circleId, userId } = member
  const money = isPaidForGood(member) ? `入群已超过${refundHours}小时，入群费不再退回。` : ''
  const isPaidBack = payBackEntry(member, why)
  members.remove(member)
  count('quitCircleUserNum', circleId, userId)
  if (why && !isPaidBack) tellOf(circles.existing(circleId), userId, `${why}。${money}`)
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
  members.where('userId', id).forEach((member) => leave(member))
  applications
    .where('userId', id)
    .filter(({ state }) => state === undefined)
    .forEach(applications.remove)
  joinAnswers.where('userId', id).forEach(joinAnswers.remove)
})

/** Ends a community: everybody leaves, and what was on its way is settled. */
export function dissolve(circle: StoredCircle) {
  endLivesIn(circle)
  const why = `“${circle.title}”已解散`
  const everyone = membersOf(circle).reverse()
  everyone.forEach((member) => leave(member, member.type === 1 ? undefined : why))
  waitingFor(circle).forEach(({ userId }) => tellOf(circle, userId, `${why}，您的入群申请已取消`))
  applications.where('circleId', circle.id).forEach(applications.remove)
  circles.remove(circle)
}
