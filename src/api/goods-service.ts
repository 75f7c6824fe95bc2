import type { Yuan } from '@/lib/money'
import { service } from './service'
import type { InShop, SeenShop } from './shop-service'
import type { Paged, TakeBack } from './records/common'
import type {
  AdvertisableGoods,
  Goods,
  GoodsAppraise,
  GoodsCategoryTree,
  GoodsListItem,
  GoodsOption,
  GoodsServiceTag,
  SoldGoods,
} from './records/goods'
import type { CardShop, GoodsShop } from './records/shop'
import type { Id, PaidLevel, Switch } from './records/user'

interface OneGoods {
  goodsId: Id
}

export interface GoodsForm extends InShop {
  title: string
  goodsClassifyId: Id
  /** The JSON text of a list of `NewSkuProperty`. */
  skuProperty: string
  /** The JSON text of a list of `SkuCard`. */
  skuInfo: string
  coverImage: string
  /** As typed; 0 when left empty. */
  frankingPrice: number | string
  /** The JSON text of a list of `GoodsParameter`. */
  paramJson?: string
  /** The service tags' ids, joined by ",". */
  serviceId?: string
  videoUrl?: string
  /** Addresses joined by ",". */
  trundleImage: string
  /** HTML. */
  details?: string
  /** Set when the editor was opened to start a group buy. */
  groupPurchasing: 'groupPurchasing' | ''
}

const goods = service('goods-service/goods')

/** Null: the card's owner has no shop to show. */
export const getIndexGoods = goods.unsigned<SeenShop, CardShop | null>('getIndexGoods')
/** `type`: 1 on the shop's own pages, 0 elsewhere. `title`: words to search for. */
export const getShopGoodsList = goods.signed<{ type: 0 | 1; title?: string } & SeenShop & Paged, GoodsListItem[]>(
  'getShopGoodsList',
)
export const getRecommendGoodsList = goods.signed<SeenShop, GoodsListItem[]>('getRecommendGoodsList')
export const getShopAndRecommendGoods = goods.signed<SeenShop, GoodsShop>('getShopAndRecommendGoods')
/** The goods that are off sale. */
export const getShelfGoodsList = goods.signed<InShop & Paged, (SoldGoods & { originalPrice: Yuan })[]>(
  'getShelfGoodsList',
)
export const getMyShopAllGoods = goods.signed<InShop, GoodsOption[]>('getMyShopAllGoods')
export const getSureLaunchAdvertGoodsList = goods.signed<InShop, AdvertisableGoods[]>('getSureLaunchAdvertGoodsList', {
  usual: [{ preferentialPrice: 0 }],
})
/** `userId` is the viewer. 1015, 1016: no longer on sale. */
export const getGoodsInfo = goods.signed<{ userId?: Id } & OneGoods, Goods>('getGoodsInfo', {
  usual: { trundleImage: [], serviceClassfiys: [], paramJson: [], frankingPrice: 0 },
})
export const getGoodsAppraiseList = goods.signed<OneGoods & Paged, GoodsAppraise[]>('getGoodsAppraiseList')
export const getGoodsClassifyTree = goods.signed<void, GoodsCategoryTree>('getGoodsClassifyTree')
export const getGoodsServiceList = goods.signed<void, GoodsServiceTag[]>('getGoodsServiceList')
export const addGoods = goods.signed<GoodsForm>('addGoods')
export const updateGoods = goods.signed<OneGoods & GoodsForm>('updateGoods')
/**
 * `type`: 0 puts the goods on sale, 1 takes them off. 3333: buyers of a group buy would lose it, a notice to confirm; with
 * `endsTeams` they do.
 */
export const editShelfGoods = goods.signed<{ type: 0 | 1; endsTeams?: 1 } & OneGoods>('editShelfGoods')
/** Puts the goods back on sale and recommends them. */
export const editShelfAndRecommendGoods = goods.signed<OneGoods>('editShelfAndRecommendGoods')
export const setShopRecommend = goods.signed<{ type: Switch } & OneGoods>('setShopRecommend')
/** Only goods that are off sale. */
export const delGoods = goods.signed<OneGoods>('delGoods')
export const editCollectionGoods = goods.signed<{ type: TakeBack } & OneGoods>('editCollectionGoods')
export const getMyGoodsCollectionList = goods.signed<Paged, GoodsListItem[]>('getMyGoodsCollectionList')
/** The goods that come with a membership of that level. `userId` is the viewer. */
export const getVipGiftList = goods.signed<{ vipLevel: PaidLevel; userId?: Id } & Paged, SoldGoods[]>('getVipGiftList')

const shoppingCart = service('goods-service/shoppingCart')

export const addGoodsShoppingCart = shoppingCart.signed<{ goodsSkuId: Id; goodsNum: number } & OneGoods>(
  'addGoodsShoppingCart',
)
export const getShoppingCartList = shoppingCart.signed('getShoppingCartList')
export const editShoppingCartGoodsNum = shoppingCart.signed('editShoppingCartGoodsNum')
export const editShoppingCartGoodsSku = shoppingCart.signed('editShoppingCartGoodsSku')
export const setCheckCartItem = shoppingCart.signed('setCheckCartItem')
