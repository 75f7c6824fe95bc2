import type { Id } from '@/api/records/user'
import { paymentMode, placeOrder, type Sale } from '../order-service/orders'
import type { User } from '../user-service/users'
import { now } from '../world'
import { free, isPay, priceOf, type StoredActivity } from './activities'
import { enrollments, type Place } from './enrollments'
import { cashbackOf, promoterOf, rewardsOf } from './promotion'
import type { Answer } from './questions'

/** Somebody takes a place in an activity: at once if it costs them nothing, otherwise once the money has come. */
export function enroll(user: User, activity: StoredActivity, answers: Answer[], recommendUserId?: Id) {
  const { isMeetViewFreeNum, isMeetInviteEnrollNum } = rewardsOf(user, activity)
  const enrollment = attempt(user, {
    ...newPlace(activity, answers),
    price: isMeetViewFreeNum || isMeetInviteEnrollNum ? 0 : priceOf(activity),
    promoterId: promoterOf(activity, user, recommendUserId),
  })
  if (!enrollment.price) {
    enrollment.payTime = now()
    enrollments.paid(enrollment)
  }
  return enrollment
}

function newPlace(activity: StoredActivity, answers: Answer[]): Omit<Place, 'promoterId'> {
  const { id: activityId, title, startTime, endTime, fee, isSupportRefund, questionsId } = activity
  // Name and phone number head the questions.
  const [userName, phone] = answers as string[]
  return {
    activityId,
    title,
    startTime,
    endTime,
    isSupportRefund,
    questionsId,
    answers,
    userName,
    phone,
    costTitle: isPay(activity) ? fee.costTitle : free.costTitle,
    listPrice: isPay(activity) ? fee.price : 0,
    cashbackRatio: cashbackOf(activity),
    isReplaced: false,
    refund: '',
    isInspectTicket: 0,
    seatNumber: '',
    notes: '',
  }
}

/** Takes the place of an unpaid attempt. At the same price it stays the same order: its payment may be under way. */
function attempt(user: User, place: Sale<Place>) {
  const unpaid = enrollments
    .where('userId', user.id)
    .find(({ activityId, payTime, isReplaced }) => activityId === place.activityId && !payTime && !isReplaced)
  if (unpaid?.price === place.price && unpaid.isOnline === paymentMode().isOnline) return Object.assign(unpaid, place)
  if (unpaid) unpaid.isReplaced = true
  return placeOrder(enrollments, user, 'wx', place)
}
