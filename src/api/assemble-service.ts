import { service } from './service'
import type { InShop } from './shop-service'
import type {
  AssembleBuyType,
  AssembleHindrance,
  AssembleListItem,
  AssembleMeta,
  AssembleTeam,
} from './records/assemble'
import type { Paged, TakeBack, Viewer } from './records/common'
import type { GoodsOffer } from './records/goods'
import type { OrderRef, PayType, Purchase } from './records/order'
import type { Id } from './records/user'

interface OneAssemble {
  assembleMetaId: Id
}

/** What a group buy is set up with. Whole percents travel as the JSON texts of the numbers. */
export interface AssembleForm {
  goodsId: Id
  assembleUserNum: 2
  /** The days that a team may take to fill. */
  assembleEndTime: 1 | 2
  /** 1 to 20. */
  cashbackProportion: string
  /** 1 to 20. */
  oneDistributionProportion: string
  /** 1 to 10. */
  twoDistributionProportion: string
  /** The JSON text of a list of `NewSkuProperty`. */
  skuProperty: string
  /** The JSON text of a list of `AssembleSkuCard`. */
  skuInfo: string
}

const assemble = service('assemble-service/assemble')

export const getOpenAssembleFrontInfo = assemble.signed<void, AssembleHindrance>('getOpenAssembleFrontInfo')
export const openAssemble = assemble.signed<AssembleForm>('openAssemble')
export const editAssemble = assemble.signed<OneAssemble & AssembleForm>('editAssemble')
/** Ends the group buy. */
export const shelfAssemble = assemble.signed<OneAssemble>('shelfAssemble')
/** 1015, 1016: no longer on sale. */
export const getAssembleInfo = assemble.signed<Viewer & OneAssemble, AssembleMeta>('getAssembleInfo', {
  usual: { trundleImage: [], serviceClassfiys: [], paramJson: [], frankingPrice: 0, nowAssembleInfoList: [] },
})
/** `objUserId`: whose group buys. */
export const getMyLaunchAssembleList = assemble.signed<{ objUserId: Id } & Paged, AssembleListItem[]>(
  'getMyLaunchAssembleList',
)
export const getMyPurchaseAssembleList = assemble.signed<Paged, AssembleListItem[]>('getMyPurchaseAssembleList')
/** 2222: not ready yet, to be asked again; 1: refused. */
export const getAssembleOrderStatusAndInfo = assemble.signed<{ orderNum: string }, AssembleTeam>(
  'getAssembleOrderStatusAndInfo',
  { usual: { assembleUserInfoList: [] } },
)
export const editCollectionAssemble = assemble.signed<{ type: TakeBack } & OneAssemble>('editCollectionAssemble')
export const getAssembleCollectionList = assemble.signed<Paged, AssembleListItem[]>('getAssembleCollectionList')

/** The goods that a group buy can be opened for. */
export const getAssembleGoodsList = service('goods-service/goods').signed<InShop & Paged, GoodsOffer[]>(
  'getAssembleGoodsList',
)

interface AssemblePurchase extends Purchase, OneAssemble {
  /** One of the group buy's own SKUs. */
  goodsSkuId: Id
  /** The `ShippingAddress`. */
  expressId: Id
  num: number
  payType: PayType
  /** The buyer's note to the seller. */
  message: string
  type: AssembleBuyType
  /** The team that is joined. */
  assembleGroupMetaId?: Id
  liveId?: Id
  shareUserId?: Id
}

/** The answer's `message` is for the payment page; "测试服支付" asks for a simulated payment instead. */
export const saveAssembleGoodsOrder = service('order-service/order').signed<AssemblePurchase, OrderRef>(
  'saveAssembleGoodsOrder',
)
