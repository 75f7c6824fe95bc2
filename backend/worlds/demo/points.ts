import { finishTasks, movePoints, pointsOf } from '../../user-service/points'
import { users } from '../../user-service/users'

export const after = ['demands', 'newcomers', 'wallet']

/** Everybody has had the points for what they have done; one plain member has spent nearly everything. */
export default function () {
  users.rows.forEach(finishTasks)
  movePoints(1005, 5 - pointsOf(1005), '兑换礼品')
}
