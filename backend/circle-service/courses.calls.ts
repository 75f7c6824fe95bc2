/*
 * Answers the requests about a community's courses: publishing, changing, recommending, selling
 * and discussing them. What an owner sends goes through `draft`, which checks it and fills in
 * prices and covers, and `ownCourse` then guards later changes. A new course goes to
 * `courseReview`, so lookups pass the user along where a course still waiting must be found.
 * Buying starts with the token from `getCourseInfo`, which a change of price makes useless.
 */
import {
  addCourse,
  addCourseComment,
  cancelExtensionCourse,
  delCourse,
  delCourseComment,
  editCourse,
  getCircleCourseList,
  getCourseCommentList,
  getCourseInfo,
  setExtensionCourse,
} from '@/api/circle-service'
import { saveCircleCourseOrder } from '@/api/order-service'
import type { Course, CourseChargeType } from '@/api/records/course'
import type { Id } from '@/api/records/user'
import { toYuan } from '@/lib/money'
import { answerUser } from '../call'
import { checked, is, type Check } from '../checks'
import { sell } from '../order-service/sell'
import { endOffers, recordToken } from '../order-service/tokens'
import { page, Refusal, Reply } from '../reply'
import { readsLike } from '../sentBefore'
import { pictureOf } from '../user-service/cardVideos'
import { users, type User } from '../user-service/users'
import { circleFor, circles } from './circles'
import { alreadyBought, courseOrders, forFree } from './courseOrders'
import {
  courseComments,
  courseGone,
  courseItem,
  courseOnShow,
  coursePurchases,
  courseReview,
  coursesOf,
  nodesFor,
  ownsCourse,
} from './courses'

answerUser(getCircleCourseList, ({ circleId, toPage }, user) =>
  page(coursesOf(circleFor(user, circleId)), toPage, courseItem),
)

answerUser(getCourseInfo, ({ courseId }, viewer): Course => {
  const course = courseReview.existing(courseId, viewer)
  const { id, circleId, title, describe, cover, chargeType, chargeMoney, isExtension } = course
  // A `circleId` of 0 marks a deleted course: those who bought it still get it, everybody else is
  // told it is gone.
  if (!circleId && !ownsCourse(course, viewer)) throw new Refusal(courseGone)
  return {
    circleId,
    title,
    describe,
    cover,
    chargeType,
    chargeMoney: toYuan(chargeMoney),
    courseNodes: nodesFor(course, viewer).map(({ video: url, ...node }) => ({ ...node, url })),
    orderToken: chargeType ? recordToken(viewer, courseOrders, id) : '',
    isWatch: ownsCourse(course, viewer) ? 1 : 0,
    isExtension: isExtension ? 1 : 0,
  }
})

const node = is.record({
  title: is.text('视频标题', 20),
  cover: is.optional(is.video),
  video: is.video,
  time: is.text('视频时长', 10),
  videoFileId: is.optional(is.text('视频', 100)),
})

const chargeTypes: Check<CourseChargeType> = is.oneOf([0, 1, 2])

/** A course as its owner sends it. */
function draft(fields: Parameters<typeof addCourse>[0]) {
  // The price isn't checked here, because a free course may come without one.
  const { courseNodes, ...course } = checked(fields, {
    title: is.text('系列标题', 20),
    describe: is.text('视频描述', 2000),
    cover: is.file,
    chargeType: chargeTypes,
    courseNodes: is.json(is.list(node)),
  })
  if (!courseNodes.length) throw new Refusal('请添加视频')
  // Only a charged course needs a valid amount; a free one is stored with 0, whatever price was
  // sent.
  const { chargeMoney } = course.chargeType
    ? checked(fields, { chargeMoney: is.amount('收费金额') })
    : { chargeMoney: 0 }
  // A video without a cover gets the picture belonging to its `videoFileId`, and without such an
  // id the cover of the course.
  return {
    ...course,
    chargeMoney,
    courseNodes: courseNodes.map((video) => ({
      ...video,
      cover: video.cover || (video.videoFileId ? pictureOf(video.video, video.videoFileId) : course.cover),
    })),
  }
}

