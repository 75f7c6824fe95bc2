import type { ActivityListItem } from '@/api/records/activity'
import { timeOf } from '../time'
import { whenClosed } from '../user-service/closing'
import { now, table } from '../world'

export interface StoredActivity extends Omit<ActivityListItem, 'status' | 'countdownTime'> {
  userId: number
  endEnrollTime: string
}

interface Enrollment {
  id: number
  activityId: number
  userId: number
}

export const activities = table<StoredActivity>('activities')
export const enrollments = table<Enrollment>('activityEnrollments')

/** What they would still have held doesn't take place. */
whenClosed(({ id }) => {
  activities.rows.filter(({ userId, endTime }) => userId === id && timeOf(endTime) > now()).forEach(activities.remove)
  enrollments.rows.filter(({ userId }) => userId === id).forEach(enrollments.remove)
})
