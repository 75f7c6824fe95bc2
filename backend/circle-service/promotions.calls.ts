/*
 * Sells promotions of communities for points and reports on them to the owner. A purchase finds
 * the owner's community, works out minutes and price from a package or from a duration of the
 * owner's own, takes the points and then stores the promotion. The other answers read it back, and
 * check ownership by who owns the community now.
 */
import {
  getIntegralExtensionCircleOrderInfo,
  getMyExtensionCircleList,
  useIntegralExtensionCircle,
} from '@/api/circle-service'
import { getIntegralExtensionCircleInfo } from '@/api/common-service'
import { answerUser } from '../call'
import { checked, is } from '../checks'
import { page, Refusal, Reply } from '../reply'
import { spendPoints } from '../user-service/points'
import { circleFor, circles, facesOf } from './circles'
import { isRunning, promote, promotionFigures, promotions, promotionsOf, promotionState } from './promotions'

/** In days. None costs more than the largest package of points holds. */
const packages = [
  { id: 1, time: 1, integral: 1000 },
  { id: 2, time: 3, integral: 2400 },
  { id: 3, time: 7, integral: 4800 },
]

answerUser(getIntegralExtensionCircleInfo, () => ({ integralPirceInfo: packages }))

answerUser(useIntegralExtensionCircle, (fields, user) => {
  const circle = circleFor(user, fields.circleId, 'owner')
  // Before anything is paid, so a second tap costs nothing while the first promotion runs.
  if (promotionState(circle) === 1) throw new Refusal('该社群正在推广中')
  const { id: packageId, extensionRegion: region } = checked(fields, {
    id: is.id,
    extensionRegion: is.text('推广区域', 50),
  })
  // Id 0 stands for a duration of the owner's own.
  const { minutes, price } = packageId ? offered(packageId) : ownDuration(fields)
  // Too few points end the call here, before there is a promotion.
  spendPoints(user, price, '推广社群')
  promote(circle, { packageId, minutes, region })
  return new Reply(null, { message: '推广成功' })
})

/**
 * Turns days into minutes: package 2 gives 3 * 24 * 60 = 4320 minutes for 2400 points.
 */
function offered(packageId: number) {
  const found = packages.find(({ id }) => id === packageId)
  if (!found) throw new Refusal('该推广套餐已下架')
  return { minutes: found.time * 24 * 60, price: found.integral }
}

/** A minute costs a point. */
function ownDuration(fields: { time?: number | string }) {
  const { time } = checked(fields, { time: is.whole('推广时长', 60, 1000) })
  return { minutes: time, price: time }
}

answerUser(getIntegralExtensionCircleOrderInfo, ({ orderId }, user) => {
  const { circleId, packageId, minutes, region } = promotions.existing(orderId)
  circleFor(user, circleId, 'owner')
  return { packageId, extensionTime: packageId ? 0 : minutes, extensionRegion: region }
})

// Type 0 asks for running promotions, any other for ended ones. The sort is stable, so after
// reverse() the later of two with the same end comes first.
answerUser(getMyExtensionCircleList, ({ type, toPage }, user) => {
  const own = circles
    .where('ownerId', user.id)
    .flatMap(promotionsOf)
    .filter((promotion) => isRunning(promotion) === (Number(type) === 0))
    .reverse()
    .sort((one, other) => other.endTime - one.endTime)
  return page(own, toPage, (promotion) => {
    const circle = circles.existing(promotion.circleId)
    return {
      circleId: circle.id,
      orderId: promotion.id,
      title: circle.title,
      headImgs: facesOf(circle),
      extensionStatus: isRunning(promotion) ? 0 : 1,
      extensionRegion: promotion.region,
      ...promotionFigures(promotion),
    }
  })
})
