import type { ReturnAddress } from '@/api/records/order'
import type { Commissions, Shop, ShopCategory, ShopForm } from '@/api/records/shop'
import type { Id } from '@/api/records/user'
import { marks } from '../marks'
import { Refusal } from '../reply'
import { dateTime } from '../time'
import { type User, users } from '../user-service/users'
import { now, table } from '../world'

export interface StoredShop extends Omit<Shop, 'shopId' | 'isShopCollection'>, Omit<ShopForm, 'videoId'>, Commissions {
  id: number
  videoUrl: string
  videoId?: number
  videoTime?: string
  /** The name can't be changed any more. */
  isNameLocked?: boolean
}

export const shops = table<StoredShop, 'userId' | 'shopName' | 'logo' | 'createTime'>('shops', '该店铺已关闭', {
  shopType: 0,
  score: 5,
  shopTempletId: 0,
  shopClassifyId: 1,
  videoUrl: '',
  province: '',
  city: '',
  area: '',
  address: '',
  userName: '',
  phone: '',
  takeAddress: '',
  shopownerCommission: 0,
  shopownerCommissionTow: 0,
  clerkCommission: 0,
})
export const collectedShops = marks('collectedShops')

export const isOpen = ({ userId }: StoredShop) => Boolean(users.existing(userId).phone)

/** The shop for its visitors. One whose owner has closed the account stays for the orders that name it. */
export function visitedShop(shopId: Id) {
  if (!Number(shopId)) throw new Refusal('您还没有开通店铺')
  const shop = shops.existing(shopId)
  if (!isOpen(shop)) throw new Refusal('该店铺已关闭')
  return shop
}

/** What a shop can be. */
export const shopCategories: ShopCategory[] = ['食品茶饮', '家居生活', '服饰配件', '数码家电', '农副产品'].map(
  (name, place) => ({ id: place + 1, name }),
)

/** Opens somebody's shop. */
export function newShop(shop: Partial<StoredShop> & Pick<StoredShop, 'userId' | 'shopName' | 'logo'>) {
  const added = shops.add({ createTime: dateTime(now()), ...shop })
  users.existing(shop.userId).shopId = added.id
  return added
}

/** A shop, for its owner; all others are refused. */
export function ownShop(user: { id: number }, shopId: Id) {
  if (!Number(shopId)) throw new Refusal('您还没有开通店铺')
  const shop = shops.existing(shopId)
  if (shop.userId !== user.id) throw new Refusal('只有店主可以操作')
  return shop
}

/** Where returned goods go; without it nothing can be shipped. */
export const returnAddressOf = ({ userName, phone, takeAddress }: StoredShop): ReturnAddress | undefined =>
  takeAddress ? { uesrName: userName, phone, address: takeAddress } : undefined

/** For whoever changes the shop's look or its goods: a member, and its owner. */
export function keptShop(user: User, shopId: Id) {
  const shop = ownShop(user, shopId)
  if (user.isVipExpire !== 0) throw new Refusal(user.isVipExpire === 1 ? '会员已到期，请先续费' : '请先开通会员')
  return shop
}
