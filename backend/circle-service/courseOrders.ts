import { orderKind } from '../order-service/orders'
import { book } from '../pay-service/ledger'
import { circles } from './circles'
import { coursePurchases, courses } from './courses'

export const alreadyBought = '您已购买该课程'

export const courseOrders = orderKind<{ courseId: number }>('courseOrders', {
  closed({ courseId, userId }) {
    if (!courses.get(courseId)) return '该课程已被删除'
    return coursePurchases.has({ id: courseId }, { id: userId }) ? alreadyBought : undefined
  },
  paid({ courseId, userId, price, orderNum }) {
    coursePurchases.add({ id: courseId }, { id: userId })
    const owner = circles.get(courses.existing(courseId).circleId)?.ownerId
    if (owner) book({ userId: owner, kind: 'other', title: '课程收入', amount: price, orderNum }, 'credited')
  },
})
