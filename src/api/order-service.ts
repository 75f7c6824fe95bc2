import { service } from './service'
import type { InShop } from './shop-service'
import type { Paged } from './records/common'
import type {
  AfterSaleOrderRow,
  AfterSaleTab,
  CommissionOrderRow,
  ExpressCollection,
  GoodsOrder,
  GoodsOrderRow,
  GoodsRefund,
  OrderLogistics,
  OrderRef,
  OrderTokenType,
  PayType,
  Purchase,
  RefundListItem,
  RefundReason,
  ShippingAddress,
  ShopOrderTab,
  ShopReviewTab,
  SoldOrderRow,
  UserOrderTab,
} from './records/order'
import type { Id, PaidLevel } from './records/user'

interface InOrder {
  orderId: Id
}

interface InRefund {
  goodsOrderRefundId: Id
}

interface Parcel {
  expressCollectionId: Id
  expressNum: string
}

interface ChosenGoods {
  goodsId: Id
  goodsSkuId: Id
  /** The `ShippingAddress`. */
  expressId: Id
}

interface Tip {
  /** In yuan: one of those offered, or as typed. */
  amount: number | string
}

const order = service('order-service/order')

export const getOrderToken = order.signed<{ type: OrderTokenType }, string>('getOrderToken')

/** The `message` of a saved order is for the payment page; "测试服支付" asks for a simulated payment instead. */
const save = <Fields>(action: string) => order.signed<Fields & Purchase, OrderRef>(action)

export const saveGoodsOrder = save<ChosenGoods & { num: number; payType: PayType; liveId?: Id; shareUserId?: Id }>(
  'saveGoodsOrder',
)
/** For goods that come with a membership. */
export const saveVipOrder = save<ChosenGoods>('saveVipOrder')
export const saveVipOrderNew = save<{ level: PaidLevel }>('saveVipOrderNew')
/** `type`: 1 upgrade, 2 renewal. Renewing the level that is still active may leave it out. */
export const saveUpgradeOrRenewVipOrder = save<{ type: 1 | 2; vipLevel?: PaidLevel }>('saveUpgradeOrRenewVipOrder')
/** `id`: the points package. */
export const savePurchaseIntegralOrder = save<{ id: Id }>('savePurchaseIntegralOrder')
export const saveJoinCircleOrder = save<{ circleId: Id; shareUserId?: Id; liveId?: Id }>('saveJoinCircleOrder')
export const saveCircleCourseOrder = save<{ courseId: Id; circleId: Id; liveId?: Id }>('saveCircleCourseOrder')
export const saveCircleCourseRewardOrder = save<{ courseId: Id; rewardMoenyId: Id }>('saveCircleCourseRewardOrder')
export const saveCircleAppreciateOrder = save<{ circleId: Id } & Tip>('saveCircleAppreciateOrder')
export const saveAlbumAppreciateOrder = save<{ albumId: Id } & Tip>('saveAlbumAppreciateOrder')
/** `id`: the advert package. */
export const saveLaunchAdvertOrder = save<{ advertType: 0; content: string; imgs: string; region: string; id: Id }>(
  'saveLaunchAdvertOrder',
)
export const saveSeeCameramanOrder = save<{ cameramanUserId: Id }>('saveSeeCameramanOrder')

/** `param`: the JSON text of a `PayParam`. Where payments are simulated, this settles the order, and answers no more. */
export const callWxXcxOrAlipayOrderPay = order.signed<{ orderNum: string }, { param: string } | null>(
  'callWxXcxOrAlipayOrderPay',
)
/** 0: paid; 1: not yet; 1016: the money came too late, and goes back. */
export const getOrderPayStatus = order.signed<{ orderNum: string }>('getOrderPayStatus')

const userOrder = service('order-service/userOrder')

export const getUserOrderList = userOrder.signed<{ type: UserOrderTab } & Paged, GoodsOrderRow[]>('getUserOrderList')
/** The orders that wait for the buyer's review. */
export const getUserEvaluatedList = userOrder.signed<Paged, GoodsOrderRow[]>('getUserEvaluatedList')
export const getUserAfterSaleOrderList = userOrder.signed<Paged, RefundListItem[]>('getUserAfterSaleOrderList')
export const cancelOrder = userOrder.signed<InOrder>('cancelOrder')
export const confirmReceivingGoods = userOrder.signed<InOrder>('confirmReceivingGoods')
/** `appraiseItems`: the JSON text of an `AppraiseItem` for each ordered item. */
export const orderEvaluate = userOrder.signed<{ appraiseItems: string } & InOrder>('orderEvaluate')

