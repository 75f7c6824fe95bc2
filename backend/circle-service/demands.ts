import type { DemandFile, ListedDemand } from '@/api/records/demand'
import type { Switch } from '@/api/records/user'
import { comments } from '../comments'
import { linkedGoods } from '../goods-service/linkedGoods'
import { marks } from '../marks'
import { reviewed } from '../reviews'
import { timeAgo } from '../time'
import { whenClosed } from '../user-service/closing'
import { collectedCards, users, type User } from '../user-service/users'
import { table } from '../world'
import { circles, memberIn } from './circles'
import { count } from './figures'

interface StoredDemand {
  id: number
  circleId: number
  userId: number
  title: string
  content: string
  images: string[]
  goodsIds: number[]
  time: number
  /** When it was put on top, and lastingly so; 0: it isn't. */
  topTime: number
  fixedTopTime: number
  /** Outsiders read it on the join page. */
  isOvert: boolean
  /** Written on the computer: a whole article, or files that come along. */
  article?: { html: string; cover: string }
  files?: DemandFile[]
}

export const demands = table<StoredDemand, 'circleId' | 'userId' | 'content' | 'time'>('demands', '该需求已被删除', {
  title: '',
  images: [],
  goodsIds: [],
  topTime: 0,
  fixedTopTime: 0,
  isOvert: false,
})
export const demandReview = reviewed(demands, {
  name: '需求',
  authorOf: ({ userId }) => userId,
  pageOf: ({ id }) => `/pages/message/abnormalDemand?demandId=${id}`,
})
export const demandPraises = marks('demandPraises')
export const demandComments = comments('demandComments')

/** Adds a demand, which counts in its community's figures. */
export const newDemand = (demand: Parameters<typeof demands.add>[0]) => {
  const added = demands.add(demand)
  countNew(added)
  return added
}

/** Removes a demand with all that was said about it. */
export function removeDemand(demand: StoredDemand) {
  demands.remove(demand)
  demandComments.deleteAll(demand)
}

/** Nobody is there any more to answer. */
whenClosed(({ id }) => demands.where('userId', id).forEach(removeDemand))

/** For the community's figures. */
export function countNew({ id, circleId, userId, time }: StoredDemand) {
  count('addCircleDemandNum', circleId, id, time)
  count('interactionUserNum', circleId, userId, time)
}

/** Those on top come first, the latest to be put there before all. */
export const demandsOf = (circle: { id: number }) =>
  demands
    .where('circleId', circle.id)
    .reverse()
    .sort((a, b) => b.fixedTopTime - a.fixedTopTime || b.topTime - a.topTime || b.time - a.time)

/** What outsiders get of an article: about as much as their page shows. A picture takes the room of many letters. */
function beginningOf(html: string) {
  let room = 1000
  for (const { 0: piece, 1: picture, index } of html.matchAll(/<(img|video)?[^>]*>|[^<]/giu)) {
    if (room <= 0) return html.slice(0, index)
    if (picture) room -= 200
    else if (!piece.startsWith('<')) room--
  }
  return html
}

/** A demand as this viewer gets it. */
export function shownDemand(demand: StoredDemand, viewer?: User): ListedDemand & { isJoinCircle: Switch } {
  const { id, circleId, userId, title, content, images, time, topTime, fixedTopTime, isOvert, article } = demand
  const author = users.existing(userId)
  const circle = circles.existing(circleId)
  const isMember = memberIn(circle, viewer) ? 1 : 0
  return {
    id,
    circleId,
    circleName: circle.title,
    userId,
    name: author.name,
    face: author.face,
    vip: author.vipLevel,
    title,
    content,
    images,
    time: timeAgo(time),
    fileVoList: demand.files,
    demandType: article ? 2 : 0,
    articleContent: article && (isMember ? article.html : beginningOf(article.html)),
    cover: article?.cover,
    journalJoinVos: demand.goodsIds.flatMap(linkedGoods),
    cardCollectionStatus: collectedCards.has(author, viewer),
    sort: topTime ? 1 : 0,
    isFixedTop: fixedTopTime ? 1 : 0,
    joinOvertStatus: isOvert ? 1 : 0,
    isPraise: demandPraises.has(demand, viewer),
    praiseNum: demandPraises.count(demand),
    commentNum: demandComments.count(demand),
    isJoinCircle: isMember,
    isJoin: isMember,
  }
}
