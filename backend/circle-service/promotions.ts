import type { CircleExtensionStatus } from '@/api/records/circle'
import { marks } from '../marks'
import { dateTime } from '../time'
import { now, table } from '../world'

interface Promotion {
  id: number
  circleId: number
  /** 0: a duration of the owner's own. */
  packageId: number
  /** How long it was bought for. */
  minutes: number
  region: string
  endTime: number
}

/** What brings a community to the front for a while. It belongs to the community, whoever owns that. */
export const promotions = table<Promotion>('circlePromotions', '该推广不存在')

/** Who came to look while it ran, and who of them has joined. */
const lookers = marks('promotionLookers')
const joiners = marks('promotionJoiners')

type Circle = { id: number }

export const isRunning = ({ endTime }: Promotion) => endTime > now()
export const promotionsOf = ({ id }: Circle) => promotions.where('circleId', id)
const latestOf = (circle: Circle) => promotionsOf(circle).at(-1)

/** 0: never promoted, 1: running, 2: ended, so that it can be ordered again. */
export function promotionState(circle: Circle): CircleExtensionStatus {
  const latest = latestOf(circle)
  return !latest ? 0 : isRunning(latest) ? 1 : 2
}

/** What its owner is told of a promotion. */
export const promotionFigures = (promotion: Promotion) => ({
  extensionExpireTime: dateTime(promotion.endTime).slice(0, 16),
  seeNum: lookers.count(promotion),
  joinNum: joiners.count(promotion),
})

/** What a community tells of its latest promotion: to all members that it runs, the rest to its owner. */
export function promotionOf(circle: Circle, isOwner = true) {
  const latest = isOwner ? latestOf(circle) : undefined
  const figures = latest ? promotionFigures(latest) : { extensionExpireTime: '', seeNum: 0, joinNum: 0 }
  return { ...figures, extensionStatus: promotionState(circle), extensionOrderId: latest?.id ?? 0 }
}

/** Somebody from outside looks at the community, whom nobody has invited. */
export function countLook(circle: Circle, user: { id: number }) {
  const latest = latestOf(circle)
  if (latest && isRunning(latest)) lookers.add(latest, user)
}

/** Somebody joins: the promotion that brought them may have ended by now. */
export function countJoin(circle: Circle, user: { id: number }) {
  const source = promotionsOf(circle)
    .reverse()
    .find((promotion) => lookers.has(promotion, user))
  if (source) joiners.add(source, user)
}

/** For so many minutes from now. */
export const promote = ({ id }: Circle, { minutes, ...bought }: Pick<Promotion, 'minutes' | 'packageId' | 'region'>) =>
  promotions.add({ circleId: id, minutes, ...bought, endTime: now() + minutes * 60_000 })
