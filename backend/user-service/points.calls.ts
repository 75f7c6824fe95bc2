import { savePurchaseIntegralOrder } from '@/api/order-service'
import { getIntegralInfo } from '@/api/user-service'
import { getPurchaseIntegralPriceInfo } from '@/api/common-service'
import { answerUser } from '../call'
import { placeOrder, whenPaid } from '../order-service/orders'
import { Refusal } from '../reply'
import { hasFinished, movePoints, pointsOf } from './points'

const packages = [
  { id: 1, integral: 100, price: 10 },
  { id: 2, integral: 300, price: 28 },
  { id: 3, integral: 500, price: 45 },
  { id: 4, integral: 1000, price: 88 },
  { id: 5, integral: 3000, price: 258 },
  { id: 6, integral: 5000, price: 418 },
]
const packageOf = (id: number | string) => packages.find((offered) => offered.id === Number(id))

answerUser(getIntegralInfo, (_, user) => ({
  integral: pointsOf(user.id),
  isSignIn: 0,
  userIntegralTaskComplete: {
    perfectBusinessCard: user.registerState,
    createCircle: hasFinished(user, 'createCircle') ? 1 : 0,
    perfectShop: user.shopId ? 1 : 0,
    perfectMerchant: 0,
  },
}))

answerUser(getPurchaseIntegralPriceInfo, () => packages)

answerUser(savePurchaseIntegralOrder, (fields, user) => {
  const bought = packageOf(fields.id)
  if (!bought) throw new Refusal('该积分套餐已下架')
  return placeOrder(user, fields, 7, { kind: 'points', subjectId: bought.id, price: bought.price })
})

whenPaid('points', ({ userId, subjectId }) => void movePoints(userId, packageOf(subjectId)!.integral, '积分充值'))
