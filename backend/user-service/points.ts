import { circles } from '../circle-service/circles'
import { certificationOf } from '../pay-service/merchants'
import { Refusal } from '../reply'
import { dayOf } from '../time'
import { now, table } from '../world'
import type { User } from './users'

const movements = table<{ id: number; userId: number; points: number; reason: string; time: number }>('points')

/** How many points somebody has. */
export const pointsOf = (userId: number) =>
  movements.where('userId', userId).reduce((sum, { points }) => sum + points, 0)

/** Gives points, or takes them with an amount below 0. */
export const movePoints = (userId: number, points: number, reason: string) =>
  movements.add({ userId, points, reason, time: now() })

/** Takes points for what somebody is about to do, in the user's words, or refuses who has too few: the app offers more. */
export function spendPoints({ id }: { id: number }, points: number, reason: string) {
  if (pointsOf(id) < points) throw new Refusal(`您的积分不足，${reason}需要${points}积分`, 6666)
  if (points) movePoints(id, -points, reason)
}

/** What earns points once. */
const tasks = {
  perfectBusinessCard: { reason: '完善名片', points: 30, isDone: (user: User) => user.registerState === 1 },
  createCircle: {
    reason: '创建社群',
    points: 20,
    isDone: ({ id }: User) => circles.where('ownerId', id).length > 0,
  },
  // A lapsed membership counts: the shop stands all the same.
  perfectShop: {
    reason: '完善店铺',
    points: 500,
    isDone: ({ shopId, isVipExpire }: User) => shopId > 0 && isVipExpire !== -1,
  },
  perfectMerchant: { reason: '商户认证', points: 300, isDone: (user: User) => certificationOf(user) === 2 },
}

/** Whether somebody has had the points of a task. */
export const hasFinished = ({ id }: { id: number }, task: keyof typeof tasks) =>
  movements.where('userId', id).some(({ reason }) => reason === tasks[task].reason)

/** Gives the points of all tasks that somebody has done by now, each once. Whatever may have done one calls it. */
export function finishTasks(user: User) {
  for (const [task, { reason, points, isDone }] of Object.entries(tasks))
    if (isDone(user) && !hasFinished(user, task as keyof typeof tasks)) movePoints(user.id, points, reason)
}

const signIn = '每日签到'

/** Whether somebody has had today's points. */
export const hasSignedIn = ({ id }: User) =>
  movements.where('userId', id).some(({ reason, time }) => reason === signIn && dayOf(time) === dayOf(now()))

/** Members earn twice as much by what can be done again and again. */
function earn({ id, vipLevel }: User, reason: string) {
  const points = vipLevel ? 20 : 10
  movePoints(id, points, reason)
  return points
}

/** Answers how many points the day has brought. */
export function signInForToday(user: User) {
  if (hasSignedIn(user)) throw new Refusal('今天已签到')
  return earn(user, signIn)
}

/** Somebody has registered through this user's link or code. */
export const rewardInvitation = (inviter: User) => earn(inviter, '邀请人脉')
