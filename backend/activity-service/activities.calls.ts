import { getActivityList, getOthersActivityList } from '@/api/activity-service'
import type { ActivityListItem, ActivityStatus } from '@/api/records/activity'
import { answer, answerUser } from '../call'
import { page } from '../reply'
import { timeOf } from '../time'
import { now } from '../world'
import { activities, enrollments, type StoredActivity } from './activities'

answerUser(getActivityList, ({ type, toPage }, user) => {
  const joined = new Set(
    enrollments.rows.filter(({ userId }) => userId === user.id).map(({ activityId }) => activityId),
  )
  return activityPage(({ id, userId }) => (type !== 2 && userId === user.id) || (type !== 1 && joined.has(id)), toPage)
})

answer(getOthersActivityList, ({ othersUserId, toPage }) =>
  activityPage(({ userId }) => userId === Number(othersUserId), toPage),
)

/** The latest first. */
function activityPage(belongs: (activity: StoredActivity) => boolean, toPage: number) {
  const found = activities.rows.filter(belongs).sort((a, b) => b.startTime.localeCompare(a.startTime))
  return page(found, toPage, listItem)
}

function listItem({ userId: _, endEnrollTime, ...activity }: StoredActivity): ActivityListItem {
  return { ...activity, status: statusOf(activity), countdownTime: timeUntil(endEnrollTime) }
}

function statusOf({ startTime, endTime }: Pick<StoredActivity, 'startTime' | 'endTime'>): ActivityStatus {
  if (now() < timeOf(startTime)) return 0
  return now() < timeOf(endTime) ? 1 : 2
}

/** As days:hours:minutes:seconds; all zero once the time has come. */
function timeUntil(text: string) {
  const seconds = Math.max(0, Math.floor((timeOf(text) - now()) / 1000))
  return [seconds / 86400, (seconds / 3600) % 24, (seconds / 60) % 60, seconds % 60]
    .map((part) => String(Math.floor(part)).padStart(2, '0'))
    .join(':')
}
