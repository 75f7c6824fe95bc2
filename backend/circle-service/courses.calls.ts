import { getCircleCourseList } from '@/api/circle-service'
import { answerUser } from '../call'
import { page } from '../reply'
import { circleFor } from './circles'
import { courseItem, coursesOf } from './courses'

answerUser(getCircleCourseList, ({ circleId, toPage }, user) =>
  page(coursesOf(circleFor(user, circleId)), toPage, courseItem),
)
