import { getCircleAppreciateList, getCricleAppreciateInfo } from '@/api/circle-service'
import { toYuan } from '@/lib/money'
import { answerUser } from '../call'
import { newToken } from '../order-service/tokens'
import { dateTime } from '../time'
import { users } from '../user-service/users'
import { circleFor, type StoredCircle } from './circles'
import { tips } from './tips'

const tipsOf = (circle: StoredCircle) => tips.rows.filter(({ circleId }) => circleId === circle.id)

answerUser(getCricleAppreciateInfo, ({ circleId }, user) => {
  const totals = new Map<number, number>()
  for (const { userId, amount } of tipsOf(circleFor(user, circleId))) {
    totals.set(userId, (totals.get(userId) ?? 0) + amount)
  }
  const tops = [...totals].sort(([, a], [, b]) => b - a).slice(0, 10)
  return {
    appreciateTops: tops.map(([userId, amount]) => {
      const { face, name: userName, company, job } = users.get(userId)!
      return { userId, face, userName, company, job, amount: toYuan(amount) }
    }),
    myAppreciateAmount: toYuan(totals.get(user.id) ?? 0),
    orderToken: newToken(user, 5),
  }
})

answerUser(getCircleAppreciateList, ({ circleId }, user) =>
  tipsOf(circleFor(user, circleId))
    .reverse()
    .map(({ userId, amount, time }) => ({
      userName: users.get(userId)!.name,
      amount: toYuan(amount),
      createTime: dateTime(time),
    })),
)
