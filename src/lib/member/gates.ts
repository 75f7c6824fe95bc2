import { openPage, replacePage } from '@/app/navigation'
import { isConfirmed } from '@/lib/tips'
import { useMe } from '@/store/me'

/** The ways to whatever needs a membership, and what stands in them, for the user who holds the phone. */

const expiry = () => ({ isVipExpire: useMe().user?.isVipExpire })

const openVipSet = () => openPage('/pages/vipSet/vipSet', expiry())

/** Where memberships are sold. */
export const membershipPage = () => (useMe().isUnderReview ? '/pages/member/index' : '/pages/myPoint/becomeMember')

const openMemberPage = () => openPage('/pages/member/index', expiry())

/** To buy a membership, or to one's own. */
export function goMember() {
  const { isUnderReview, membership } = useMe()
  if (!isUnderReview && membership === 'never') openPage('/pages/myPoint/becomeMember')
  else openMemberPage()
}

/** To the settings of members; all others are led to buy a membership. */
export function goVipSet() {
  const { isUnderReview, vipLevel } = useMe()
  if (isUnderReview) openMemberPage()
  else if (vipLevel > 0) openVipSet()
  else joinFirst()
}

/** To the user's own shop, to the one they work for, or to what a shop still needs. */
export async function goShop() {
  const { user } = useMe()
  if (!user) return
  const { staffLevel, subjectionShopId, vipLevel, shopId } = user
  // Former members still ship what was bought, and take their goods off sale.
  const isKeeper = shopId > 0 && useMe().membership !== 'never'
  if (staffLevel > 0) openPage('/pages/shop/otherIndex', { shopId: subjectionShopId })
  else if (isKeeper) openPage('/pages/shop/index')
  else if (vipLevel === 0) joinFirst()
  else if (await isConfirmed('请先完善店铺信息', '提示')) openPage('/pages/vipSet/shopData')
}

/** What a former member can't have again before renewing. */
export async function renewFirst() {
  if (await isConfirmed('你会员已过期，请先续费', '提示')) openVipSet()
}

/** What somebody can't have without a membership: it leads there. */
export async function joinFirst() {
  if (useMe().membership !== 'never') return renewFirst()
  if (await isConfirmed('尚未开通会员，请先开通会员', '提示')) goMember()
}

/** Offers a membership in the words of whoever needs it, in a plain question. */
export async function offerMembership(text: string, { yes = '去开通', no = '取消' } = {}) {
  if (await isConfirmed(text, '提示', { yes, no })) openPage(membershipPage())
}

/** A company's registration needs a membership: offers one. */
export const offerForCompany = () => offerMembership('企业商户需要开通会员', { yes: '立即开通', no: '暂不开通' })

/** A company's registration needs a membership: asks whoever has none to join, and former members to renew. */
export async function joinForCompany() {
  const { isUnderReview, membership } = useMe()
  const question = isUnderReview
    ? '尚未开通会员，请先购买商品成为会员'
    : { never: '尚未开通会员，请先开通会员', lapsed: '你会员已过期，请先续费', active: '' }[membership]
  if (question) await offerMembership(question, { yes: '确定' })
}

/** For whoever has too few points for a page: in its place comes a membership, which needs none, or a way to earn some. */
export async function offerPoints(text: string) {
  const isMember = await isConfirmed(text, '', { yes: '会员免积分', no: '赚取积分' })
  replacePage(isMember ? membershipPage() : '/pages/myPoint/MyPoints')
}

/** Where "开通" of a `MemberPrompt` leads: those who never were members to buy, all others to renew or upgrade. */
export function goOpenMembership() {
  if (useMe().membership !== 'never') openPage('/pages/vipSet/vipSet', { type: 1 })
  else openPage(membershipPage())
}

/** For whoever has the one album that comes without a membership. */
export async function offerAlbums() {
  const offer = '黄金会员10G空间，铂金会员100G空间，钻石会员1T空间，相册数量不限！！'
  if (await isConfirmed(offer, '开通会员即可使用相册直播更多功能', { yes: '去开通' }))
    openPage('/pages/myPoint/becomeMember?album=true')
}
