/*
 * Turns a stored activity into what pages and forms read: an item for lists, the saved fields that
 * page and form share, and the whole page for one viewer. The page is built on the saved fields
 * and adds what depends on the viewer or the moment, such as role, status and countdown. Nothing
 * is stored here: the figures are worked out at each call from enrollments, circles and users.
 */
import type { Activity, ActivityListItem } from '@/api/records/activity'
import { clock } from '@/lib/countdown'
import { circles, facesOf, membersOf } from '../circle-service/circles'
import { linkedGoods } from '../goods-service/linkedGoods'
import { only } from '../reply'
import { timeOf } from '../time'
import { users, type User } from '../user-service/users'
import { now } from '../world'
import { chargedFee, isHidden, isPay, roleIn, statusOf, type StoredActivity } from './activities'
import { enrolledIn, isFull, placeOf } from './enrollments'
import { cashbackOf } from './promotion'

/** Until enrollment closes, as days:hours:minutes:seconds; all zero from then on. */
export function countdownOf({ endEnrollTime }: StoredActivity) {
  // The times differ by milliseconds, hence the division; a moment that has passed would be
  // negative and is held at 0.
  const seconds = Math.max(0, (timeOf(endEnrollTime) - now()) / 1000)
  // The parts are handed over with their fractions. For 93784 seconds they are about 1.09 days,
  // 2.05 hours, 3.07 minutes and 4 seconds, which stands for 1 day, 2 hours, 3 minutes and 4
  // seconds.
  return clock(seconds / 86400, (seconds / 3600) % 24, (seconds / 60) % 60, seconds % 60)
}

/** An activity in a list. */
export const listItem = (activity: StoredActivity): ActivityListItem => ({
  ...only(activity, 'id', 'title', 'organizer', 'startTime', 'endTime', 'address', 'viewNum'),
  status: statusOf(activity),
  countdownTime: countdownOf(activity),
})

/** What its page and its form read alike. */
export function savedActivity(activity: StoredActivity) {
  const { posterImg, activityInfoContent, themeId, musicId, contacts, goodsIds, circleId, isJoinCard } = activity
  // The stored id can outlast its circle, so it has to be looked up; testing it for 0 wouldn't do.
  const hasCircle = circles.get(circleId) !== undefined
  // Some lists leave as text: the posters joined by commas, the content as JSON. Goods pass
  // through flatMap, so an id for which linkedGoods gives an empty list just drops out.
  return {
    ...only(activity, 'id', 'title', 'organizer', 'activityType', 'activityIntroduction'),
    ...only(activity, 'startTime', 'endTime', 'endEnrollTime'),
    ...only(activity, 'address', 'longitude', 'latitude', 'activityLocation', 'isSupportRefund'),
    posterImg: posterImg.join(','),
    activityInfoContent: JSON.stringify(activityInfoContent),
    activityThemeStyleId: themeId,
    activityMusicId: musicId || '',
    circleId: hasCircle ? circleId : '',
    // It needs a community: with one that is gone, contact persons couldn't save their form.
    isJoinCard: hasCircle ? isJoinCard : (0 as const),
    contactsUserInfoList: contacts.map((id) => {
      // Name and face are read from the user at each call, so a contact person who changes them is
      // shown with the new ones.
      const { name, face } = users.existing(id)
      return { contactsUserId: id, contactsUserName: name, contactsUserFace: face }
    }),
    goodsInfoList: goodsIds
      .flatMap(linkedGoods)
      .map(({ objId: id, cover, title, originalPrice, preferentialPrice }) => ({
        id,
        cover,
        title,
        originalPrice,
        preferentialPrice,
      })),
  }
}

/** An activity as this viewer's page has it. */
export function shownActivity(activity: StoredActivity, viewer?: User): Activity {
  const creator = users.existing(activity.userId)
  // Undefined without a circle, and circleInfo is then undefined as well.
  const circle = circles.get(activity.circleId)
  // Hidden numbers go out as 0, to be told from a real 0 only by the switch that is sent along.
  // Whether the activity is full is told in any case.
  const hidesNumbers = isHidden(activity, 'isEnrollNumAndViewNum', viewer)
  return {
    ...savedActivity(activity),
    ...only(activity, 'userId', 'isEnrollNumAndViewNum', 'isDisplayPrice', 'isPromotionRanking'),
    releaseUserName: creator.name,
    activityCreateUserVipLevel: creator.vipLevel,
    userIdentity: roleIn(activity, viewer),
    status: statusOf(activity),
    countdownTime: countdownOf(activity),
    isEnroll: placeOf(viewer, activity) ? 1 : 0,
    isEnrollNumFull: isFull(activity) ? 1 : 0,
    enrollNumberNum: hidesNumbers ? 0 : enrolledIn(activity).length,
    viewNum: hidesNumbers ? 0 : activity.viewNum,
    isPay: isPay(activity),
    enrollCostInfo: JSON.stringify(chargedFee(activity.fee)),
    cashbackRatio: cashbackOf(activity),
    circleInfo: circle && {
      circleName: circle.title,
      memberNum: membersOf(circle).length,
      userFaceList: facesOf(circle),
    },
  }
}
