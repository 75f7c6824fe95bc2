/*
 * Founds two communities for account 1001 and replays three promotions of them. Founding is dated
 * 30 days back, ahead of the oldest promotion, and each promotion runs with its looks and joins
 * under one past clock.
 */
import { circles, enter } from '../../circle-service/circles'
import { countLook, promote } from '../../circle-service/promotions'
import { users } from '../../user-service/users'
import { asOf, day, hour, now } from '../../world'

export const after = ['communities']

const minutesOf = { 1: 24 * 60, 3: 3 * 24 * 60 }

/** Two more communities of the first account: one is in front right now, the other one has been twice. */
export default function () {
  const tasting = found(
    '春茶新客体验群',
    '第一次喝明前茶？从这里开始，每周寄一款小样。',
    [1005, 1007, 1012, 1020, 1024],
  )
  // Bought five hours ago for 4320 minutes, so it is still running; the two below lasted a day and
  // two hours and are long over.
  promoteAsOf(now() - 5 * hour, tasting, { packageId: 2, minutes: minutesOf[3] }, [1013, 1015, 1019, 1022, 1031], 3)

  const neighbours = found('龙井路街坊', '修水管、借梯子、拼单买菜，街坊的事在这里说。', [1009, 1015, 1028])
  promoteAsOf(now() - 20 * day, neighbours, { packageId: 1, minutes: minutesOf[1] }, [1018, 1023, 1030, 1032], 2)
  promoteAsOf(now() - 6 * day, neighbours, { packageId: 0, minutes: 120 }, [1017, 1034], 1)
}

type Circle = (typeof circles.rows)[number]

function found(title: string, circleIntroduce: string, people: number[]) {
  const circle = circles.add({ title, circleIntroduce, ownerId: 1001 })
  asOf(now() - 30 * day, () =>
    [1001, ...people].forEach((id) => enter(circle, users.existing(id), 0, id === 1001 ? 1 : 2)),
  )
  return circle
}

/** Of those who come to look, the first few join. */
function promoteAsOf(
  time: number,
  circle: Circle,
  bought: { packageId: number; minutes: number },
  lookers: number[],
  joining: number,
) {
  asOf(time, () => {
    promote(circle, { ...bought, region: '不限' })
    const people = lookers.map(users.existing)
    // Everybody is counted as a looker before the first ones enter, so those who join are among
    // the lookers too.
    people.forEach((user) => countLook(circle, user))
    people.slice(0, joining).forEach((user) => enter(circle, user))
  })
}
