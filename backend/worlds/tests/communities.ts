import { applications, joinAnswers } from '../../circle-service/applications'
import { circles, enter } from '../../circle-service/circles'
import { movePoints } from '../../user-service/points'
import { users } from '../../user-service/users'
import { now } from '../../world'

/**
 * One owner with four communities. The second user manages the first and belongs to the second; the third one waits
 * at the first one's door, and is a contact of the second. All of them are in the third;
 * entry into the fourth has its price.
 */
export default function () {
  const texts = { circleIntroduce: '一起去茶山', ownerId: 1001 }
  circles.add({ ...texts, id: 3001, title: '茶山行' })
  circles.add({ ...texts, id: 3002, title: '读书会', joinType: 2 })
  for (const circle of circles.rows) {
    enter(circle, users.existing(1001), 0, 1)
    enter(circle, users.existing(1002), 1001, circle.id === 3001 ? 3 : 2)
  }
  users.existing(1003).recommendUserId = 1002
  const everybody = circles.add({ ...texts, id: 3003, title: '观鸟群' })
  for (const { id } of users.rows) enter(everybody, users.existing(id), 0, id === 1001 ? 1 : 2)
  const paid = circles.add({ ...texts, id: 3004, title: '茶商会', joinType: 4, joinMoney: 9900, percentMoney: 2000 })
  enter(paid, users.existing(1001), 0, 1)
  movePoints(1003, 10, '新人礼包')
  applications.add({ circleId: 3001, userId: 1003, content: '想学炒茶', importUserId: 0, time: now() })
  joinAnswers.add({ circleId: 3001, userId: 1003, answers: [{ attributeName: '爱喝什么茶', attributeValue: '龙井' }] })
}
