/*
 * Turns the hindrance code into the next page, asking first in the cases where something has to be
 * bought, renewed or filled in. Declining leaves the user where they are, and so does a code
 * without a branch.
 */
import type { AssembleHindrance } from '@/api/records/assemble'
import { openPage } from '@/app/navigation'
import { membershipPage } from '@/lib/member/gates'
import { isConfirmed } from '@/lib/tips'
import { useMe } from '@/store/me'

/** Leads whoever wants to open a group buy to its form, or to what is still missing. */
export async function leadOn(hindrance: AssembleHindrance) {
  const { user, vipLevel, membership } = useMe()
  // Undefined without a user.
  const isVipExpire = user?.isVipExpire
  /** Asks before it leads on. */
  const ask = (text: string, yes = '确定') => isConfirmed(text, '提示', { yes })

  // No hindrance: straight to the form.
  if (hindrance === -1) return openPage('/pages/assemble/openAssemble')
  if (hindrance === 0 && vipLevel > 0) return openPage('/pages/vipSet/vipSet', { isVipExpire })
  // The line above has already taken out levels over 0, so this is a membership that was held and
  // has lapsed.
  if (hindrance === 0 && membership !== 'never') {
    if (await ask('你会员已过期，请先续费')) openPage('/pages/vipSet/vipSet', { isVipExpire })
  } else if (hindrance === 0) {
    if (await ask('使用拼团功能需开通店铺功能并发布商品，现购买会员商品即可赠送店铺功能')) openPage(membershipPage())
  } else if (hindrance === 1) {
    if (await ask('您的店铺尚未完善，完善店铺信息，现在去完善信息并发布商品，即可开团', '完善信息'))
      openPage('/pages/vipSet/shopData', { groupPurchasing: 'groupPurchasing' })
  } else if (hindrance === 2) {
    // Passes a fixed 1, whatever the user's own flag says.
    if (await ask('您的会员已过期，此功能只限平台会员使用')) openPage('/pages/member/index', { isVipExpire: 1 })
  } else if (hindrance === 3) {
    if (await ask('尚未发布任何商品，发布商品后即可开团', '发布商品'))
      openPage('/pages/shop/publishGoods', { groupPurchasing: 'groupPurchasing' })
  } else if (hindrance === 4) {
    if (await ask('尚未上架商品，上架商品后即可开团', '上架商品')) openPage('/pages/shop/goodsUnderCarriage')
  }
}
