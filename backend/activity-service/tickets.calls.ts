/*
 * Shows tickets and checks people in, either through an organiser or through the participant's own
 * scan of a sign-in code. Both ways end in inspect, which gets the enrollment and the user who
 * acts. The scan's page and the sign-in itself find the place by the same lookup, so they refuse
 * alike.
 */
import {
  activityInspectTicket,
  activitySignIn,
  getParticipationTicketInfo,
  getScanSignQrCodeInfo,
} from '@/api/activity-service'
import type { Id } from '@/api/records/user'
import { toYuan } from '@/lib/money'
import { answerUser } from '../call'
import { only, Refusal } from '../reply'
import type { User } from '../user-service/users'
import { activities, roleIn } from './activities'
import { enrollmentFor, inspect, placeOf } from './enrollments'

answerUser(getParticipationTicketInfo, ({ activityId, objUserId }, user) => {
  const activity = activities.existing(activityId)
  const isOrganiser = roleIn(activity, user) > 0
  // The id may arrive as text, which would never be strictly equal to a number.
  const isOwn = Number(objUserId) === user.id
  // Strangers don't even learn whether there is a ticket.
  if (!isOrganiser && !isOwn) return { isDisplayInspectTicket: 0 }
  // A bare id is enough to find a place, so the other user needn't be loaded.
  const place = placeOf({ id: Number(objUserId) }, activity)
  if (!place) throw new Refusal(isOwn ? '您还未报名该活动' : '该用户未报名该活动')
  // Participants see their own ticket too, but only organisers get the 1 that offers to inspect
  // it.
  return {
    ...only(activity, 'title', 'organizer', 'address', 'startTime'),
    ...only(place, 'userId', 'userName', 'seatNumber', 'isInspectTicket'),
    enrollId: place.id,
    orderAmount: toYuan(place.price),
    isDisplayInspectTicket: isOrganiser ? 1 : 0,
  }
})

answerUser(activityInspectTicket, ({ enrollId }, user) => inspect(enrollmentFor(user, enrollId), user))

/** Whose place a sign-in code is scanned for. */
function signingIn(user: User, activityId: Id) {
  const activity = activities.existing(activityId)
  const place = placeOf(user, activity)
  if (!place) throw new Refusal('您还未报名该活动，请先报名', 2222)
  return { activity, place }
}

answerUser(getScanSignQrCodeInfo, ({ activityId }, user) => {
  const { activity, place } = signingIn(user, activityId)
  return { ...only(activity, 'title', 'organizer', 'startTime'), isInspectTicket: place.isInspectTicket }
})

answerUser(activitySignIn, ({ activityId }, user) => {
  const { place } = signingIn(user, activityId)
  // A second scan ends here, before inspect is called again for the same place.
  if (place.isInspectTicket) throw new Refusal('您已签到')
  inspect(place, user)
})
