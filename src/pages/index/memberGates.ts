/*
 * Decides which page a user reaches on asking for membership, its settings or a shop. The user's
 * record settles it: vipLevel above 0 is a running membership, and isVipExpire tells a former
 * member from one who never joined. Whoever lacks a membership passes through joinFirst, which
 * asks before it leads on.
 */
import type { UserInfo } from '@/api/records/user'
import { openPage } from '@/app/navigation'
import { isConfirmed } from '@/lib/tips'
import { useStore } from '@/store'

const isUnderReview = () => useStore().appStatus === 1

const openVipSet = ({ isVipExpire }: UserInfo) => openPage('/pages/vipSet/vipSet', { isVipExpire })

const openMemberPage = ({ isVipExpire }: UserInfo) => openPage('/pages/member/index', { isVipExpire })

export function goMember(user: UserInfo) {
  // During the app's review newcomers too get the general member page instead of the one for
  // joining.
  if (!isUnderReview() && user.isVipExpire === -1) openPage('/pages/myPoint/becomeMember')
  else openMemberPage(user)
}

export function goVipSet(user: UserInfo) {
  if (isUnderReview()) openMemberPage(user)
  else if (user.vipLevel > 0) openVipSet(user)
  else joinFirst(user)
}

export async function goShop(user: UserInfo) {
  const { staffLevel, subjectionShopId, vipLevel, shopId } = user
  // Staff come first: they are led to the shop they work for, even with a membership or a shop of
  // their own.
  if (staffLevel > 0) openPage('/pages/shop/otherIndex', { shopId: subjectionShopId })
  else if (vipLevel === 0) joinFirst(user)
  else if (shopId > 0) openPage('/pages/shop/index')
  else if (await isConfirmed('请先完善店铺信息', '提示')) openPage('/pages/vipSet/shopData')
}

/** What a former member can't have again before renewing. */
export async function renewFirst(user: UserInfo) {
  if (await isConfirmed('你会员已过期，请先续费', '提示')) openVipSet(user)
}

async function joinFirst(user: UserInfo) {
  // Callers come here with no running membership, so -1 means never a member and anything else a
  // lapsed one, who is asked to renew.
  if (user.isVipExpire !== -1) return renewFirst(user)
  if (await isConfirmed('尚未开通会员，请先开通会员', '提示')) goMember(user)
}

/** The room that albums have, by the level of membership. */
export const albumSpaces = [
  '普通用户，一个相册，500M存储空间',
  '黄金（个人）会员10G存储空间',
  '铂金（企业）会员100G 存储空间',
  '钻石（招商版）会员1T存储空间',
]
