/*
 * Answers what the app asks about shops and goods on view, and hands out the fixed category tree
 * and service list. Goods in lists and counts come from `onSale` or `recommended`, so those off
 * sale don't appear there. On the way out they pass through `goodsItem` or `wholeGoods`, which
 * turn stored cents into yuan.
 */
import {
  getGoodsAppraiseList,
  getGoodsClassifyTree,
  getGoodsInfo,
  getGoodsServiceList,
  getIndexGoods,
  getRecommendGoodsList,
  getShopAndRecommendGoods,
  getShopGoodsList,
} from '@/api/goods-service'
import type { Goods } from '@/api/records/goods'
import { answer } from '../call'
import { is } from '../checks'
import { page } from '../reply'
import { shops } from '../shop-service/shops'
import { dayOf } from '../time'
import { users } from '../user-service/users'
import { goodsAppraises } from './appraises'
import { goodsCategories, goodsServices } from './catalogue'
import { gifts } from './gifts'
import { goodsFor, goodsItem, onSale, recommended, wholeGoods } from './goods'

answer(getIndexGoods, ({ shopId }) => {
  const shop = shops.get(shopId)
  // An unknown shop is a valid question here and gets null.
  if (!shop) return null
  const owner = users.existing(shop.userId)
  // The grade falls back on vipExpireLevel when the owner's vipLevel is 0.
  return {
    shopLogo: shop.logo,
    shopName: shop.shopName,
    shopGrade: owner.vipLevel || owner.vipExpireLevel,
    goodsNum: onSale(shopId).length,
  }
})

answer(getShopGoodsList, ({ shopId, title = '', toPage }) => {
  // Every title includes the empty string, so without a search word all goods on sale are found.
  const found = onSale(shopId).filter((item) => item.title.includes(title))
  return page(found, toPage, goodsItem)
})

answer(getRecommendGoodsList, ({ shopId }) => recommended(shopId).map(goodsItem))

answer(getShopAndRecommendGoods, ({ shopId }) => {
  const { id, userId, logo, shopName } = shops.existing(shopId)
  return {
    shopId: id,
    shopUserId: userId,
    logo,
    shopName,
    vipLevel: users.existing(userId).vipLevel,
    goodsNum: onSale(shopId).length,
    recommendGoodsList: recommended(shopId).map(goodsItem),
  }
})

// Here vipLevel is the membership that the goods bring, 0 where they aren't gifts. In
// getShopAndRecommendGoods the same name means the shop owner's own level.
answer(getGoodsInfo, ({ goodsId }, viewer): Goods => ({
  ...wholeGoods(goodsFor(goodsId, viewer), viewer),
  vipLevel: gifts.get(goodsId)?.vipLevel ?? 0,
}))

answer(getGoodsAppraiseList, ({ goodsId, toPage }) => {
  const latestFirst = goodsAppraises.where('goodsId', is.id(goodsId)).sort((one, other) => other.time - one.time)
  return page(latestFirst, toPage, ({ userId, time, starRating, content, enclosures, attributesDesc }) => {
    // Looked up at each request, so an old appraisal shows its writer's present name and face.
    const { name, face } = users.existing(userId)
    return {
      userName: name,
      userFace: face,
      createTime: dayOf(time),
      starRating,
      content,
      enclosures,
      attributesDesc,
    }
  })
})

answer(getGoodsClassifyTree, () => goodsCategories)
answer(getGoodsServiceList, () => goodsServices)
