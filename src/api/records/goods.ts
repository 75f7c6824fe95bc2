import type { Yuan } from '@/lib/money'
import type { AppraiseEnclosure } from './order'
import type { Id, Switch, VipLevel } from './user'

/** What every list tells of goods. */
export interface GoodsOffer {
  goodsId: number
  title: string
  coverImage: string
  /** What a piece costs. */
  preferentialPrice: Yuan
}

export interface SoldGoods extends GoodsOffer {
  salesNum: number
}

/** Goods in a shop's own lists, and among favourites. */
export interface GoodsListItem extends SoldGoods {
  /** Added by the shop: its own lists show both numbers as one. */
  fictitiousSalesNum: number
}

/** A row of the pickers that live rooms and activities choose goods from. */
export interface GoodsOption {
  id: number
  title: string
  coverImage: string
  preferentialPrice: Yuan
  originalPrice: Yuan
}

export interface AdvertisableGoods extends GoodsOffer {
  /** Whether it is being advertised already. */
  isLaunch: Switch
}

/** What the pages of goods and of group buys tell alike. */
export interface GoodsDetails extends SoldGoods {
  /** Struck through. */
  originalPrice: Yuan
  /** 1: the platform's own shop, whose goods are shown but not sold. */
  shopId: number
  /** May be empty. */
  coverVideo: string
  trundleImage: string[]
  /** HTML. */
  details: string | null
  skuProperty: SkuProperty[]
  goodsInfoSkuListVos: GoodsSku[]
  serviceClassfiys: GoodsServiceTag[]
  paramJson: GoodsParameter[]
  /** Once per order, whatever the quantity. */
  frankingPrice: Yuan
  /** Whether the viewer keeps it as a favourite. */
  isCollection: Switch
}

export interface Goods extends GoodsDetails {
  fictitiousSalesNum: number
  goodsClassifyId: number
  goodsClassifyName: string
  /** The membership that comes with it, for a year, where the goods tell it. */
  vipLevel?: VipLevel
}

/** What a buyer chooses by, such as the colour. It is sent without ids and gets new ones with every save. */
export interface NewSkuProperty {
  name: string
  sort: 0
  skuPropertyValues: { propertyValue: string; sort: 0 }[]
}

export interface SkuProperty {
  id: number
  name: string
  sort: 0
  skuPropertyValues: { id: number; propertyValue: string; sort: 0 }[]
}

interface SkuBasics {
  /** The names of the properties. */
  title: string[]
  /** This SKU's value of each property. */
  sku: string[]
  stock: number
  /** Empty: the cover stands in. */
  img: string
  /** Struck through. */
  originalPrice: Yuan
  preferentialPrice: Yuan
}

/** One for every combination of values. */
export interface GoodsSku extends SkuBasics {
  id: number
  /** The ids of its values, in the order of the properties, joined by "-". */
  skuNum: string
}

/** What a buyer has chosen: its values in words, and its SKU, if there is one. */
export interface ChosenSku {
  sku?: GoodsSku
  text: string
}

/** A SKU as the editor sends it. */
export interface SkuCard extends SkuBasics {
  /** As the editor found it: where it is left alone, what was sold meanwhile stays sold. */
  stockBefore?: number
  /** The editor's own: how much its price fields take, -1 for no limit. */
  originalMaxlength?: number
  preferentialMaxlength?: number
}

export interface GoodsServiceTag {
  /** 5: cash on delivery. */
  id: number
  name: string
  /** Says in a line what the service is. */
  value: string
}

export interface GoodsParameter {
  name: string
  value: string
}

export interface GoodsCategory {
  id: number
  name: string
  image: string
}

/** Goods belong to the innermost of the three levels. */
export type GoodsCategoryTree = { name: string; childList: { name: string; childList: GoodsCategory[] }[] }[]

export interface GoodsAppraise {
  userFace: string
  userName: string
  /** 0 to 5. */
  starRating: number
  createTime: string
  content: string | null
  enclosures: AppraiseEnclosure[]
  /** The SKU that was bought, in words. */
  attributesDesc: string
}

/** What the goods page hands to the checkout. */
export interface GoodsCheckoutParams {
  goodsId: number
  /** Missing where nothing that can be bought was chosen. */
  goodsSkuId?: number
  skuString: string
  coverImage: string
  goodsName: string
  skuPreferentialPrice: Yuan | ''
  /** Once per order, whatever the quantity. */
  frankingPrice: Yuan
  cashOnDelivery: boolean
  stock: number
  shareUserId?: Id
}
