/*
 * Opens and edits shops through one path: filledIn checks the form, save stores it, and whether
 * the user has a shop already decides between a new one and a change. Opening twice therefore
 * edits the shop instead of adding a second one. The form for editing is read back from the same
 * record, and a lock set from backstage keeps the name as it is.
 */
import { editShop, getEditShopInfo, getShopClassifyList, openShop, type SeenShop } from '@/api/shop-service'
import type { SavedShopForm, ShopForm } from '@/api/records/shop'
import { backstage } from '../backstage'
import { answer, answerUser } from '../call'
import { checked, is } from '../checks'
import { merchantStatuses } from '../pay-service/merchants'
import { Refusal } from '../reply'
import { videos } from '../user-service/cardVideos'
import { finishTasks } from '../user-service/points'
import { existingUser, type User } from '../user-service/users'
import { newShop, ownShop, shopCategories, shops } from './shops'
import { withdrawApplications } from './staffApplications'

answer(getShopClassifyList, () => shopCategories)

function filledIn(fields: ShopForm, user: User) {
  const form = checked(fields, {
    logo: is.file,
    shopName: is.words('店铺名称', 50),
    shopClassifyId: is.oneOf(shopCategories.map(({ id }) => id)),
    province: is.text('所在地', 30),
    city: is.text('所在地', 30),
    area: is.text('所在地', 30),
    address: is.words('详细地址', 200),
    userName: is.words('收货人名称', 30),
    phone: is.text('联系电话', 11),
    takeAddress: is.words('退货地址', 200),
  })
  const video = fields.videoId ? videos.get(fields.videoId) : undefined
  // One test covers a video that is gone and one that belongs to somebody else.
  if (fields.videoId && video?.userId !== user.id) throw new Refusal('该视频已被删除')
  // Without a video these are undefined and an empty address, which Object.assign copies too, so
  // saving the form without one takes the former video off the shop.
  return { ...form, videoId: video?.id, videoTime: video?.time, videoUrl: video?.url ?? '' }
}

/**
 * A locked name wins because it is the last source of Object.assign; unlocked, that source is no
 * object and adds nothing. The shopType is set on opening only, so later edits leave it alone.
 */
function save(fields: ShopForm, user: User) {
  const form = filledIn(fields, user)
  const shop = shops.get(user.shopId)
  if (!shop) {
    if (user.staffLevel) throw new Refusal('您是店铺员工，退出店铺后才能开店')
    newShop({ ...form, userId: user.id, shopType: merchantStatuses(user).companyStatus === 2 ? 1 : 0 })
    // Owners can't be staff, so what they asked of other shops must not stay open.
    withdrawApplications(user)
  } else Object.assign(shop, form, shop.isNameLocked && { shopName: shop.shopName })
  finishTasks(user)
}

/** Whoever has a shop edits it with either. */
answerUser(openShop, save)
answerUser(editShop, (fields, user) => {
  // Needed before save, which goes by the user's own shopId and would not notice another shop's id
  // in the form.
  ownShop(user, fields.shopId)
  save(fields, user)
})

answerUser(getEditShopInfo, ({ shopId }: SeenShop, user): SavedShopForm => {
  const shop = ownShop(user, shopId)
  const { logo, shopName, shopClassifyId, province, city, area, address, userName, phone, takeAddress } = shop
  // One that was deleted since would stop the whole form.
  const video = videos.get(shop.videoId ?? 0)
  return {
    logo,
    shopName,
    shopClassifyId,
    province,
    city,
    area,
    address,
    userName,
    phone,
    takeAddress,
    videoId: video?.id,
    videoTime: video?.time,
    isEditShopName: shop.isNameLocked ? 1 : 0,
    shopClassifyName: shopCategories.find(({ id }) => id === shopClassifyId)?.name ?? '',
  }
})

backstage('shopName', '锁定店铺名称', { phone: '店主手机号', lock: '锁定填 1，解锁填 0' }, ({ phone, lock }) => {
  // Anything but "1" unlocks.
  shops.existing(existingUser(phone).shopId).isNameLocked = lock === '1'
})
