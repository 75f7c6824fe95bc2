/*
 * Lets a user edit their goods collection, and lists the goods and shops they have collected and
 * the courses they have bought. Each list starts from the ids kept for the user, turns them into
 * records through `known`, and pages the result.
 */
import { getMyPurchaseCourseList } from '@/api/circle-service'
import { editCollectionGoods, getMyGoodsCollectionList } from '@/api/goods-service'
import { getMyCollectionShopList } from '@/api/shop-service'
import { answerUser } from '../call'
import { courseItem, coursePurchases, courses } from '../circle-service/courses'
import { page } from '../reply'
import { collectedShops, isOpen, shops } from '../shop-service/shops'
import { collectedGoods, goods, goodsItem, onSale } from './goods'

/** What is gone drops out of everybody's collection. */
const known = <Row>(ids: number[], table: { get(id: number): Row | undefined }) =>
  ids.flatMap((id) => table.get(id) ?? [])

answerUser(editCollectionGoods, (fields, user) => collectedGoods.edit(goods.existing(fields.goodsId), user, fields))
// Goods off sale stay in this list, as only missing records drop out.
answerUser(getMyGoodsCollectionList, ({ toPage }, user) =>
  page(known(collectedGoods.of(user), goods), toPage, goodsItem),
)

// Shops that aren't open are left out before paging, so they take up no places; the collection
// itself keeps them.
answerUser(getMyCollectionShopList, ({ toPage }, user) =>
  page(known(collectedShops.of(user), shops).filter(isOpen), toPage, ({ id: shopId, shopName, logo }) => ({
    shopId,
    shopName,
    logo,
    goodsNum: onSale(shopId).length,
  })),
)

answerUser(getMyPurchaseCourseList, ({ toPage }, user) =>
  page(known(coursePurchases.of(user), courses), toPage, courseItem),
)
