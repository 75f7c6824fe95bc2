import type { Yuan } from '@/lib/money'
import type { GoodsDetails } from './goods'
import type { CountdownText } from './order'
import type { Id, Switch } from './user'

/** 0 forming, 1 failed, 2 complete. */
export type AssembleTeamStatus = 0 | 1 | 2

/** 0 buys alone, 1 opens a team, 2 joins one. */
export type AssembleBuyType = 0 | 1 | 2

/**
 * -1: the user may open a group buy. What is missing otherwise: 0 a membership, 1 the shop's data, 2 the membership's
 * renewal, 3 any goods, 4 goods on sale.
 */
export type AssembleHindrance = -1 | 0 | 1 | 2 | 3 | 4

/** Whole percents of the price; they may arrive as texts. */
interface Shares {
  /** Paid back to each buyer of a complete team. */
  cashbackProportion: number | string
  /** For whoever brought the buyer. */
  oneDistributionProportion: number | string
  /** For whoever brought that person. */
  twoDistributionProportion: number | string
}

/** In group buys the two prices mean something else than in the shop. */
interface AssemblePrices {
  /** What a piece costs, alone or in a team. */
  originalPrice: Yuan
  /** The cashback for a piece. */
  preferentialPrice: Yuan
}

export interface AssembleListItem extends AssemblePrices {
  assembleMetaId: number
  title: string
  coverImage: string
  salesNum: number
  /** What a sharer earns for a piece. */
  sharePrice: Yuan
}

/** A group buy of one goods item. Its SKUs are its own, with the group buy's two prices. */
export interface AssembleMeta extends GoodsDetails, AssemblePrices, Shares {
  assembleMetaId: number
  /** The days that a team may take to fill. */
  assembleEndTime: 1 | 2
  nowAssembleInfoList: FormingTeam[]
}

export interface FormingTeam {
  /** Sent as `assembleGroupMetaId` to join. */
  id: number
  /** The leader's. */
  face: string
  name: string
  assembleUserNum: number
  lackUserNum: number
  countDownTime: CountdownText
  isMeAssemble: Switch
  /** The viewer's order in it. */
  orderNum?: string
}

/** The team of one order. */
export interface AssembleTeam extends AssemblePrices {
  status: AssembleTeamStatus
  /** For all pieces that the viewer has bought, as promised then; for everybody else it is that of a piece today. */
  cashback?: Yuan
  /** In percent, for whoever brought the buyer. */
  oneDistributionProportion: number | string
  /** While it is forming. */
  countDownTime?: CountdownText
  lackUserNum: number
  /** The leader first. */
  assembleUserInfoList: { face: string }[]
  assembleMetaId: number
  assembleGroupMetaId: number
  /** The leader's. */
  face: string
  /** The order's buyer. */
  userId: number
  shopUserId: number
  title: string
  coverImage: string
}

/** What the page of a group buy, or of a team, hands to the checkout. */
export interface AssembleCheckoutParams {
  assembleMetaId: number
  goodsSkuId: number
  skuString: string
  coverImage: string
  goodsName: string
  /** What a piece costs in a team, and alone. */
  skuPreferentialPrice: Yuan
  skuOriginalPrice?: Yuan
  frankingPrice: Yuan
  stock: number
  type: AssembleBuyType
  /** As a fraction of the price. */
  cashbackProportion: number
  /** The team that is joined, and its leader's face. */
  assembleGroupMetaId?: number
  assembleGroupMetaFace?: string
  shareUserId?: Id
}
