/*
 * Sells adverts for money or points, shows owners how theirs are doing, takes refused ones again
 * and records who has seen them. An advert for money begins as an order and becomes a row once
 * that is paid; one for goods costs points and is added at once. Both kinds share one table, and a
 * goodsId tells them apart. Refused adverts go back to waiting for examination without another
 * payment.
 */
import {
  againLaunchRefuseAdvert,
  getAdvertInfo,
  getAdvertSeeUserList,
  getMyAdvertList,
  integralLaunchGoodsAdvert,
  saveSeeAdvertRecord,
} from '@/api/advert-service'
import { getLaunchAdvertIntegralPackageInfo, getLaunchAdvertPackageInfo } from '@/api/common-service'
import { getSureLaunchAdvertGoodsList } from '@/api/goods-service'
import { saveLaunchAdvertOrder } from '@/api/order-service'
import type { Advert, AdvertTab } from '@/api/records/advert'
import type { AdvertPackage } from '@/api/records/common'
import type { Id } from '@/api/records/user'
import { toCents } from '@/lib/money'
import { answer, answerUser } from '../call'
import { checked, is } from '../checks'
import { goods, goodsItem, onSale } from '../goods-service/goods'
import { orderKind } from '../order-service/orders'
import { sell } from '../order-service/sell'
import { only, page, Refusal } from '../reply'
import { readsLike } from '../sentBefore'
import { ownShop } from '../shop-service/shops'
import { dateTime } from '../time'
import { spendPoints } from '../user-service/points'
import { users, type User } from '../user-service/users'
import { adverts, expose, exposuresOf, goodsIn, isAdvertised, viewersOf } from './adverts'

type StoredAdvert = (typeof adverts.rows)[number]

/** For money, in yuan. */
const packages = [
  { id: 1, price: 50, exposureNum: 500 },
  { id: 2, price: 98, exposureNum: 1000 },
  { id: 3, price: 268, exposureNum: 3000 },
  { id: 4, price: 418, exposureNum: 5000 },
  { id: 5, price: 798, exposureNum: 10_000 },
]
/** For points, never more than the largest package of points holds. */
const pointsPackages = [
  { id: 1, price: 100, exposureNum: 100 },
  { id: 2, price: 300, exposureNum: 320 },
  { id: 3, price: 500, exposureNum: 550 },
  { id: 4, price: 1000, exposureNum: 1150 },
  { id: 5, price: 3000, exposureNum: 3600 },
]
answerUser(getLaunchAdvertPackageInfo, () => packages)
answerUser(getLaunchAdvertIntegralPackageInfo, () => pointsPackages)

/**
 * Both lists number their packages from 1, so the caller has to pass the list that belongs to the
 * way of paying: package 2 is 1000 exposures for money and 320 for points.
 */
function offered(from: AdvertPackage[], packageId: number) {
  const found = from.find(({ id }) => id === packageId)
  if (!found) throw new Refusal('该广告套餐已下架')
  return found
}

/** A membership that has lapsed will do. */
function forMembers({ isVipExpire }: User) {
  if (isVipExpire === -1) throw new Refusal('开通会员才能代发广告')
}

/**
 * The same limit holds for a new advert of either kind and for one that is sent again.
 */
const content = is.text('广告内容', 500)
const region = is.text('投放区域', 50)

const advertOrders = orderKind<Pick<StoredAdvert, 'content' | 'image' | 'region' | 'packageId' | 'exposureNum'>>(
  'advertOrders',
  {
    // The exposures come from the order and not from the price list, so a package that changes
    // between ordering and paying still brings what was ordered.
    paid: (order) => void adverts.add(only(order, 'userId', 'content', 'image', 'region', 'packageId', 'exposureNum')),
  },
)
/**
 * The id is that of the package, since the advert doesn't exist yet.
 */
const feedAdvert = { advertType: is.oneOf([0]), content, imgs: is.file, region, id: is.id }
sell(saveLaunchAdvertOrder, advertOrders, 8, feedAdvert, ({ id, imgs, content, region }, user) => {
  forMembers(user)
  const { price, exposureNum } = offered(packages, id)
  // Packages are priced in yuan and orders in cents: 98 becomes 9800.
  return { price: toCents(price), content, image: imgs, region, packageId: id, exposureNum }
})

answerUser(getSureLaunchAdvertGoodsList, ({ shopId }, user) =>
  onSale(ownShop(user, shopId).id).map((item) => ({ ...goodsItem(item), isLaunch: isAdvertised(item.id) ? 1 : 0 })),
)

/** Nobody pays twice for the same goods. */
function refuseAdvertised(goodsId: number) {
  if (isAdvertised(goodsId)) throw new Refusal('当前商品正在投放中，请不要重复选择！')
}