const shopOrder = service('order-service/shopOrder')

/** `key`: words of the order number or the goods, here and in the next list. */
export const getShopOrderList = shopOrder.signed<{ type: ShopOrderTab; key?: string } & InShop & Paged, SoldOrderRow[]>(
  'getShopOrderList',
)
export const getShopEvaluatedList = shopOrder.signed<
  { type: ShopReviewTab; key?: string } & InShop & Paged,
  SoldOrderRow[]
>('getShopEvaluatedList')
export const getAfterSaleOrderList = shopOrder.signed<{ type: AfterSaleTab } & InShop & Paged, AfterSaleOrderRow[]>(
  'getAfterSaleOrderList',
)
/** The badges of the seller's tabs: refunds to handle, returned goods on their way, orders to ship. */
export const getAfterSaleOrderNum = shopOrder.signed<
  InShop,
  { pendingNum: number; toBeReceivedNum: number; toBeDeliveredNum: number }
>('getAfterSaleOrderNum')
/** For the buyer as well as the seller. */
export const getOrderInfo = shopOrder.signed<InOrder, GoodsOrder>('getOrderInfo')
/** 2222: the shop has no address for returned goods yet. */
export const deliverGoods = shopOrder.signed<InOrder & (({ takeWay: 0 } & Parcel) | { takeWay: 1 })>('deliverGoods')
export const editOrderExpress = shopOrder.signed<InOrder & Parcel>('editOrderExpress')

const refund = service('order-service/refund')

export const getRefundReasonList = refund.signed<void, RefundReason[]>('getRefundReasonList')
/** `images`: addresses joined by ",". Answers the new `goodsOrderRefundId`. */
export const applyGoodsRefund = refund.signed<
  { goodsOrderItemId: Id; goodsOrderRefundReasonId: Id; content: string; images: string } & InOrder,
  number
>('applyGoodsRefund')
export const getGoodsOrderRefundInfo = refund.signed<InRefund, GoodsRefund>('getGoodsOrderRefundInfo')
export const cancelGoodsOrderRefund = refund.signed<InRefund>('cancelGoodsOrderRefund')
export const agreeGoodsOrderRefund = refund.signed<InRefund>('agreeGoodsOrderRefund')
export const refuseGoodsOrderRefund = refund.signed<{ content: string } & InRefund>('refuseGoodsOrderRefund')
/** The seller has the goods back: the money is returned. */
export const confirmGoodsOrderRefund = refund.signed<InRefund>('confirmGoodsOrderRefund')
export const addGoodsOrderRefundExpressInfo = refund.signed<InRefund & Parcel>('addGoodsOrderRefundExpressInfo')
/** `id`: the `RefundRecord` that holds the parcel. */
export const updateGoodsOrderRefundExpressInfo = refund.signed<{ id: Id } & InRefund & Parcel>(
  'updateGoodsOrderRefundExpressInfo',
)

const shippingAddress = service('order-service/shippingAddress')

export const getShippingAddressList = shippingAddress.signed<void, ShippingAddress[]>('getShippingAddressList', {
  usual: [],
})
export const addShippingAddress = shippingAddress.signed<Omit<ShippingAddress, 'id'> & { id: '' }>('addShippingAddress')
export const editShippingAddress = shippingAddress.signed<ShippingAddress>('editShippingAddress')
export const delShippingAddress = shippingAddress.signed<{ id: Id }>('delShippingAddress')
export const setAddressDefault = shippingAddress.signed<{ id: Id }>('setAddressDefault')

const common = service('order-service/common')

export const getExpressCollectionList = common.signed<{ key: string } & Paged, ExpressCollection[]>(
  'getExpressCollectionList',
)
export const getOrderLogistics = common.signed<InOrder, OrderLogistics | null>('getOrderLogistics')
export const getGoodsOrderRefundLogistics = common.signed<InRefund, OrderLogistics | null>(
  'getGoodsOrderRefundLogistics',
)

const shopStaffOrder = service('order-service/shopStaffOrder')

/** `type`: 0 all, 1 paid, 2 completed. */
export const getShopStaffCommissionOrderList = shopStaffOrder.signed<{ type: 0 | 1 | 2 } & Paged, CommissionOrderRow[]>(
  'getShopStaffCommissionOrderList',
  { usual: [{ amount: 0 }] },
)
