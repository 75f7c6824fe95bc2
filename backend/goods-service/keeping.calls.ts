/*
 * Answers a shopkeeper's requests to publish, edit, shelve, recommend, delete and list goods.
 * Requests about existing goods look up the row and check the user's right to its shop before they
 * change it in place. Sale and recommendation hang together: goods taken off sale lose their
 * recommendation, and goods on sale can't be deleted. Taking goods off sale also ends the teams
 * that buy them together.
 */
import {
  addGoods,
  delGoods,
  editShelfAndRecommendGoods,
  editShelfGoods,
  getMyShopAllGoods,
  getShelfGoodsList,
  setShopRecommend,
  updateGoods,
} from '@/api/goods-service'
import { endAdvertsOf } from '../advert-service/adverts'
import { assembles } from '../assemble-service/assembles'
import { endTeams, formingTeams } from '../assemble-service/teams'
import { answerUser } from '../call'
import { plain } from '../changes'
import { checked, is } from '../checks'
import { only, page, Refusal } from '../reply'
import { readsLike } from '../sentBefore'
import { keptShop, ownShop } from '../shop-service/shops'
import type { User } from '../user-service/users'
import { checkedGoods } from './goodsForm'
import { goods, goodsItem, goodsReview, onSale, type StoredGoods, type StoredSku } from './goods'

/**
 * Hands the item back once keptShop has let the user pass, so the check can wrap a lookup and its
 * result can be changed at once.
 */
function kept(item: StoredGoods, user: User) {
  keptShop(user, item.shopId)
  return item
}

answerUser(addGoods, (fields, user) => {
  const { id: shopId } = keptShop(user, fields.shopId)
  const fresh = checkedGoods(fields)
  // Somebody whose answer was lost publishes once more.
  const known = [...goods.where('shopId', shopId), ...goodsReview.waitingOf(user)]
  // A repeat is dropped without a refusal, so the sender gets the answer of a success. Goods that
  // still wait for a review count as well, or a retry would queue them twice.
  if (!known.some((item) => areAlike(item, fresh))) goodsReview.publish({ ...fresh, shopId })
})

/** Whatever ids they have got. Pictures have new names with every upload, so that few are compared to the end. */
function areAlike(item: StoredGoods, { skuProperty: _, skus, ...told }: ReturnType<typeof checkedGoods>) {
  // Every run of checkedGoods hands out new ids, so only what the keeper typed is compared. Stock
  // is part of it: 3 pieces instead of 12 make other goods.
  const cards = (variants: StoredSku[]) =>
    JSON.stringify(variants.map((sku) => only(sku, 'sku', 'stock', 'originalPrice', 'preferentialPrice', 'img')))
  return readsLike(item, told) && cards(plain(item.skus)) === cards(skus)
}

answerUser(updateGoods, (fields, user) => {
  const item = kept(goodsReview.existing(fields.goodsId, user), user)
  // The former state lets withIds keep the ids of unchanged variants. The form is checked in full
  // before anything is assigned, so a refused edit leaves the item as it was.
  Object.assign(item, checkedGoods(fields, plain(item)))
})

answerUser(editShelfGoods, (fields, user) => {
  const item = goods.existing(fields.goodsId)
  const { type } = checked(fields, { type: is.oneOf([0, 1]) })
  if (type === 0) kept(item, user)
  // A former member's goods can't be sold, but taken off sale.
  else ownShop(user, item.shopId)
  item.isOnSale = type === 0
  // This can only clear a recommendation. Goods that come back on sale have to be recommended
  // anew.
  item.isRecommended &&= item.isOnSale
  if (item.isOnSale) return
  // Nobody could join them any more.
  const offers = assembles.where('goodsId', item.id)
  // The first request is refused with code 3333 while a team is forming; the same request with
  // endsTeams set goes on and ends the teams.
  if (!fields.endsTeams && offers.some(({ id }) => formingTeams(id).length))
    throw new Refusal('该商品有正在进行的拼团，下架后拼团结束，货款退还买家。是否下架？', 3333)
  offers.forEach(endTeams)
})

answerUser(editShelfAndRecommendGoods, ({ goodsId }, user) => {
  Object.assign(kept(goods.existing(goodsId), user), { isOnSale: true, isRecommended: true })
})

answerUser(setShopRecommend, (fields, user) => {
  const item = kept(goods.existing(fields.goodsId), user)
  const { type } = checked(fields, { type: is.oneOf([0, 1]) })
  // Only recommending needs goods on sale; type 0 passes for others too.
  if (type && !item.isOnSale) throw new Refusal('请先上架该商品')
  item.isRecommended = Boolean(type)
})

answerUser(delGoods, ({ goodsId }, user) => {
  const item = kept(goods.existing(goodsId), user)
  if (item.isOnSale) throw new Refusal('请先下架该商品')
  endAdvertsOf(item)
  goods.remove(item)
})

answerUser(getShelfGoodsList, ({ shopId, toPage }, user) => {
  // Asks for ownership alone, where keptShop would also want a current membership, so a former
  // member still sees this list.
  const { id } = ownShop(user, shopId)
  const offSale = goods.where('shopId', id).filter(({ isOnSale }) => !isOnSale)
  return page(offSale, toPage, goodsItem)
})

answerUser(getMyShopAllGoods, ({ shopId }, user) =>
  onSale(ownShop(user, shopId).id).map((item) => {
    const { goodsId, title, coverImage, originalPrice, preferentialPrice } = goodsItem(item)
    return { id: goodsId, title, coverImage, originalPrice, preferentialPrice }
  }),
)
