/*
 * Defines how an order for a course ends: `closed` gives the reason why it can't be paid, or
 * undefined if it can, and `paid` records the purchase and credits the community's owner.
 */
import { orderKind } from '../order-service/orders'
import { book } from '../pay-service/ledger'
import { circles } from './circles'
import { courseGone, coursePurchases, courses } from './courses'

export const alreadyBought = '您已购买该课程'
export const forFree = '该课程无需购买'

/** The sale of a course. */
export const courseOrders = orderKind<{ courseId: number }>('courseOrders', {
  closed({ courseId, userId }) {
    const course = courses.get(courseId)
    // A deleted course that had buyers keeps its row with `circleId` 0, so both a missing row and
    // a 0 count as gone. This also comes before the community is looked up by that id.
    if (!course?.circleId) return courseGone
    if (!circles.get(course.circleId)) return '该社群已解散'
    if (!course.chargeType) return forFree
    return coursePurchases.has({ id: courseId }, { id: userId }) ? alreadyBought : undefined
  },
  paid({ courseId, userId, price, orderNum }) {
    coursePurchases.add({ id: courseId }, { id: userId })
    const { ownerId } = circles.existing(courses.existing(courseId).circleId)
    book({ userId: ownerId, kind: 'other', title: '课程收入', amount: price, orderNum }, 'credited')
  },
  pageOf: ({ courseId }) =>
    courses.get(courseId)?.circleId ? `/pages/association/associationVideoDetail?courseId=${courseId}` : undefined,
})
