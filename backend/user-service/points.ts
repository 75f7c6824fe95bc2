import { now, table } from '../world'

const movements = table<{ id: number; userId: number; points: number; reason: string; time: number }>('points')

export const pointsOf = (userId: number) =>
  movements.rows.filter((movement) => movement.userId === userId).reduce((sum, { points }) => sum + points, 0)

export const movePoints = (userId: number, points: number, reason: string) =>
  movements.add({ userId, points, reason, time: now() })
