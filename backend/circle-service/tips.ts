import type { OrderTokenType } from '@/api/records/order'
import { toYuan, type Cents } from '@/lib/money'
import { newToken } from '../order-service/tokens'
import { dateTime } from '../time'
import { users, type User } from '../user-service/users'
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

/** Who gave most of these tips, and what the viewer gave, with a token for the next one. */
export function tipBoard(given: Tip[], user: User, tokenType: OrderTokenType) {
  const totals = new Map<number, number>()
  for (const { userId, amount } of given) totals.set(userId, (totals.get(userId) ?? 0) + amount)
  const tops = [...totals].sort(([, a], [, b]) => b - a).slice(0, 10)
  return {
    appreciateTops: tops.map(([userId, amount]) => {
      const { face, name: userName, company, job } = users.existing(userId)
      return { userId, face, userName, company, job, amount: toYuan(amount) }
    }),
    myAppreciateAmount: toYuan(totals.get(user.id) ?? 0),
    orderToken: newToken(user, tokenType),
  }
}

/** The latest first. */
export const tipList = (given: Tip[]) =>
  [...given].reverse().map(({ userId, amount, time }) => ({
    userName: users.existing(userId).name,
    amount: toYuan(amount),
    createTime: dateTime(time),
  }))
