/*
 * Turns a sale into ledger entries at the rates and with the team of that moment, so later changes
 * don't touch them. With goods for 199.80, 8% for the clerk and 5% for the manager, it books 15.98
 * and 9.99.
 */
import { percentOf } from '@/lib/money'
import { salesIn, type GoodsOrderRecord } from '../order-service/goodsPurchase'
import { book } from '../pay-service/ledger'
import { users, type User } from '../user-service/users'
import { shops } from './shops'
import { managerOf, teams } from './staff'

/** Whoever sold the goods for their shop earns a share, and for a clerk the team's manager another; nobody by buying. */
export function bookCommissions(order: GoodsOrderRecord) {
  const { shopId, shareUserId, userId: buyerId, orderNum } = order
  const seller = users.get(shareUserId)
  if (!seller || seller.subjectionShopId !== shopId || seller.id === buyerId) return
  // The order remembers the team, as its seller may leave it later.
  order.staffTeamId = seller.shopTeamId

  const { shopownerCommission, shopownerCommissionTow, clerkCommission } = shops.existing(shopId)
  const earn = ({ id: userId }: User, title: string, percent: number) => {
    // A manager who buys from a clerk of the team gets no extra share, while the clerk's own
    // stays.
    if (userId !== buyerId) book({ userId, kind: 'staff', title, amount: percentOf(salesIn(order), percent), orderNum })
  }
  if (seller.staffLevel === 2) return earn(seller, '店长提成', shopownerCommission)
  earn(seller, '员工提成', clerkCommission)
  const team = teams.get(seller.shopTeamId)
  if (team) earn(managerOf(team), '店长额外提成', shopownerCommissionTow)
}
