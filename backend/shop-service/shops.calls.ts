/*
 * Answers what visitors see of a shop and lets them collect it, and lets its owner choose a
 * template. Visitors' reads go through visitedShop, which refuses a shop whose owner has closed
 * the account, while changes to the shop go through keptShop.
 */
import { editCollectionShop, getIndexShop, getShopData, setShopTemplet } from '@/api/shop-service'
import { answer, answerUser } from '../call'
import { checked, is } from '../checks'
import { companyOf } from '../pay-service/merchants'
import { users } from '../user-service/users'
import { collectedShops, keptShop, shopCategories, shops, visitedShop } from './shops'

answer(getIndexShop, ({ shopId }, viewer) => {
  const shop = visitedShop(shopId)
  const { id, userId, shopName, logo, shopType, score, createTime, shopTempletId } = shop
  return {
    shopId: id,
    userId,
    shopName,
    logo,
    shopType,
    score,
    createTime,
    shopTempletId,
    isShopCollection: collectedShops.has(shop, viewer),
  }
})

answer(getShopData, ({ shopId }) => {
  // The owner and the category are taken out to be looked up: the answer carries names instead of
  // these ids.
  const { userId, shopClassifyId, ...shop } = visitedShop(shopId)
  const { logo, shopName, score, videoUrl, province, city, area, address } = shop
  return {
    logo,
    shopName,
    score,
    videoUrl,
    province,
    city,
    area,
    address,
    shopClassifyName: shopCategories.find(({ id }) => id === shopClassifyId)?.name ?? '',
    company: companyOf({ id: userId }) ?? users.existing(userId).company,
  }
})

// Looked up without visitedShop, so a shop that has closed since can still be reached here.
answerUser(editCollectionShop, (fields, user) => collectedShops.edit(shops.existing(fields.shopId), user, fields))

answerUser(setShopTemplet, (fields, user) => {
  const shop = keptShop(user, fields.shopId)
  Object.assign(shop, checked(fields, { shopTempletId: is.oneOf([0, 1, 2, 3, 4]) }))
})