answerUser(addCourse, (fields, user) => {
  const course = draft(fields)
  const circle = circleFor(user, fields.circleId, 'owner')
  if (!user.vipLevel) throw new Refusal('开通会员后才能发布视频')
  // Somebody whose answer was lost publishes it once more.
  const own = [...coursesOf(circle), ...courseReview.waitingOf(user)]
  // Courses still under review aren't in `coursesOf`, so a repeat has to be looked for among both.
  // The waiting ones may belong to other communities, which is why `circleId` is part of the
  // comparison.
  if (own.some((other) => readsLike(other, { ...course, circleId: circle.id }))) return
  courseReview.publish({ ...course, circleId: circle.id, isExtension: false })
})

/**
 * Hands the course back only once `circleFor` has accepted the user as owner of its community, so
 * callers can change the result directly.
 */
function ownCourse(user: User, course: ReturnType<typeof courseOnShow>) {
  circleFor(user, course.circleId, 'owner')
  return course
}

answerUser(editCourse, (fields, user) => {
  const changes = draft(fields)
  const course = ownCourse(user, courseOnShow(fields.courseId, user))
  // Has to come before the assignment, after which both prices would be equal. Going from 9.9 to
  // 99 ends the tokens given out at 9.9; a change of title leaves them alone.
  if (changes.chargeMoney !== course.chargeMoney) endOffers(courseOrders, course.id)
  Object.assign(course, changes)
})

answerUser(delCourse, ({ courseId }, user) => {
  const course = ownCourse(user, courseOnShow(courseId, user))
  courseComments.deleteAll(course)
  // With at least one buyer the row stays, cut off from its community by the 0, so that buyers can
  // go on watching. Without buyers it is removed.
  if (coursePurchases.count(course)) course.circleId = 0
  else courseReview.remove(course)
})

/** The join page sells one course: the next one takes its place. */
answerUser(setExtensionCourse, ({ courseId }, user) => {
  const course = ownCourse(user, courseOnShow(courseId))
  // One pass sets the flag on the chosen course and clears it on its neighbours, so no two are
  // recommended together.
  for (const other of coursesOf({ id: course.circleId })) other.isExtension = other.id === course.id
})

answerUser(cancelExtensionCourse, ({ courseId }, user) => {
  ownCourse(user, courseOnShow(courseId)).isExtension = false
})

sell(saveCircleCourseOrder, courseOrders, 'courseId', { courseId: is.id }, ({ courseId }, user) => {
  const course = courseOnShow(courseId)
  // Called only for its refusal when the community no longer exists.
  circles.existing(course.circleId)
  if (!course.chargeType) throw new Refusal(forFree)
  // `ownsCourse` is true for buyers and for the owner of the community, so the owner can't buy
  // their own course either.
  if (ownsCourse(course, user)) throw new Refusal(alreadyBought)
  return { price: course.chargeMoney, title: course.title, courseId }
})

/** Its members talk about a course. */
function discussed(user: User, courseId: Id) {
  const course = courseOnShow(courseId)
  // The result isn't needed: the call stops those who may not enter the community, for reading and
  // writing comments alike.
  circleFor(user, course.circleId)
  return course
}

answerUser(getCourseCommentList, ({ courseId, toPage }, user) => {
  const { data, extra } = courseComments.list(discussed(user, courseId), toPage, user)
  // The list doesn't bring the name of the person a comment replies to, so it is looked up through
  // the stored comment; it is empty if there is no such user.
  const rows = data.map(({ id, userId, name: userName, face: userFace, content, createTime }) => ({
    id,
    userId,
    userName,
    userFace,
    content,
    createTime,
    callUserName: users.get(courseComments.existing(id).callUserId)?.name ?? '',
  }))
  return new Reply(rows, extra)
})

answerUser(addCourseComment, ({ courseId, content, callUserId }, user) =>
  courseComments.write(discussed(user, courseId), user, { content, callUserId }),
)

answerUser(delCourseComment, ({ courseCommentId }, user) => courseComments.delete(courseCommentId, user))