answerUser(integralLaunchGoodsAdvert, (fields, user) => {
  forMembers(user)
  // Here, too, id means the package; the goods have a field of their own.
  const wish = checked(fields, { goodsId: is.id, id: is.id, content, extensionRegion: region })
  const item = goods.existing(wish.goodsId)
  // The goods decide which shop is meant, and that shop has to be the user's.
  ownShop(user, item.shopId)
  if (!item.isOnSale) throw new Refusal('请先上架该商品')
  const { price, exposureNum } = offered(pointsPackages, wish.id)
  // Built before anything is paid, since the search for an earlier copy compares with the very row
  // that would be added.
  const advert = {
    userId: user.id,
    content: wish.content,
    region: wish.extensionRegion,
    goodsId: item.id,
    packageId: wish.id,
    exposureNum,
  }
  // Sent again after an answer that got lost.
  if (adverts.where('goodsId', item.id).some((known) => !known.examineStatus && readsLike(known, advert))) return
  refuseAdvertised(item.id)
  // Points are taken after all the checks and before the row is added: if this throws, there is no
  // advert.
  spendPoints(user, price, '发布商品广告')
  adverts.add(advert)
})

/**
 * The tabs overlap: 0 holds everything, and an examined advert whose launchStatus is 2 moves from
 * tab 1 to tab 2.
 */
const inTab: Record<AdvertTab, (advert: StoredAdvert) => boolean> = {
  0: () => true,
  1: ({ examineStatus, launchStatus }) => examineStatus === 1 && launchStatus !== 2,
  2: ({ launchStatus }) => launchStatus === 2,
  3: ({ examineStatus }) => examineStatus === 0,
  4: ({ examineStatus }) => examineStatus === 2,
}

answerUser(getMyAdvertList, (fields, user) => {
  // Checked first because the type picks the filter: an unknown one would leave filter without a
  // function.
  const { type } = checked(fields, { type: is.oneOf([0, 1, 2, 3, 4]) })
  // filter has made a new array, so reverse doesn't disturb the table's own order.
  return page(adverts.where('userId', user.id).filter(inTab[type]).reverse(), fields.toPage, shown)
})

const shown = (advert: StoredAdvert): Advert => ({
  ...only(advert, 'id', 'region', 'content', 'examineStatus', 'examineRefuseContent', 'launchStatus'),
  ...(advert.goodsId
    ? { advertType: 2, goodsId: advert.goodsId, ...goodsIn(advert) }
    : { advertType: 0, imgList: [advert.image] }),
  currentExposureNum: exposuresOf(advert),
  packageExposureNum: advert.exposureNum,
})

/**
 * Guards each call that names one of the user's adverts, both for reading and for sending again.
 */
function ownAdvert(advertId: Id, user: User) {
  const advert = adverts.existing(advertId)
  if (advert.userId !== user.id) throw new Refusal('只能查看自己的广告')
  return advert
}

answerUser(getAdvertSeeUserList, ({ advertId, toPage }, user) =>
  page(viewersOf(ownAdvert(advertId, user)), toPage, ({ userId, time }) => {
    const { face, name } = users.existing(userId)
    return { face, userName: name, createTime: dateTime(time) }
  }),
)

/** Of goods, only the text can be changed: a cover stands in for the picture that the form wants. */
answerUser(getAdvertInfo, ({ advertId }, user) => {
  const advert = ownAdvert(advertId, user)
  const { content, goodsId, packageId, image } = advert
  if (goodsId) return { advertType: 2, content, imgs: goodsIn(advert).coverImage }
  // The form gets the place in the list, counted from 1. A package that is no longer listed gives
  // -1 + 1, so 0.
  return { advertType: 0, content, imgs: image, packageId: packages.findIndex(({ id }) => id === packageId) + 1 }
})

answerUser(againLaunchRefuseAdvert, (fields, user) => {
  const advert = ownAdvert(fields.advertId, user)
  const { goodsId, examineStatus } = advert
  // For goods the second spread gets false and adds nothing, so no picture is asked for and the
  // stored one isn't touched.
  const changes = {
    ...checked(fields, { content }),
    ...(!goodsId && { image: checked(fields, { imgs: is.file }).imgs }),
  }
  // Only a refused advert, with status 2, can be changed. Any other is left as it is, and the call
  // succeeds quietly only if it brings what is already stored.
  if (examineStatus !== 2) {
    // Sent again after an answer that got lost.
    if (changes.content === advert.content && (changes.image ?? '') === advert.image) return
    throw new Refusal('该广告已提交，不能再修改')
  }
  if (goodsId) {
    // The result isn't needed, only that the goods can still be found.
    goods.existing(goodsId)
    // Another advert for the same goods may have started since this one was refused.
    refuseAdvertised(goodsId)
  }
  // Status 0 puts it back among those waiting, and the old reason for refusal goes.
  Object.assign(advert, changes, { examineStatus: 0, examineRefuseContent: '' })
})

answer(saveSeeAdvertRecord, ({ advertId }, viewer) => {
  const advert = adverts.existing(advertId)
  // Guests can make this call too, but their look isn't recorded.
  if (viewer) expose(advert, viewer)
})
