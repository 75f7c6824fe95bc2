import type { Cents } from '@/lib/money'
import { table } from '../world'

export interface Tip {
  id: number
  /** Who gave it, and who got it for what. */
  userId: number
  ownerId: number
  circleId: number
  albumId: number
  courseId?: number
  amount: Cents
  time: number
}

/** Paid ones alone, oldest first. */
export const tips = table<Tip>('tips')
