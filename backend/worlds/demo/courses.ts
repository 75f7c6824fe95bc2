/*
 * Builds on circle 3001's first course of charge type 1: a retitled copy goes through
 * courseReview.publish, and the course itself gets a conversation and tips. Without such a course
 * nothing is added.
 */
import { courseComments, courseReview, courses } from '../../circle-service/courses'
import { tips } from '../../circle-service/tips'
import { toCents } from '@/lib/money'
import { holdNext } from '../../reviews'
import { users } from '../../user-service/users'
import { hour, now } from '../../world'

export const after = ['communities']

const talk: [userId: number, text: string, callUserId?: number][] = [
  [1012, '第二节的火候讲得真细，回家试了一锅。'],
  [1001, '第一锅别急，慢慢来。', 1012],
  [1027, '盲评那一节我猜对了两款！'],
  [1018, '小茶会照着做了一遍，客人都说好。'],
  [1001, '下次把照片发到圈子里看看。', 1018],
]

/** What became of the course with free and paid videos. */
export default function () {
  const course = courses.rows.find(({ circleId, chargeType }) => circleId === 3001 && chargeType === 1)
  if (!course) return
  holdNext(users.existing(1001))
  // The spread copies every field, so the id is cleared to keep the copy from carrying the
  // course's own.
  courseReview.publish({ ...course, id: undefined, title: '秋茶入门：三款乌龙怎么选' })
  const courseId = course.id
  // Rows must stay in speaking order: the first is dated 40 hours ago, the fifth 12.
  talk.forEach(([userId, content, callUserId = 0], place) =>
    courseComments.add({
      aboutId: courseId,
      userId,
      content,
      callUserId,
      commentId: 0,
      time: now() - (40 - place * 7) * hour,
    }),
  )
  for (let userId = 1005; userId <= 1017; userId++) {
    // User 1005 leaves remainder 1 and so tips 5, dated 15 hours ago; 1008 leaves 0 and tips 1.
    const amount = toCents([1, 5, 10, 20][userId % 4])
    tips.add({ userId, ownerId: 1001, circleId: 0, albumId: 0, courseId, amount, time: now() - (1020 - userId) * hour })
  }
}
