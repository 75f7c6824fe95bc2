/*
 * Answers the calls that list communities: the user's own feed, recommendations, search by title,
 * and those a given person leads. Each puts its communities in order first and cuts a page from
 * them afterwards, so filters have to run before the paging or pages would come out short. The two
 * feeds go through `feed`, which may put one advert into the page; the other lists call `page`
 * directly.
 */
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
import { only, page, Reply } from '../reply'
import { inOrder } from '../sorted'
import { users, type User } from '../user-service/users'
import { circles, facesOf, members, membersOf, type Member, type StoredCircle } from './circles'
import { listItem } from './listItem'
import { lastMessage } from './messages'
import { isRunning, promotionOf, promotions } from './promotions'

/** Where in a page its advert stands. */
const advertPlace = 4

/** One page of communities, with the advert that follows the one seen last. */
function feed(found: StoredCircle[], viewer: User | undefined, toPage: number, lastAdvertId?: Id) {
  const { data, extra } = page(found, toPage, (circle): CircleFeedItem => ({
    ...listItem(circle, viewer),
    dataType: 0,
  }))
  // No advert where the caller passed no id, nor on a page without communities. An id that isn't a
  // number counts as 0.
  const advert = lastAdvertId !== undefined && data.length && nextAdvert(Number(lastAdvertId) || 0, viewer)
  // With ten communities the advert lands at index 4, with two at index 2, behind the last.
  if (advert) data.splice(Math.min(advertPlace, data.length), 0, advert)
  return new Reply(data, extra)
}

answerUser(getMyCircleFeed, ({ toPage, lastAdvertId, title = '' }, user) => {
  // One where nobody has said anything yet stands where it was founded.
  const latestWord = ({ circleId, joinTime }: Member) => lastMessage({ id: circleId })?.createTime ?? joinTime
  // The sort key is negated so that the community with the latest word comes first.
  const own = inOrder(members.where('userId', user.id), (member) => -latestWord(member))
    .map(({ circleId }) => circles.existing(circleId))
    .filter((circle) => circle.title.includes(title))
  return feed(own, user, toPage, lastAdvertId)
})

const liveliestFirst = (found: readonly StoredCircle[]) => inOrder(found, (circle) => -membersOf(circle).length)

answer(getRecommendCircleNewList, ({ toPage, lastAdvertId = '' }, viewer) => {
  // Without a viewer the set is empty and nothing is held back.
  const own = new Set(viewer && members.where('userId', viewer.id).map(({ circleId }) => circleId))
  // A promotion whose community is gone yields an empty array, which flatMap drops.
  const promoted = promotions.rows.filter(isRunning).flatMap(({ circleId }) => circles.get(circleId) ?? [])
  // A Set keeps the first place of a repeated value: a promoted community stays in front and
  // doesn't return among the liveliest.
  const all = new Set([...promoted.reverse(), ...liveliestFirst(circles.rows)])
  return feed(
    [...all].filter(({ id }) => !own.has(id)),
    viewer,
    toPage,
    lastAdvertId,
  )
})

answer(searchCardCircleList, ({ toPage, title }, viewer) =>
  page(liveliestFirst(circles.rows.filter((circle) => circle.title.includes(title))), toPage, (circle) =>
    listItem(circle, viewer),
  ),
)

/** The newest first. */
const ledBy = ({ id }: User) => circles.where('ownerId', id).reverse()

answer(getObjUserCreateCircleList, ({ objUserId, toPage }, viewer) => {
  const owner = users.existing(objUserId)
  return page(ledBy(owner), toPage, (circle) => listItem(circle, viewer))
})

answerUser(getMyLeaderCircleList, ({ toPage }, user) =>
  page(ledBy(user), toPage, (circle) => ({
    circleId: circle.id,
    title: circle.title,
    headImgs: facesOf(circle),
    memberNum: membersOf(circle).length,
    ...only(promotionOf(circle), 'extensionStatus', 'extensionOrderId'),
  })),
)
