/*
 * Answers what the app asks about points: the balance with the finished tasks, the daily sign-in,
 * the packages and the order for one. An order takes its price and points from the list here, by
 * the package's id, so the call can't set either. The points are booked once the order is paid.
 */
import { savePurchaseIntegralOrder } from '@/api/order-service'
import { getIntegralInfo, integralSingin } from '@/api/user-service'
import { getPurchaseIntegralPriceInfo } from '@/api/common-service'
import { toCents } from '@/lib/money'
import { answerUser } from '../call'
import { is } from '../checks'
import { orderKind } from '../order-service/orders'
import { sell } from '../order-service/sell'
import { Refusal } from '../reply'
import { hasFinished, hasSignedIn, movePoints, pointsOf, signInForToday } from './points'

const packages = [
  { id: 1, integral: 100, price: 10 },
  { id: 2, integral: 300, price: 28 },
  { id: 3, integral: 500, price: 45 },
  { id: 4, integral: 1000, price: 88 },
  { id: 5, integral: 3000, price: 258 },
  { id: 6, integral: 5000, price: 418 },
]

// A task shows 1 once its points are booked, not as soon as its condition holds.
answerUser(getIntegralInfo, (_, user) => ({
  integral: pointsOf(user.id),
  isSignIn: hasSignedIn(user) ? 1 : 0,
  userIntegralTaskComplete: {
    perfectBusinessCard: hasFinished(user, 'perfectBusinessCard') ? 1 : 0,
    createCircle: hasFinished(user, 'createCircle') ? 1 : 0,
    perfectShop: hasFinished(user, 'perfectShop') ? 1 : 0,
    perfectMerchant: hasFinished(user, 'perfectMerchant') ? 1 : 0,
  },
}))

answerUser(integralSingin, (_, user) => signInForToday(user))

answerUser(getPurchaseIntegralPriceInfo, () => packages)

/**
 * The order carries its own points, so a later change to the packages leaves orders already made
 * as they were.
 */
const pointsOrders = orderKind<{ points: number }>('pointsOrders', {
  paid: ({ userId, points }) => void movePoints(userId, points, '积分充值'),
})

sell(savePurchaseIntegralOrder, pointsOrders, 7, { id: is.id }, ({ id }) => {
  const offered = packages.find((other) => other.id === id)
  // A well-formed id may still name no package, such as 7.
  if (!offered) throw new Refusal('该积分套餐已下架')
  return { price: toCents(offered.price), points: offered.integral }
})
