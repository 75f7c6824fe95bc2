import type { AssembleTeamStatus } from '@/api/records/assemble'
import { percentOf, toYuan, type Cents } from '@/lib/money'
import { deadline } from '../deadlines'
import { goods } from '../goods-service/goods'
import { skuIn } from '../goods-service/skus'
import { goodsOrders, hasFallenThrough, move, seller } from '../order-service/goodsOrders'
import { salesIn, type GoodsOrderRecord } from '../order-service/goodsPurchase'
import { book } from '../pay-service/ledger'
import { countdown } from '../time'
import { whenClosed } from '../user-service/closing'
import { users } from '../user-service/users'
import { day, now, table } from '../world'
import { assembles, type StoredAssemble } from './assembles'

/** Two buyers, the leader first. */
interface Team {
  id: number
  assembleId: number
  orderIds: number[]
  status: AssembleTeamStatus
  until: number
}

export const teams = table<Team>('assembleTeams', '该团不存在')
/** A group buy is for two. */
export const teamSize = 2

/** The orders of a team, its leader's first. */
export const ordersIn = ({ orderIds }: Team) => orderIds.map((id) => goodsOrders.existing(id))
/** The teams that still lack somebody. */
export const formingTeams = (assembleId: number) =>
  teams.where('assembleId', assembleId).filter(({ status }) => status === 0)
/** The team that an order belongs to, if it is one of a group buy. */
export const teamOf = ({ assemble }: GoodsOrderRecord) => teams.get(assemble?.teamId ?? 0)

const ending = deadline('assembleTeamEnds', teams, endTeam)

/** Its time is up, or the group buy was taken down: everybody gets their money back. */
function endTeam(team: Team) {
  if (team.status !== 0) return
  team.status = 1
  ending.callOff(team)
  ordersIn(team).forEach((order) => move(order, [6], 7))
}

export const endTeams = ({ id }: StoredAssemble) => formingTeams(id).forEach(endTeam)

/** It is taken down for good. */
export function endAssemble(assemble: StoredAssemble) {
  assemble.isOver = true
  endTeams(assemble)
}

whenClosed(({ id }) => assembles.where('userId', id).forEach(endAssemble))

/** Why somebody can't join, if so. */
export function barTo(team: Team | undefined, userId: number) {
  if (!team || team.status === 1) return '该团已结束，请重新开团'
  if (team.status === 2) return '该团已满员，请重新开团'
  if (ordersIn(team).some((order) => order.userId === userId)) return '不能参加自己的团'
}

const termsOf = (order: GoodsOrderRecord) => order.assemble!

const shareOf = (order: GoodsOrderRecord, percent: number) => percentOf(salesIn(order), percent)

/** What its buyer gets back once it is completed, as promised when it was placed. */
export const cashbackOf = (order: GoodsOrderRecord) =>
  termsOf(order).type === 0 ? 0 : shareOf(order, termsOf(order).cashback)

function newTeam(order: GoodsOrderRecord, status: AssembleTeamStatus) {
  const { id: assembleId, days } = assembles.existing(termsOf(order).id)
  const team = teams.add({ assembleId, orderIds: [order.id], status, until: now() + days * day })
  termsOf(order).teamId = team.id
  return team
}

/** The pieces' price, and who earns with it: nobody who has closed their account. All of it is the seller's to bear. */
function bookShares(order: GoodsOrderRecord) {
  const { userId: buyerId, orderNum, shareUserId } = order
  const { one, two } = termsOf(order)
  const earn = (userId: number, title: string, amount: Cents) =>
    book({ userId, orderNum, kind: 'other', title, amount })
  earn(buyerId, '拼团返现', cashbackOf(order))
  const sharer = users.get(shareUserId)
  if (!sharer?.phone || sharer.id === buyerId) return
  earn(sharer.id, '一级分销佣金', shareOf(order, one))
  const inviter = users.get(sharer.recommendUserId ?? 0)
  if (inviter?.phone && inviter.id !== buyerId) earn(inviter.id, '二级分销佣金', shareOf(order, two))
}

seller('assemble', {
  closed(order) {
    const { type, id, teamId } = termsOf(order)
    if (type === 2) return barTo(teams.get(teamId), order.userId)
    if (type === 1 && assembles.existing(id).isOver) return '该拼团已结束'
    if (type === 1 && !goods.get(order.goodsId)?.isOnSale) return '该商品已下架'
  },

  paid(order) {
    bookShares(order)
    const { type, teamId } = termsOf(order)
    if (type === 0) return 1
    if (type === 1) {
      const team = newTeam(order, 0)
      ending.set(team, team.until)
      return 6
    }
    const team = teams.existing(teamId)
    const [leader] = ordersIn(team)
    team.orderIds = [...team.orderIds, order.id]
    team.status = 2
    ending.callOff(team)
    move(leader, [6], 1)
    return 1
  },

  /** Somebody else was quicker: what is left is a team that lacks a partner. */
  late(order) {
    if (order.status !== 0 || termsOf(order).type === 0) return
    newTeam(order, 1)
    move(order, [0], 7)
  },

  restock({ goodsSkuId, goodsNum, assemble }) {
    const sku = skuIn(assembles.existing(assemble!.id), goodsSkuId)
    if (sku) sku.stock += goodsNum
  },

  moved(order) {
    if (order.status === 1) assembles.existing(termsOf(order).id).salesNum += order.goodsNum
  },

  shown(order) {
    const { id } = termsOf(order)
    const team = teamOf(order)
    const members = team ? ordersIn(team) : []
    return {
      orderSource: 3,
      assembleMetaId: id,
      differenceAssembleNum: team ? teamSize - members.length : 0,
      ...(team?.status === 0 && { assembleCountDownTime: countdown(team.until - now()) }),
      assembleUserFace: members.map(({ userId }) => users.existing(userId).face),
      assembleReappearancePrice: hasFallenThrough(order) ? 0 : toYuan(cashbackOf(order)),
    }
  },
})

/** The teams that somebody waits for, for the me tab. */
export const waitingTeams = (userId: number) =>
  goodsOrders
    .where('userId', userId)
    .filter(({ status }) => status === 6)
    .map((order) => ({
      coverImage: order.cover,
      differenceAssembleNum: 1,
      orderNum: order.orderNum,
      assembleCountDownTime: countdown((teamOf(order)?.until ?? 0) - now()),
    }))
