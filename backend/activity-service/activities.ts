import type { ActivityListItem } from '@/api/records/activity'
import { table } from '../world'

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
