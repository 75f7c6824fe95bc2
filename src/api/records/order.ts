import type { Yuan } from '@/lib/money'
import type { Switch, VipLevel } from './user'

/**
 * 0 membership or its gift goods, 1 membership upgrade or renewal, 2 shop goods, 3 course tip, 5 community tip,
 * 6 group-buy goods, 7 points, 8 advert, 9 album tip.
 */
export type OrderTokenType = 0 | 1 | 2 | 3 | 5 | 6 | 7 | 8 | 9

/** `xcx` in the WeChat mini program, `wx` WeChat, `zfb` Alipay. */
export type PayChannel = 'xcx' | 'wx' | 'zfb'

/** 0 online, 1 cash on delivery. */
export type PayType = 0 | 1

/** What every order is saved with. */
export interface Purchase {
  /** Good for one order: sent again, it leads to the one that it has made. */
  orderToken: string
  payChannels: Exclude<PayChannel, 'wx'>
}

export interface OrderRef {
  orderId: number
  orderNum: string
}

/** For the platform's payment call, which knows `wxPackage` as `package`. */
export interface PayParam {
  timeStamp: string
  nonceStr: string
  wxPackage: string
  signType: string
  paySign: string
}

/**
 * 0 unpaid, 1 to be shipped, 2 to be received, 3 to be reviewed, 4 reviewed, 5 in after-sale, 6 team forming,
 * 7 team failed, 8 completed, 9 cancelled by the buyer, 10 cancelled for want of payment, 11 failed.
 */
export type OrderStatus = 0 | 1 | 2 | 3 | 4 | 5 | 6 | 7 | 8 | 9 | 10 | 11

/** 0 shipped by a carrier, 1 picked up by the buyer. */
export type TakeWay = 0 | 1

/** Hours:minutes:seconds; the hours aren't folded into days. */
export type CountdownText = string

interface OrderedGoods {
  cover: string
  title: string
  /** The chosen SKU in words. */
  attributesDesc: string
  goodsNum: number
}

export interface GoodsOrderRowItem extends OrderedGoods {
  goodsOrderItemId: number
  goodsId: number
  goodsPrice: Yuan
  /** 1 and 2 refunded, 4 and 5 being refunded, otherwise neither. */
  status: number
}

export interface GoodsOrderItem extends GoodsOrderRowItem {
  totalPrice: Yuan
  salesNum: number
  /** Refund cases opened so far. */
  refundNum: number
}

/** A row of the buyer's order lists. */
export interface GoodsOrderRow {
  id: number
  orderNum: string
  status: OrderStatus
  payType: PayType
  payChannels: PayChannel
  /** `online`: paid for real; anything else: the payment is simulated. */
  serviceAmbient: string
  takeWay: TakeWay
  /** 1: the platform's own shop, which has no page for visitors. */
  shopId: number
  shopName: string
  logo: string
  /** Paid, or due on delivery. */
  payAmount: Yuan
  goodsItemList: GoodsOrderRowItem[]

  /** Group buys only: the time left to the buyer's team, and the members it still lacks. */
  assembleCountDownTime?: CountdownText
  differenceAssembleNum?: number
}

/** Its page leaves a line empty where it isn't told. */
export interface GoodsOrder extends GoodsOrderRow {
  createTime?: string
  /** 0 shop goods, 3 group buy; whatever comes from elsewhere can't be sent back. */
  orderSource: number
  /** The membership that comes with the goods, for a year. */
  vipLevel?: VipLevel
  shopUserId: number
  uesrName?: string
  phone?: string
  address?: string
  goodsTotalAmount?: Yuan
  expressFee?: Yuan
  /** While unpaid: the time left to pay. */
  countDownTime?: CountdownText
  goodsItemList: GoodsOrderItem[]

  assembleMetaId?: number
  assembleUserFace?: string[]
  /** Paid into the buyer's wallet when the group buy completes. */
  assembleReappearancePrice?: Yuan

  expressName?: string
  expressCollectionId?: number
  expressNum?: string
}

