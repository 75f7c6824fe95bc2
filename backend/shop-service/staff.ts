import type { Id } from '@/api/records/user'
import { tellUser } from '../common-service/systemMessages'
import { Refusal } from '../reply'
import { whenClosed } from '../user-service/closing'
import { users, type User } from '../user-service/users'
import { now, table } from '../world'
import { shops, type StoredShop } from './shops'
import { passOnApplications, staffApplications, withdrawApplications } from './staffApplications'

/** Clerks with the shop manager who leads them. It ends with its manager; `replaceManager` gives it another. */
export interface Team {
  id: number
  shopId: number
  title: string
  logo: string
}

export const teams = table<Team>('shopTeams', '该团队已解散')

/** Everybody who works for a shop. */
export const staffOf = ({ id }: StoredShop) => users.where('subjectionShopId', id)
export const clerksIn = ({ id }: Team) => users.where('shopTeamId', id).filter(({ staffLevel }) => staffLevel === 1)
export const managerOf = ({ id }: Team) => users.where('shopTeamId', id).find(({ staffLevel }) => staffLevel === 2)!

/** The shop whose staff the caller manages as its owner; all others are refused. */
export function managedShop(user: User) {
  const shop = shops.get(user.shopId)
  if (!shop) throw new Refusal('只有店主可以操作')
  if (user.vipLevel !== 3) throw new Refusal('开通钻石会员后才能管理员工')
  return shop
}

/** The shop that the caller works for, or manages; never the one that a call names. */
export function workplaceOf(user: User) {
  if (!user.staffLevel && !user.shopId) throw new Refusal('您已不是店铺的员工')
  return user.staffLevel ? shops.existing(user.subjectionShopId) : managedShop(user)
}

/** As `workplaceOf`, for whoever leads others there: the owner and the shop managers. */
export function ledShop(user: User) {
  if (user.staffLevel === 1) throw new Refusal('只有店主和店长可以操作')
  return workplaceOf(user)
}

/** Whose figures the caller may see: the owner those of all staff, a team's people each other's, everybody their own. */
export function staffSeenBy(user: User) {
  const shop = workplaceOf(user)
  if (!user.staffLevel) return staffOf(shop)
  return user.shopTeamId ? users.where('shopTeamId', user.shopTeamId) : [user]
}

/** One of them. */
export function colleagueOf(user: User, objUserId: Id) {
  const colleague = staffSeenBy(user).find(({ id }) => id === Number(objUserId))
  if (!colleague) throw new Refusal('该用户不是您的店员')
  return colleague
}

/** A team has room for a hundred clerks. */
export const isFull = (team: Team) => clerksIn(team).length >= 100

/** Puts a clerk into a team. */
export function joinTeam(clerk: User, team: Team) {
  if (isFull(team)) throw new Refusal(`“${team.title}”已满100人`)
  clerk.shopTeamId = team.id
}

/** Takes somebody on as a clerk. */
export function hire(user: User, shop: StoredShop, team?: Team) {
  Object.assign(user, { staffLevel: 1, subjectionShopId: shop.id, shopTeamId: 0, staffSince: now() })
  if (team) joinTeam(user, team)
  withdrawApplications(user)
}

/** Makes a clerk the manager of a team in place of the former one, who becomes a clerk. */
export function replaceManager(team: Team, clerk: User) {
  const former = managerOf(team)
  former.staffLevel = 1
  clerk.staffLevel = 2
  tellStaff(former, `${clerk.name}已成为“${team.title}”的店长，您现在是该团队的店员`)
}

/** A manager becomes a clerk without a team, whose own clerks stay in the shop without one. */
export function demote(manager: User) {
  const team = teams.get(manager.shopTeamId)
  Object.assign(manager, { staffLevel: 1, shopTeamId: 0 })
  if (!team) return
  for (const clerk of clerksIn(team)) {
    clerk.shopTeamId = 0
    tellStaff(clerk, `团队“${team.title}”已解散，您仍是店铺的店员`)
  }
  passOnApplications(team)
  teams.remove(team)
}

/** All ways out of a shop's staff lead through here: leaving, dismissal, a membership, a closed account. */
export function leaveStaff(user: User) {
  withdrawApplications(user)
  if (user.staffLevel === 2) demote(user)
  Object.assign(user, { staffLevel: 0, subjectionShopId: 0, shopTeamId: 0, staffSince: 0 })
}

/** Somebody else ends it. */
export function dismiss(user: User) {
  const { shopName } = shops.existing(user.subjectionShopId)
  leaveStaff(user)
  tellStaff(user, `您已不再是“${shopName}”的员工`)
}

/** Tells a member of staff what others have changed. */
export const tellStaff = ({ id }: User, message: string, jumpUrl?: string) =>
  tellUser(id, { title: '店铺员工通知', message, isJump: jumpUrl ? 1 : 0, jumpUrl })

whenClosed((user) => {
  leaveStaff(user)
  for (const shop of shops.where('userId', user.id)) {
    staffApplications.where('shopId', shop.id).forEach(staffApplications.remove)
    // Clerks first: that their team ends, too, is no news then.
    const staff = staffOf(shop).sort((one, other) => one.staffLevel - other.staffLevel)
    staff.forEach(dismiss)
  }
})
