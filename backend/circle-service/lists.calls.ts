import {
  getMyCircleFeed,
  getMyLeaderCircleList,
  getObjUserCreateCircleList,
  getRecommendCircleNewList,
  searchCardCircleList,
} from '@/api/circle-service'
import type { CircleFeedItem } from '@/api/records/circle'
import type { Id } from '@/api/records/user'
import { nextAdvert } from '../advert-service/adverts'
import { answer, answerUser } from '../call'
import { page, Reply } from '../reply'
import { users, type User } from '../user-service/users'
import { circles, facesOf, members, memberIn, membersOf, promotionState, type StoredCircle } from './circles'
import { listItem } from './listItem'
import { lastMessage } from './messages'

/** Where in a page its advert stands. */
const advertPlace = 4

/** One page of communities, with the advert that follows the one seen last. */
function feed(found: StoredCircle[], viewer: User | undefined, toPage: number, lastAdvertId?: Id) {
  const { data, extra } = page(found, toPage, (circle): CircleFeedItem => ({
    ...listItem(circle, viewer),
    dataType: 0,
  }))
  const advert = lastAdvertId !== undefined && data.length && nextAdvert(Number(lastAdvertId) || 0)
  if (advert) data.splice(Math.min(advertPlace, data.length), 0, advert)
  return new Reply(data, extra)
}

const lastWord = (circle: StoredCircle) => lastMessage(circle)?.createTime ?? 0

answerUser(getMyCircleFeed, ({ toPage, lastAdvertId, title = '' }, user) => {
  const own = members.rows
    .filter(({ userId }) => userId === user.id)
    .map(({ circleId }) => circles.existing(circleId))
    .filter((circle) => circle.title.includes(title))
    .sort((a, b) => lastWord(b) - lastWord(a))
  return feed(own, user, toPage, lastAdvertId)
})

/** The liveliest first. */
const recommended = () => [...circles.rows].sort((a, b) => membersOf(b).length - membersOf(a).length)

answer(getRecommendCircleNewList, ({ toPage, lastAdvertId = '' }, viewer) =>
  feed(
    recommended().filter((circle) => !memberIn(circle, viewer)),
    viewer,
    toPage,
    lastAdvertId,
  ),
)

answer(searchCardCircleList, ({ toPage, title }, viewer) =>
  page(
    recommended().filter((circle) => circle.title.includes(title)),
    toPage,
    (circle) => listItem(circle, viewer),
  ),
)

answer(getObjUserCreateCircleList, ({ objUserId, toPage }, viewer) => {
  const owner = users.existing(objUserId)
  const own = circles.rows.filter(({ ownerId }) => ownerId === owner.id)
  return page(own, toPage, (circle) => listItem(circle, viewer))
})

answerUser(getMyLeaderCircleList, ({ toPage }, user) =>
  page(circles.where('ownerId', user.id), toPage, (circle) => ({
    circleId: circle.id,
    title: circle.title,
    headImgs: facesOf(circle),
    memberNum: membersOf(circle).length,
    extensionStatus: promotionState(circle),
    extensionOrderId: circle.promotion?.orderId ?? 0,
  })),
)