/** A row of the seller's order lists. */
export interface SoldOrderRow {
  id: number
  createTime?: string
  status: OrderStatus
  payType: PayType
  payAmount: Yuan
  goodsItemList: OrderedGoods[]
}

/** 0 all, 1 unpaid, 2 team forming, 3 to be shipped, 4 to be received. */
export type UserOrderTab = 0 | 1 | 2 | 3 | 4

/** 1 to be shipped, 2 to be received, 3 team forming. */
export type ShopOrderTab = 1 | 2 | 3

/** 1 to be reviewed, 2 reviewed. */
export type ShopReviewTab = 1 | 2

/** 0 to handle, 1 returned goods to be received, 2 handled. */
export type AfterSaleTab = 0 | 1 | 2

export interface AppraiseEnclosure {
  /** 0 picture, 1 video. */
  type: 0 | 1
  url: string
  /** A video's length in seconds. */
  time?: number
}

/** A buyer's review of one ordered goods item. */
export interface AppraiseItem {
  goodsOrderItemId: number
  goodsId: number
  /** 1 to 5. */
  starRating: number
  /** URI-encoded. */
  content: string
  enclosures: AppraiseEnclosure[]
}

/** 0 applied, 1 refunded, 2 refused, 3 cancelled; 5 and 6 ended because the seller didn't ship in time. */
export type RefundStatus = 0 | 1 | 2 | 3 | 5 | 6

/** 0 applied, 1 accepted, 2 goods sent back, 3 refunded, 4 refused, 5 cancelled. */
export type RefundStep = 0 | 1 | 2 | 3 | 4 | 5

interface RefundGoods extends OrderedGoods {
  payAmount: Yuan
}

/** A row of the buyer's after-sale list. */
export interface RefundListItem extends RefundGoods {
  id: number
  refundStatus: RefundStatus
  personalStatus: RefundStep
  shopId: number
  shopName: string
  shopLogo: string
  goodsPrice: Yuan
}

/** A row of the seller's after-sale list. */
export interface AfterSaleOrderRow extends RefundGoods {
  id: number
  refundStatus: RefundStatus
  payType: PayType
  payTime: string
}

export interface RefundRecord {
  id: number
  /** 0 applied, 1 cancelled, 2 refused, 3 accepted, 4 goods sent back, 5 goods received, 6 money paid back. */
  status: 0 | 1 | 2 | 3 | 4 | 5 | 6
  /** 0 and 2: plain text; as JSON text, 3: a `ReturnAddress`, 4: a `ReturnParcel`, 6: a `RefundPayout`. */
  content: string
  createTime: string
  /** The application's pictures, joined by ",". */
  images?: string
  goodsOrderRefundReasonTitle: string
}

export interface ReturnAddress {
  uesrName: string
  phone: string
  address: string
}

export interface ReturnParcel {
  expressName: string
  expressNum: string
  expressCollectionId: number
}

export interface RefundPayout {
  amount: Yuan
  /** The postage kept back. */
  expressFe?: number
}

export interface GoodsRefund {
  /** Where the case stands for the buyer. */
  personalStatus: RefundStep
  /** Where it stands for the seller. */
  shopStatus: RefundStep
  /** The time left until the deadline, where one runs. */
  countDownTime?: CountdownText
  userCover: string
  userAfterSaleOrderListVo: RefundGoods & { orderNum: string; payTime: string }
  /** Oldest first. */
  goodsOrderRefundRecordList: RefundRecord[]
}

export interface RefundReason {
  id: number
  title: string
}

export interface ShippingAddress {
  id: number
  userName: string
  phone: string
  province: string
  city: string
  area: string
  address: string
  isDefault: Switch
}

/** A carrier. */
export interface ExpressCollection {
  id: number
  expressName: string
}

export interface OrderLogistics {
  expressName: string
  expressNum: string
  info?: { context: string; time: string }[]
}

export interface CommissionOrderRow {
  goodsOrderId: number
  name: string
  face: string
  createTime: string
  /** The commission. */
  amount: Yuan
  /** 0 paid, otherwise completed. */
  status: number
}
