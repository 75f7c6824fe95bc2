/*
 * Serves the staff pages and changes the ranks of staff: 0 is nobody's, 1 a clerk, 2 a manager.
 * The calls first settle whether the user may act on that person, then return quietly if the
 * wanted state is reached, and only then change something and tell whoever is concerned. That
 * order lets a call be sent twice without a second message.
 */
import {
  dismissShopownerUser,
  dismissStaff,
  dropOutShop,
  getStaffInfo,
  getStaffManagementInfo,
  goodsShareCallback,
  replaceTeamShopowner,
  setShopCommission,
  setShopownerUser,
} from '@/api/shop-service'
import type { Id } from '@/api/records/user'
import { answer, answerUser } from '../call'
import { checked, is } from '../checks'
import { only, Refusal } from '../reply'
import { dateTime } from '../time'
import { users, type User } from '../user-service/users'
import { now } from '../world'
import { shops, type StoredShop } from './shops'
import {
  colleagueOf,
  demote,
  dismiss,
  leaveStaff,
  ledShop,
  managedShop,
  replaceManager,
  staffOf,
  teams,
  tellStaff,
  workplaceOf,
} from './staff'
import { applicationsFor } from './staffApplications'
import { customersOf, customersTodayOf, goodsShares, rewardsOf, salesOf, sharesTodayOf } from './staffFigures'

answerUser(getStaffManagementInfo, (_, user) => {
  const shop = workplaceOf(user)
  return {
    ...only(shop, 'shopName', 'shopownerCommission', 'shopownerCommissionTow', 'clerkCommission'),
    ...only(user, 'staffLevel', 'shopTeamId'),
    userId: user.id,
    staffNum: staffOf(shop).length,
    staffWaitReviewNum: applicationsFor(user, 'waiting').length,
  }
})

answerUser(getStaffInfo, ({ objUserId }, user) => {
  const member = colleagueOf(user, objUserId)
  const { subjectionShopId: shopId, staffSince, staffLevel, shopTeamId } = member
  // The page's level isn't the stored one: a manager's 2 becomes 1 and a clerk's 1 becomes 0.
  return {
    shopId,
    createTime: dateTime(staffSince),
    level: staffLevel === 2 ? 1 : 0,
    shopTeamId,
    shopTeamTitle: teams.get(shopTeamId)?.title ?? '',
    todayInviteUserNum: customersTodayOf(member),
    todayShareGoodsNum: sharesTodayOf(member),
    totalInviteUserNum: customersOf(member).length,
    totalSalesAmount: salesOf(member),
    ...rewardsOf(member),
  }
})

answerUser(setShopCommission, (fields, user) => {
  // Whole percents. At the upper ends a clerk's sale costs the shop 19 + 9 = 28% of the goods.
  const rates = {
    shopownerCommission: is.whole('店长佣金', 0, 19),
    shopownerCommissionTow: is.whole('店长额外佣金', 0, 9),
    clerkCommission: is.whole('员工佣金', 0, 19),
  }
  const shop = managedShop(user)
  // The old wording must be taken before the rates are assigned, because the shop is changed in
  // place and would otherwise be compared with itself.
  const staff = staffOf(shop).map((member) => ({ member, before: shareOf(member, shop) }))
  Object.assign(shop, checked(fields, rates))
  for (const { member, before } of staff) {
    const share = shareOf(member, shop)
    // Only those whose own wording differs are told: a new clerk rate alone sends nothing to
    // managers.
    if (share !== before) tellStaff(member, `“${shop.shopName}”调整了佣金，之后的订单：${share}`, '/pages/staff/index')
  }
})

/** What somebody earns of the shop's sales, in their own words. */
const shareOf = ({ staffLevel }: User, shop: StoredShop) =>
  staffLevel === 2
    ? `店长佣金${shop.shopownerCommission}%，店长额外佣金${shop.shopownerCommissionTow}%`
    : `员工佣金${shop.clerkCommission}%`

/** One of the owner's staff. Who has that rank already was given it by a call whose answer got lost: so it is done. */
function ownStaff(owner: User, objUserId: Id) {
  // Called for its refusal, before the person is looked up.
  managedShop(owner)
  return colleagueOf(owner, objUserId)
}

answerUser(setShopownerUser, ({ objUserId }, user) => {
  const clerk = ownStaff(user, objUserId)
  // Must come before the check of the team: a manager who has founded one since would otherwise
  // get the 3333 when the call is repeated.
  if (clerk.staffLevel === 2) return
  if (clerk.shopTeamId) throw new Refusal('该团队已有店长', 3333)
  clerk.staffLevel = 2
  tellStaff(clerk, '恭喜您成为店长，请到“我的-店长管理”创建自己的团队')
})

answerUser(replaceTeamShopowner, ({ objUserId, shopTeamId }, user) => {
  const clerk = ownStaff(user, objUserId)
  const team = teams.existing(shopTeamId)
  // Comes before the check of the rank, so that the manager of another team is refused here and
  // doesn't read as done.
  if (clerk.shopTeamId !== team.id) throw new Refusal('该店员不在这个团队')
  if (clerk.staffLevel === 2) return
  replaceManager(team, clerk)
  tellStaff(clerk, `恭喜您成为“${team.title}”的店长`, '/pages/staff/index')
})

answerUser(dismissShopownerUser, ({ objUserId }, user) => {
  const manager = ownStaff(user, objUserId)
  if (manager.staffLevel === 1) return
  demote(manager)
  tellStaff(manager, '您的店长身份已取消，现在是店铺的店员')
})

answerUser(dismissStaff, ({ objUserId }, user) => {
  ledShop(user)
  // Whoever was dismissed already is no colleague any more, so this has to be asked before
  // colleagueOf.
  if (!users.existing(objUserId).staffLevel) return
  const member = colleagueOf(user, objUserId)
  if (member.id === user.id) throw new Refusal('不能解雇自己')
  dismiss(member)
})

answerUser(dropOutShop, (_, user) => {
  // A second call finds the rank at 0 and does nothing.
  if (user.staffLevel) leaveStaff(user)
})

answer(goodsShareCallback, ({ shopId }, viewer) => {
  // Shares of viewers who aren't logged in are not counted; the others are noted whether they work
  // for the shop or not.
  if (viewer) goodsShares.add({ shopId: shops.existing(shopId).id, userId: viewer.id, time: now() })
})
