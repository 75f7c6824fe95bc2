/*
 * Answers the calls about promoting an activity: its rewards, and who has brought whom. What
 * organisers ask goes through activityFor or activityForMembers with the asking user, while
 * promoters ask by their own id about any existing activity. The enrollments come as lists from
 * the functions that group or filter them by promoter, and are paged and put into shape here. Only
 * setting the rewards changes anything.
 */
import {
  getActivityPromotionAssistantInfo,
  getMyPromotionInfo,
  getMyPromotionInviteUserList,
  getPromotionAssistantUserInviteInfo,
  getPromotionAssistantUserInviteUserList,
  getPromotionSetInfo,
  setPromotionSetInfo,
} from '@/api/activity-service'
import type { Invitee } from '@/api/records/activity'
import { toYuan } from '@/lib/money'
import { answerUser } from '../call'
import { checked, is } from '../checks'
import { only, page, Reply } from '../reply'
import { dateTime } from '../time'
import { users } from '../user-service/users'
import { activities, activityFor, activityForMembers, chargedFee } from './activities'
import { broughtBy, enrolledIn, type Enrollment } from './enrollments'
import { percentage, projectsOf } from './figures'
import { broughtByEach } from './promotion'

const tool = '推广助手'

// The rewards are spread into a new object, so the fee joins the answer and not the stored
// activity.
answerUser(getPromotionSetInfo, ({ activityId }, user) => {
  const { rewards, fee } = activityFor(user, activityId)
  return { ...rewards, enrollCostInfo: chargedFee(fee) }
})

answerUser(setPromotionSetInfo, (fields, user) => {
  // One check serves all three switches: 0 is off, 1 is on.
  const position = is.oneOf([0, 1])
  // As long as no number was chosen, it is 0.
  activityForMembers(user, fields.activityId, tool).rewards = checked(fields, {
    viewFreeStatus: position,
    viewFreeNum: is.whole('浏览人数', 0, 999),
    inviteEnrollStatus: position,
    inviteEnrollNum: is.whole('报名人数', 0, 999),
    cashbackStatus: position,
    cashbackRatio: is.whole('返佣比例', 0, 30),
  })
})

answerUser(getActivityPromotionAssistantInfo, ({ activityId, toPage }, user) => {
  const activity = activityForMembers(user, activityId, tool)
  const enrolled = enrolledIn(activity)
  // Grouped once for the whole activity, so a row needs one look into the map instead of its own
  // pass through all enrollments.
  const brought = broughtByEach(activity)
  const { data, extra } = page(enrolled, toPage, ({ userId, userName, phone, payTime }) => {
    // Somebody who brought nobody has no entry in the map.
    const inviteEnrollNum = brought.get(userId)?.length ?? 0
    return {
      ...only(users.existing(userId), 'job', 'company'),
      userId,
      userName,
      phone,
      enrollTime: dateTime(payTime),
      inviteEnrollNum,
      inviteRatio: percentage(inviteEnrollNum, enrolled.length),
    }
  })
  // The total counts everybody enrolled, not just this page's rows, and the ratios above are
  // shares of it too: 3 brought among 12 are percentage(3, 12).
  return new Reply({ enrollNum: enrolled.length, enrollVoList: data }, extra)
})

answerUser(getPromotionAssistantUserInviteInfo, ({ activityId, objUserId }, user) =>
  projectsOf(broughtBy(Number(objUserId), activityForMembers(user, activityId, tool))),
)

/** Free places are paid for, too, and so are those that somebody wants to give back. */
const invitee = ({ price, payTime }: Enrollment): Omit<Invitee, 'userName' | 'phone'> => ({
  orderAmount: toYuan(price),
  createTime: dateTime(payTime),
  orderStatus: 1,
})

answerUser(getPromotionAssistantUserInviteUserList, ({ activityId, objUserId, toPage }, user) =>
  page(broughtBy(Number(objUserId), activityForMembers(user, activityId, tool)), toPage, (enrollment) => ({
    ...only(enrollment, 'userName', 'phone'),
    ...invitee(enrollment),
  })),
)

// The id is the caller's own, never one from the request, so no organiser's role is needed.
answerUser(getMyPromotionInfo, ({ activityId }, { id }) => projectsOf(broughtBy(id, activities.existing(activityId))))

/** Promoters aren't organisers: they get the names that everybody sees, and no phone numbers. */
answerUser(getMyPromotionInviteUserList, ({ activityId, toPage }, { id }) =>
  page(broughtBy(id, activities.existing(activityId)), toPage, (enrollment) => ({
    userName: users.existing(enrollment.userId).name,
    phone: '',
    ...invitee(enrollment),
  })),
)
