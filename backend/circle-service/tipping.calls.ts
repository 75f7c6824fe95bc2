/*
 * Sells tips for communities, albums and courses, and shows who tipped a course. The three sales
 * differ in how they find the owner and the price, then share tip() and one kind of order. A tip
 * is stored, and the owner credited, when its order is paid; until then it appears in no list.
 */
import { getCourseRewardFaceUserList } from '@/api/circle-service'
import { getCircleCourseRewardAmount } from '@/api/common-service'
import { saveAlbumAppreciateOrder, saveCircleAppreciateOrder, saveCircleCourseRewardOrder } from '@/api/order-service'
import { toCents, type Cents } from '@/lib/money'
import { visibleAlbum } from '../album-service/albums'
import { answerUser } from '../call'
import { is } from '../checks'
import { orderKind } from '../order-service/orders'
import { sell } from '../order-service/sell'
import { book } from '../pay-service/ledger'
import { Refusal } from '../reply'
import { users, type User } from '../user-service/users'
import { now } from '../world'
import { circleFor, circles } from './circles'
import { courseOnShow, courses } from './courses'
import { tips, type Tip } from './tips'

type Tipped = Pick<Tip, 'ownerId' | 'circleId' | 'albumId' | 'courseId'>

/**
 * An owner without a phone counts as closed, and the text returned is the reason given to the
 * buyer.
 */
const tipOrders = orderKind<Tipped>('tipOrders', {
  closed: ({ ownerId }) => (users.existing(ownerId).phone ? undefined : '您赞赏的用户已注销'),
  paid({ userId, ownerId, circleId, albumId, courseId, price, orderNum }) {
    tips.add({ userId, ownerId, circleId, albumId, courseId, amount: price, time: now() })
    book({ userId: ownerId, kind: 'other', title: '赞赏收入', amount: price, orderNum }, 'credited')
  },
})

/**
 * All three sales pass through here, so nobody can tip themselves in any of them.
 */
function tip(user: User, price: Cents, tipped: Tipped) {
  if (tipped.ownerId === user.id) throw new Refusal('不能赞赏自己')
  return { price, ...tipped }
}

const amount = is.amount('赞赏金额')

sell(saveCircleAppreciateOrder, tipOrders, 5, { circleId: is.id, amount }, ({ circleId, amount }, user) =>
  tip(user, amount, { ownerId: circleFor(user, circleId).ownerId, circleId, albumId: 0 }),
)

sell(saveAlbumAppreciateOrder, tipOrders, 9, { albumId: is.id, amount }, ({ albumId, amount }, user) =>
  tip(user, amount, { ownerId: visibleAlbum(albumId, user).userId, circleId: 0, albumId }),
)

/** What a course can be tipped with. */
const rewards = [1, 5, 10, 20, 50, 100].map((amount, place) => ({ id: place + 1, amount }))

answerUser(getCircleCourseRewardAmount, () => rewards)

/**
 * Admits the ids of the rewards alone, which is why the find() below cannot come back empty.
 */
const courseTip = { courseId: is.id, rewardMoenyId: is.oneOf(rewards.map(({ id }) => id)) }
sell(saveCircleCourseRewardOrder, tipOrders, 3, courseTip, ({ courseId, rewardMoenyId }, user) => {
  const { ownerId } = circles.existing(courseOnShow(courseId).circleId)
  const { amount } = rewards.find(({ id }) => id === rewardMoenyId)!
  // With circleId 0 the tip stays out of the community's own board and list, which select by
  // circleId.
  return tip(user, toCents(amount), { ownerId, circleId: 0, albumId: 0, courseId })
})

/** One more than the page shows tells it that there are more. */
const mostFaces = 11

answerUser(getCourseRewardFaceUserList, (fields) => {
  const course = courses.existing(fields.courseId)
  const tippers = tips
    .where('courseId', course.id)
    .map(({ userId }) => userId)
    .reverse()
  // A Set keeps the first of equal ids, so after reverse() people stand by their latest tip: A, B,
  // A gives A, B.
  return [...new Set(tippers)].slice(0, mostFaces).map((userId) => users.existing(userId).face)
})
