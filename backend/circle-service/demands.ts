import type { Demand } from '@/api/records/demand'
import { marks } from '../marks'
import { reviewed } from '../reviews'
import { timeAgo } from '../time'
import { users, type User } from '../user-service/users'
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
}

export const demands = table<StoredDemand>('demands', '该需求已被删除')
export const demandReview = reviewed(demands, {
  name: '需求',
  authorOf: ({ userId }) => userId,
  pageOf: ({ id }) => `/pages/message/abnormalDemand?demandId=${id}`,
})
export const demandPraises = marks('demandPraises')

export const newDemand = (
  demand: Partial<StoredDemand> & Pick<StoredDemand, 'circleId' | 'userId' | 'content' | 'time'>,
) => {
  const added = demands.add({
    ...{ title: '', images: [], goodsIds: [], topTime: 0, fixedTopTime: 0, isOvert: false },
    ...demand,
  })
  const { id, circleId, userId, time } = added
  count('addCircleDemandNum', circleId, id, time)
  count('interactionUserNum', circleId, userId, time)
  return added
}

/** Those on top come first, the latest to be put there before all. */
export const demandsOf = (circle: { id: number }) =>
  demands.rows
    .filter(({ circleId }) => circleId === circle.id)
    .sort((a, b) => b.fixedTopTime - a.fixedTopTime || b.topTime - a.topTime || b.time - a.time)

export function shownDemand(demand: StoredDemand, viewer?: User): Demand {
  const { id, circleId, userId, title, content, images, time, topTime, fixedTopTime, isOvert } = demand
  const author = users.get(userId)!
  const circle = circles.existing(circleId)
  const isMember = memberIn(circle, viewer) ? 1 : 0
  return {
    ...{ id, circleId, circleName: circle.title, userId, name: author.name, face: author.face, vip: author.vipLevel },
    ...{ demandType: 0, title, content, images, time: timeAgo(time), journalJoinVos: [], cardCollectionStatus: 0 },
    ...{ sort: topTime ? 1 : 0, isFixedTop: fixedTopTime ? 1 : 0, joinOvertStatus: isOvert ? 1 : 0 },
    ...{ isPraise: demandPraises.has(demand, viewer), praiseNum: demandPraises.count(demand), commentNum: 0 },
    ...{ isJoinCircle: isMember, isJoin: isMember },
  }
}
