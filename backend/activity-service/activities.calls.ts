/*
 * Answers the calls that list and show activities, count shares, and name recent guests and top
 * promoters. Handlers look up stored activities and pass them to helpers that shape the answer for
 * the viewer. The two lists share one sorting and paging step, while the guest and promoter lists
 * first ask whether the display settings hide them.
 */
import {
  addShareNum,
  getActivityInfo,
  getActivityList,
  getActivityNewFiveEnrollInfo,
  getActivityPromotionRankingTopTen,
  getOthersActivityList,
  getPcQrcodePreviewActivityInfo,
} from '@/api/activity-service'
import { answer, answerUser } from '../call'
import { page } from '../reply'
import { dateTime } from '../time'
import { users } from '../user-service/users'
import { activities, isHidden, type StoredActivity } from './activities'
import { enrolledIn, placesOf } from './enrollments'
import { broughtByEach, noteView } from './promotion'
import { listItem, shownActivity } from './shownActivity'

answerUser(getActivityList, ({ type, toPage }, user) => {
  // A place whose activity is no longer stored yields an empty list, so it drops out.
  const joined = placesOf(user).flatMap(({ activityId }) => activities.get(activityId) ?? [])
  const created = activities.where('userId', user.id)
  // The Set keeps an activity that the user both created and joined from appearing twice.
  return latestFirst([...new Set([...(type === 2 ? [] : created), ...(type === 1 ? [] : joined)])], toPage)
})

answer(getOthersActivityList, ({ othersUserId, toPage }) =>
  latestFirst(activities.where('userId', Number(othersUserId)), toPage),
)

/**
 * Reversing before the stable sort puts the later-found of two activities with equal start times
 * first.
 */
const latestFirst = (found: StoredActivity[], toPage: number) =>
  page(
    found.reverse().sort((a, b) => b.startTime.localeCompare(a.startTime)),
    toPage,
    listItem,
  )

answer(getActivityInfo, ({ activityId, recommendUserId }, viewer) => {
  const activity = activities.existing(activityId)
  // Only this call notes a view; the preview below doesn't.
  noteView(activity, viewer, recommendUserId)
  return shownActivity(activity, viewer)
})

answer(getPcQrcodePreviewActivityInfo, ({ activityId }, viewer) =>
  shownActivity(activities.existing(activityId), viewer),
)

// `void` keeps the old count out of the answer.
answer(addShareNum, ({ activityId }) => void activities.existing(activityId).shareNum++)

answer(getActivityNewFiveEnrollInfo, ({ activityId }, viewer) => {
  const activity = activities.existing(activityId)
  if (isHidden(activity, 'isEnrollNumAndViewNum', viewer)) return []
  return enrolledIn(activity)
    .slice(0, 5)
    .map(({ userId, payTime }) => {
      const { name, face } = users.existing(userId)
      return { name, face, enrollTime: dateTime(payTime) }
    })
})

answer(getActivityPromotionRankingTopTen, ({ activityId }, viewer) => {
  const activity = activities.existing(activityId)
  if (isHidden(activity, 'isPromotionRanking', viewer)) return []
  // `brought[0]` below needs at least one guest per promoter.
  return [...broughtByEach(activity)]
    .sort(([, one], [, other]) => other.length - one.length)
    .slice(0, 10)
    .map(([promoterId, brought]) => ({
      userName: users.existing(promoterId).name,
      inviteUserNum: brought.length,
      newInviteTime: dateTime(brought[0].payTime),
    }))
})
