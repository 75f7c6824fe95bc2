import type { ChosenSku, Goods } from '@/api/records/goods'
import type { Yuan } from '@/lib/money'
import { openPage } from '@/app/navigation'
import { sharePaths } from '@/app/shareRoutes'
import { goodsShare } from '@/lib/goods/goodsShare'
import { codeText } from '@/lib/sharing/codePicture'
import type { Shareable } from '@/lib/sharing/shareable'
import { showTipsModel } from '@/lib/tips'
import { useMe } from '@/store/me'

/** What the sheet hands to the checkout of goods that bring a membership. */
export interface GiftOrderParams {
  goodsSkuId: number
  skuString: string
  coverImage: string
  goodsName: string
  skuPreferentialPrice: Yuan
  goodsId: number
  frankingPrice: Yuan
  /** Which membership comes along: 0 gold, 1 platinum, 2 diamond; empty for none. */
  tabindex: number | string
  /** Once the checkout has asked for it. */
  stock?: number
}

/** The memberships that come with goods, by their place. */
export const giftTitles = ['黄金', '铂金', '钻石']

/**
 * The place of the membership that goods bring; none where nobody has asked for one, as in an order that is done. Goods
 * that don't tell bring the one under which they were opened.
 */
export const giftPlace = (asked: number | string = '', { vipLevel = Number(asked) + 1 }: { vipLevel?: number }) =>
  asked === '' || !vipLevel ? '' : vipLevel - 1

/** Leads on to buy goods that bring a membership. */
export function openGiftCheckout(goods: Goods, { sku, text }: ChosenSku, asked: number | string) {
  if (!sku || sku.stock < 1) return showTipsModel('该规格暂不可购买')
  const { goodsId, title, coverImage, frankingPrice } = goods
  const params: GiftOrderParams = {
    goodsSkuId: sku.id,
    skuString: text,
    coverImage,
    goodsName: title,
    skuPreferentialPrice: sku.preferentialPrice,
    goodsId,
    frankingPrice,
    tabindex: giftPlace(asked, goods),
  }
  openPage('/pages/member/orderComfirm', { params })
}

/** How goods that bring a membership are shared. */
export function giftShare(goods: Goods, asked: number | string): Shareable {
  const tabindex = giftPlace(asked, goods)
  const shared = goodsShare(goods)
  const { id } = useMe()
  return {
    ...shared,
    ...sharePaths(2, { goodsId: goods.goodsId, tabindex }),
    poster: shared.poster && { ...shared.poster, code: codeText('index', 2, id!, goods.goodsId, tabindex) },
  }
}
