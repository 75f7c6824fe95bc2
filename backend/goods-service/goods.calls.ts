import { getIndexGoods, getShopGoodsList } from '@/api/goods-service'
import type { Id } from '@/api/records/user'
import { answer } from '../call'
import { page } from '../reply'
import { shops } from '../shop-service/shops'
import { users } from '../user-service/users'
import { goods, goodsItem } from './goods'

const onSale = (shopId: Id) => goods.rows.filter((item) => item.shopId === Number(shopId) && item.isOnSale)

answer(getIndexGoods, ({ shopId }) => {
  const shop = shops.get(shopId)
  if (!shop) return null
  const owner = users.get(shop.userId)!
  return {
    shopLogo: shop.logo,
    shopName: shop.shopName,
    shopGrade: owner.vipLevel || owner.vipExpireLevel,
    goodsNum: onSale(shopId).length,
  }
})

answer(getShopGoodsList, ({ shopId, title = '', toPage }) => {
  const found = onSale(shopId).filter((item) => item.title.includes(title))
  return page(found, toPage, goodsItem)
})
