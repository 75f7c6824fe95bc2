import type { PayType } from '@/api/records/order'
import type { Id } from '@/api/records/user'
import type { Cents } from '@/lib/money'
import type { StoredGoods } from '../goods-service/goods'
import { moveStock, skuOf } from '../goods-service/skus'
import { Refusal } from '../reply'
import { shops } from '../shop-service/shops'
import { users, type User } from '../user-service/users'
import { consignee } from './addresses'
import { totalOf, type GoodsPurchase } from './goodsPurchase'
import type { Sale } from './orders'

interface Terms {
  /** Where it goes: one of the buyer's addresses. */
  expressId: Id
  num: number
  payType: PayType
  liveId: number
  shareUserId: number
}

interface Chosen {
  item: StoredGoods
  sku: { id: number; img: string; sku: string[] }
  price: Cents
}

/** An order for goods at the price of whoever sells them; their stock is the seller's own business. */
export function orderOf({ item, sku, price }: Chosen, terms: Terms, user: User): Sale<GoodsPurchase> {
  const { expressId, num, payType, liveId, shareUserId } = terms
  const keeper = users.existing(shops.existing(item.shopId).userId)
  if (keeper.id === user.id) throw new Refusal('不能购买自己店铺的商品')
  // Whose membership has run out can't ship, and buyers would wait for nothing.
  if (keeper.isVipExpire === 1) throw new Refusal('该店铺暂停营业，请稍后再来')
  const order: GoodsPurchase = {
    status: payType ? 1 : 0,
    until: 0,
    payType,
    source: 'shop',
    vipLevel: 0,
    shopId: item.shopId,
    goodsId: item.id,
    goodsSkuId: sku.id,
    title: item.title,
    cover: sku.img || item.coverImage,
    attributesDesc: sku.sku.join(','),
    goodsNum: num,
    goodsPrice: price,
    expressFee: item.frankingPrice,
    ...consignee(user, expressId),
    shareUserId,
    liveId,
    takeWay: 0,
    refundNum: 0,
  }
  return { ...order, price: payType ? 0 : totalOf(order) }
}

/** What a buyer gets of a shop's goods. It is taken from the stock at once. */
export function purchase(wish: Terms & { goodsId: Id; goodsSkuId: Id }, user: User) {
  const { item, sku } = skuOf(wish.goodsId, wish.goodsSkuId)
  if (item.shopId === 1) throw new Refusal('该商品不支持购买')
  if (wish.payType === 1 && !item.serviceIds.includes(5)) throw new Refusal('该商品不支持货到付款')
  const order = orderOf({ item, sku, price: sku.preferentialPrice }, wish, user)
  moveStock(item.id, sku.id, -wish.num)
  return order
}
