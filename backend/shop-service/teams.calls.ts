/*
 * Lets shop managers found and edit their team, lists a shop's teams, shows one team to those who
 * belong to it or own the shop, lets the owner assign clerks, and ranks teams by sales. Except in
 * the list, the shop or the manager's own team comes from the caller's record, and a team named in
 * the call is compared with it before anything is shown or changed.
 */
import {
  distributionStaffTeam,
  editShopTeam,
  getShopTeamInfoData,
  getShopTeamList,
  getShopTeamPkList,
} from '@/api/shop-service'
import { toYuan } from '@/lib/money'
import { answer, answerUser } from '../call'
import { checked, is } from '../checks'
import { goodsOrders } from '../order-service/goodsOrders'
import { salesIn } from '../order-service/goodsPurchase'
import { page, Refusal } from '../reply'
import { day } from '../world'
import { shops } from './shops'
import {
  clerksIn,
  colleagueOf,
  joinTeam,
  ledShop,
  managedShop,
  managerOf,
  teams,
  tellStaff,
  workplaceOf,
} from './staff'
import { hasApplied } from './staffApplications'
import { shownEmployer } from './shownEmployer'

/** A manager founds the own team, and edits it later. */
answerUser(editShopTeam, (fields, user) => {
  if (user.staffLevel !== 2) throw new Refusal('只有店长可以操作')
  // Asked for from the top down: if both are missing, the message is about the name, and about the
  // logo only once there is a title.
  if (!fields.logo) throw new Refusal(fields.title ? '请上传团队logo' : '请输入团队名字')
  const form = checked(fields, { title: is.text('团队名字', 20), logo: is.file })
  // Whether this founds or edits depends on the manager's own record, so a second call changes the
  // same team. `demote` and `hire` set the field to 0.
  const team = teams.get(user.shopTeamId)
  if (team) Object.assign(team, form)
  else user.shopTeamId = teams.add({ ...form, shopId: user.subjectionShopId }).id
})

answer(getShopTeamList, ({ shopId, toPage, key = '' }, viewer) => {
  const found = teams
    .where('shopId', shops.existing(shopId).id)
    .filter(({ title }) => title.includes(String(key).trim()))
  return page(found, toPage, (team) => ({
    teamId: team.id,
    title: team.title,
    logo: team.logo,
    memberNum: clerksIn(team).length,
    shopownerId: managerOf(team).id,
    applyStatus: hasApplied(viewer, team.shopId, team.id) ? 1 : 0,
  }))
})

answerUser(getShopTeamInfoData, ({ shopTeamId }, user) => {
  const shop = workplaceOf(user)
  const team = teams.existing(shopTeamId)
  // Staff see only the team they are in, while the owner sees each team of the shop.
  const isOwn = user.staffLevel ? user.shopTeamId === team.id : team.shopId === shop.id
  if (!isOwn) throw new Refusal('您不在该团队中')
  return {
    shopTeamId: team.id,
    title: team.title,
    logo: team.logo,
    memberNum: clerksIn(team).length,
    shopStaffSupplierInfoVo: shownEmployer(shop, user),
  }
})

answerUser(distributionStaffTeam, ({ objUserId, shopTeamId }, user) => {
  const shop = managedShop(user)
  const clerk = colleagueOf(user, objUserId)
  const team = teams.existing(shopTeamId)
  if (team.shopId !== shop.id) throw new Refusal('该团队已解散')
  if (clerk.staffLevel === 2) throw new Refusal('店长不能分配到其他团队')
  // The answer got lost, and the owner taps again.
  if (clerk.shopTeamId === team.id) return
  // Throws if the team is full, so it comes before the message. A clerk who is already in a full
  // team never gets here, thanks to the return above.
  joinTeam(clerk, team)
  tellStaff(clerk, `您已加入团队“${team.title}”`, '/pages/staff/index')
})

answerUser(getShopTeamPkList, (fields, user) => {
  const shop = ledShop(user)
  const { startTime, endTime } = checked(fields, { startTime: is.time('开始日期'), endTime: is.time('结束日期') })
  // Each team starts with zeros, so that one without sales is still ranked.
  const sales = new Map(teams.where('shopId', shop.id).map((team) => [team.id, { team, total: 0, settled: 0 }]))
  for (const order of goodsOrders.where('shopId', shop.id)) {
    // Orders without a team, or whose team has ended since, find no entry and are skipped.
    const sum = sales.get(order.staffTeamId ?? 0)
    // The start is included and the end is not: an order paid at exactly `endTime + day` no longer
    // counts.
    if (!sum || order.payTime < startTime || order.payTime >= endTime + day) continue
    // Settled sales are a part of the total: an order of 300 with status 8 and one of 200 without
    // it make 500 and 300.
    sum.total += salesIn(order)
    if (order.status === 8) sum.settled += salesIn(order)
  }
  const bestFirst = [...sales.values()].sort((one, other) => other.total - one.total)
  return page(bestFirst, fields.toPage, ({ team, total, settled }) => ({
    shopTeamTitle: team.title,
    memberNum: clerksIn(team).length,
    goodsTotalSaleAmount: toYuan(total),
    goodsSettledAmount: toYuan(settled),
  }))
})
