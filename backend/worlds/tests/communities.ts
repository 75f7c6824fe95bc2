import { applications, joinAnswers } from '../../circle-service/applications'
import { circles, enter, newCircle } from '../../circle-service/circles'
import { users } from '../../user-service/users'
import { now } from '../../world'

/**
 * One owner with two communities. The second user manages the first and belongs to the second; the third one waits at
 * the first one's door.
 */
export default function () {
  const texts = { circleIntroduce: '一起去茶山', ownerId: 1001 }
  newCircle({ ...texts, id: 3001, title: '茶山行' })
  newCircle({ ...texts, id: 3002, title: '读书会' })
  for (const circle of circles.rows) {
    enter(circle, users.existing(1001), 0, 1)
    enter(circle, users.existing(1002), 1001, circle.id === 3001 ? 3 : 2)
  }
  applications.add({ circleId: 3001, userId: 1003, content: '想学炒茶', importUserId: 0, time: now() })
  joinAnswers.add({ circleId: 3001, userId: 1003, answers: [{ attributeName: '爱喝什么茶', attributeValue: '龙井' }] })
}
