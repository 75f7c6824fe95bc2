import { now, table } from '../world'

const movements = table<{ id: number; userId: number; points: number; reason: string; time: number }>('points')

/** How many points somebody has. */
export const pointsOf = (userId: number) =>
  movements.where('userId', userId).reduce((sum, { points }) => sum + points, 0)

/** Gives points, or takes them with an amount below 0. */
export const movePoints = (userId: number, points: number, reason: string) =>
  movements.add({ userId, points, reason, time: now() })

/** What earns points once. */
const tasks = {
  perfectBusinessCard: { reason: '完善名片', points: 30 },
  createCircle: { reason: '创建社群', points: 20 },
}
type Task = keyof typeof tasks

/** Whether somebody has had the points of a task. */
export const hasFinished = ({ id }: { id: number }, task: Task) =>
  movements.where('userId', id).some(({ reason }) => reason === tasks[task].reason)

/** Gives the points of a task, once. */
export function finishTask(user: { id: number }, task: Task) {
  if (!hasFinished(user, task)) movePoints(user.id, tasks[task].points, tasks[task].reason)
}
