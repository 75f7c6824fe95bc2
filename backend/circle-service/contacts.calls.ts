/*
 * Shows users their connections with each one's standing in a community, and brings chosen ones
 * into it. Both requests pass through `openCircle`, which turns away paid communities, and both
 * use `joinStatus` to tell who is still outside.
 */
import { getMyContactsList, pullMyContactsListJoinCircle } from '@/api/circle-service'
import type { Id } from '@/api/records/user'
import { answerUser } from '../call'
import { checked, is } from '../checks'
import { page, Refusal } from '../reply'
import { connectionsOf } from '../user-service/connections'
import type { User } from '../user-service/users'
import { applicationOf, isWaiting } from './applications'
import { apply, decidersIn } from './applying'
import { circleFor, enter, memberIn, type StoredCircle } from './circles'

/** Where entry has a price, nobody is brought in past it. */
function openCircle(user: User, circleId: Id) {
  const circle = circleFor(user, circleId)
  if (circle.joinType === 4) throw new Refusal('付费社群不能直接邀请人脉，请分享社群邀请码', 2222)
  return circle
}

/** Closed accounts stay among the connections, but go nowhere any more. */
const contactsOf = (user: User) => connectionsOf(user).filter(({ phone }) => phone)

/**
 * 1 is a member, 2 somebody whose application is waiting, 0 neither. Only 0 is falsy, which the
 * invitation below relies on to pick people.
 */
function joinStatus(circle: StoredCircle, person: User) {
  if (memberIn(circle, person)) return 1
  return isWaiting(applicationOf(person, circle)) ? 2 : 0
}

answerUser(getMyContactsList, ({ circleId, toPage, key = '' }, user) => {
  const circle = openCircle(user, circleId)
  const found = contactsOf(user).filter(({ name }) => name.includes(key))
  return page(found, toPage, (person) => {
    const { id, face, name, job, vipLevel } = person
    return { id, face, name, job, vipLevel, joinStatus: joinStatus(circle, person) }
  })
})

answerUser(pullMyContactsListJoinCircle, (fields, user) => {
  const circle = openCircle(user, fields.circleId)
  const { ids } = checked(fields, { ids: is.joined(is.id, 1000) })
  if (!ids.length) throw new Refusal('请选择要邀请的人')
  // Drops ids that aren't connections, are members or have applied: of three ids with one member
  // among them, two are invited and counted in the answer.
  const invited = contactsOf(user).filter((person) => ids.includes(person.id) && !joinStatus(circle, person))
  if (!invited.length) throw new Refusal('所选人脉已加入或已申请')
  // With join type 2, invitations by a member of type 2 become applications; those by others let
  // people in at once.
  const isReviewed = circle.joinType === 2 && memberIn(circle, user)!.type === 2
  const deciders = decidersIn(circle)
  for (const person of invited) {
    if (isReviewed) apply(circle, person, '', user.id, 0, deciders)
    else enter(circle, person, user.id)
  }
  return isReviewed ? `已为${invited.length}位人脉提交入群申请，请等待审核` : `已邀请${invited.length}位人脉进群`
})
