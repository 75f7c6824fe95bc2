/*
 * Files an application to join a community and notifies those who decide on it, by default its
 * owner and managers.
 */
import { JumpType } from '@/api/records/push'
import { pushToUser } from '../pushes'
import { Refusal } from '../reply'
import type { User } from '../user-service/users'
import { now } from '../world'
import { applicationOf, applications, isWaiting } from './applications'
import { membersOf, type StoredCircle } from './circles'

/** The owner and the managers. */
export const decidersIn = (circle: StoredCircle) => membersOf(circle).filter(({ type }) => type !== 2)

/** Asks them to let somebody in. */
export function apply(
  circle: StoredCircle,
  user: User,
  content: string,
  importUserId = 0,
  liveId = 0,
  deciders = decidersIn(circle),
) {
  const former = applicationOf(user, circle)
  if (isWaiting(former)) throw new Refusal('您已申请加入，请等待审核')
  // An answered application makes way for the new one, because `applicationOf` returns just the
  // first it finds and would go on showing the old answer. A waiting one has been refused above.
  if (former) applications.remove(former)
  applications.add({ circleId: circle.id, userId: user.id, importUserId, liveId, content, time: now() })
  const notice = {
    jumpType: JumpType.applications,
    title: '新的入群申请',
    body: `${user.name}申请加入${circle.title}`,
    circleId: circle.id,
  }
  deciders.forEach(({ userId }) => pushToUser(userId, notice))
}
