/*
 * Lists a user's commissions by tab and page, each joined to its order and that order's buyer.
 */
import { getShopStaffCommissionOrderList } from '@/api/order-service'
import { toYuan } from '@/lib/money'
import { answerUser } from '../call'
import { page } from '../reply'
import { commissionsOf } from '../shop-service/staffFigures'
import { dateTime } from '../time'
import { users } from '../user-service/users'
import { goodsOrders } from './goodsOrders'

/**
 * Type 0 finds undefined, which lets all states through; type 2 leaves only credited ones.
 */
const tabs = [undefined, 'pending', 'credited']

answerUser(getShopStaffCommissionOrderList, ({ type, toPage }, user) => {
  const wanted = tabs[Number(type)]
  const found = commissionsOf(user).filter(({ state }) => !wanted || state === wanted)
  // `filter` has made a new array, so reversing in place doesn't disturb what `commissionsOf`
  // answered.
  return page(found.reverse(), toPage, ({ orderNum, amount, state, time }) => {
    const [order] = goodsOrders.where('orderNum', orderNum)
    const { name, face } = users.existing(order.userId)
    const status = state === 'credited' ? 1 : 0
    return { goodsOrderId: order.id, name, face, createTime: dateTime(time), amount: toYuan(amount), status }
  })
})
