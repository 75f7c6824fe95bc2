import type { AssembleBuyType } from '@/api/records/assemble'
import type { OrderStatus, PayType, ReturnParcel, TakeWay } from '@/api/records/order'
import type { VipLevel } from '@/api/records/user'
import type { Cents } from '@/lib/money'
import type { Order } from './orders'

/** What was ordered, as it was then. */
export interface GoodsPurchase {
  status: OrderStatus
  /** When it moves on by itself, or did so last. */
  until: number
  payType: PayType
  /** Who sells it in which way: `shop`, or the name of another `seller`. */
  source: string
  /** The membership that comes with it, for a year. */
  vipLevel: VipLevel
  shopId: number
  goodsId: number
  goodsSkuId: number
  title: string
  cover: string
  attributesDesc: string
  goodsNum: number
  goodsPrice: Cents
  expressFee: Cents
  uesrName: string
  phone: string
  address: string
  /** Who recommended the goods, and the live room where they were sold; 0: none. */
  shareUserId: number
  liveId: number
  /** Sold by a member of the shop's staff: the team of that day, 0 if none. */
  staffTeamId?: number
  takeWay: TakeWay
  parcel?: ReturnParcel
  shipTime?: number
  /** Refund cases so far. */
  refundNum: number
  /** Group buys only: what the buyer was promised, and the team. */
  assemble?: AssembleTerms
}

interface AssembleTerms {
  id: number
  type: AssembleBuyType
  /** Once paid, for those who don't buy alone. */
  teamId: number
  /** Whole percents of the price: for the buyer, the sharer, and whoever brought the sharer. */
  cashback: number
  one: number
  two: number
  note: string
}

export type GoodsOrderRecord = Order & GoodsPurchase

/** The price of all pieces, without the postage. */
export const salesIn = ({ goodsPrice, goodsNum }: GoodsPurchase): Cents => goodsPrice * goodsNum
/** With the postage. */
export const totalOf = (order: GoodsPurchase): Cents => salesIn(order) + order.expressFee
