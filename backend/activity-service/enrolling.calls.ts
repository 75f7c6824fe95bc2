/*
 * Takes people from the form of an activity to a place in it, and lets them list what they paid
 * for and ask for refunds. Form and enrolment share one check for closed or full activities, and
 * both look for an existing place first. Asking for a refund merely marks the place; the money
 * goes back in a later step.
 */
import {
  activityApplyRefund,
  activityEnroll,
  getActivityEnrollInfo,
  getMyActivityOrderList,
} from '@/api/activity-service'
import { toYuan } from '@/lib/money'
import { answerUser } from '../call'
import { saved } from '../order-service/orders'
import { only, page, Refusal, Reply } from '../reply'
import { activities, chargedFee, statusOf, type StoredActivity } from './activities'
import { enroll } from './enrolling'
import { enrollments, isRefundable, placeOf, whyClosed } from './enrollments'
import { rewardsOf } from './promotion'
import { answersIn, filled } from './questions'

answerUser(getActivityEnrollInfo, ({ activityId }, user) => {
  const activity = activities.existing(activityId)
  // Whoever has got in asks once more if the answer was lost.
  if (!placeOf(user, activity)) refuseIfClosed(activity)
  return {
    ...rewardsOf(user, activity),
    ...only(activity, 'startTime', 'endTime', 'address', 'activityLocation'),
    userEnrollInfo: JSON.stringify(filled(activity.questionsId)),
    enrollCostInfoVo: chargedFee(activity.fee),
    isSupportRefund: activity.isSupportRefund,
  }
})

function refuseIfClosed(activity: StoredActivity) {
  const reason = whyClosed(activity)
  if (reason) throw new Refusal(reason)
}

answerUser(activityEnroll, ({ activityId, userEnrollInfo, recommendUserId }, user) => {
  const activity = activities.existing(activityId)
  const answers = answersIn(activity, userEnrollInfo)
  // Finds paid and free places but no unpaid attempt, so whoever broke off before paying can try
  // again.
  const own = placeOf(user, activity)
  // The answer that told so was lost.
  if (own && JSON.stringify(own.answers) === JSON.stringify(answers)) return null
  if (own) throw new Refusal('您已报名该活动')
  refuseIfClosed(activity)

  const enrollment = enroll(user, activity, answers, recommendUserId)
  // A free place was already marked as paid within enroll, so just those with a price get an order
  // to pay.
  return enrollment.price ? new Reply(enrollment.orderNum, saved(enrollment).extra) : null
})

const refundStates = { '': 1, wanted: 3, done: 4 } as const

/** Those with a price: they outlive their activity. */
answerUser(getMyActivityOrderList, ({ toPage }, user) => {
  const paid = enrollments.where('userId', user.id).filter(({ price, payTime }) => price && payTime)
  return page(paid.reverse(), toPage, (order) => {
    // Undefined once the activity is deleted: title and status then come from the fallbacks below,
    // and isRefundable answers false.
    const activity = activities.get(order.activityId)
    return {
      orderNum: order.orderNum,
      activityId: order.activityId,
      title: activity?.title ?? order.title,
      price: toYuan(order.listPrice),
      orderAmount: toYuan(order.price),
      orderStatus: refundStates[order.refund],
      status: activity ? statusOf(activity) : 2,
      isInspectTicket: order.isInspectTicket,
      isSupportRefund: isRefundable(order) ? 1 : 0,
    }
  })
})

answerUser(activityApplyRefund, ({ activityId }, user) => {
  const activity = activities.existing(activityId)
  const own = placeOf(user, activity)
  if (!own) throw new Refusal('您还未报名该活动')
  // The answer that told so was lost.
  if (own.refund) return
  if (statusOf(activity) !== 2) throw new Refusal('活动结束后才能申请退款')
  if (own.isInspectTicket) throw new Refusal('入场券已核销，不能退款')
  // With an unmoved end on 10 June at 12:00, this passes until just before 17 June at 12:00.
  if (!isRefundable(own)) throw new Refusal('该活动订单不可退款')
  // The place still counts until the refund is carried out, but its ticket no longer passes and
  // its fee isn't credited.
  own.refund = 'wanted'
})
