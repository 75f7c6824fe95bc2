import { toYuan } from '@/lib/money'
import { goodsOrders } from '../order-service/goodsOrders'
import { salesIn } from '../order-service/goodsPurchase'
import { ledger } from '../pay-service/ledger'
import { dayOf, timeOf } from '../time'
import { users, type User } from '../user-service/users'
import { now, table } from '../world'

/** How often somebody has shared a shop's goods. */
export const goodsShares = table<{ id: number; shopId: number; userId: number; time: number }>('goodsShares')

const today = () => timeOf(dayOf(now()))

/** The people who registered through a member's links and codes, from the day of joining the shop. */
export const customersOf = ({ id, staffSince }: User) =>
  users.where('recommendUserId', id).filter(({ registerTime }) => registerTime >= staffSince)

export function customersTodayOf(member: User) {
  const start = today()
  return customersOf(member).filter(({ registerTime }) => registerTime >= start).length
}

export function sharesTodayOf({ id, subjectionShopId }: User) {
  const start = today()
  return goodsShares.where('userId', id).filter(({ shopId, time }) => shopId === subjectionShopId && time >= start)
    .length
}

/** What a member has sold for the shop. */
export const salesOf = ({ id, staffSince }: User) =>
  toYuan(
    goodsOrders
      .where('shareUserId', id)
      .filter(({ staffTeamId, payTime }) => staffTeamId !== undefined && payTime >= staffSince)
      .reduce((sum, order) => sum + salesIn(order), 0),
  )

/** What a member's orders have brought so far, unless the goods went back. */
export const commissionsOf = ({ id }: User) =>
  ledger.where('userId', id).filter(({ kind, state }) => kind === 'staff' && state !== 'void')

export function rewardsOf(member: User) {
  const sums = { pending: 0, credited: 0 }
  for (const { state, amount, time } of commissionsOf(member))
    if (time >= member.staffSince) sums[state as keyof typeof sums] += amount
  return { waitingIncomeAmount: toYuan(sums.pending), settledIncomeAmount: toYuan(sums.credited) }
}
