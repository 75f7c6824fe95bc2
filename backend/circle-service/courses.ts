import type { CourseChargeType, CourseListItem, CourseNode } from '@/api/records/course'
import type { Id } from '@/api/records/user'
import { openVideos } from '@/lib/association/openVideos'
import type { Cents } from '@/lib/money'
import { comments } from '../comments'
import { marks } from '../marks'
import { Refusal } from '../reply'
import { reviewed } from '../reviews'
import type { User } from '../user-service/users'
import { table } from '../world'
import { circles } from './circles'

interface StoredCourse {
  id: number
  /** 0: its owner has deleted it, and only those who have bought it still watch it. */
  circleId: number
  title: string
  describe: string
  cover: string
  chargeType: CourseChargeType
  chargeMoney: Cents
  courseNodes: CourseNode[]
  /** The owner recommends it: the join page sells it. */
  isExtension: boolean
}

export const courseGone = '该课程已被删除'
export const courses = table<StoredCourse>('courses', courseGone)
/** A course that its community still has. */
export function courseOnShow(courseId: Id, viewer?: User) {
  const course = courseReview.existing(courseId, viewer)
  if (!course.circleId) throw new Refusal(courseGone)
  return course
}
export const courseReview = reviewed(courses, {
  name: '课程',
  authorOf: ({ circleId }) => circles.existing(circleId).ownerId,
  pageOf: ({ id }) => `/pages/message/abnormalCourse?courseId=${id}`,
})
export const courseComments = comments('courseComments')
export const coursePurchases = marks('coursePurchases')

/** A community's courses, the latest first. */
export const coursesOf = (circle: { id: number }) => courses.where('circleId', circle.id).reverse()

/** Whether somebody has bought a course, or sells it. */
export const ownsCourse = (course: StoredCourse, viewer?: User) =>
  Boolean(coursePurchases.has(course, viewer) || (viewer && circles.get(course.circleId)?.ownerId === viewer.id))

/** The videos as the viewer may play them. */
export const nodesFor = (course: StoredCourse, viewer?: User) =>
  openVideos(
    course.courseNodes,
    { chargeType: course.chargeType, isOwn: ownsCourse(course, viewer) },
    { video: '', videoFileId: '' },
  )

/** A course as lists show it. */
export const courseItem = ({ id, title, cover, courseNodes }: StoredCourse): CourseListItem => ({
  id,
  title,
  cover,
  videoNum: courseNodes.length,
})
