import { expecting } from '@/api/accepted'
import { getAssembleInfo } from '@/api/assemble-service'
import type { AssembleCheckoutParams, AssembleMeta, AssembleTeam } from '@/api/records/assemble'
import type { ChosenSku, GoodsSku } from '@/api/records/goods'
import { openPage } from '@/app/navigation'
import { percentOf, priceText, toCents, type Yuan } from '@/lib/money'
import { showTipsModel } from '@/lib/tips'

type Terms = Pick<AssembleMeta, 'cashbackProportion'>

const cashbackPercent = ({ cashbackProportion }: Terms) => Math.trunc(Number(cashbackProportion))

/** The whole percent as a fraction of the price. */
const cashbackFraction = (terms: Terms) => cashbackPercent(terms) / 100

/** What comes back of a piece's price, with two decimals. */
export const cashbackText = (terms: Terms, price: Yuan = 0) =>
  priceText(percentOf(toCents(price), cashbackPercent(terms)))

/** What comes back to the viewer of a team. Where nobody tells it for all their pieces, it is that of one. */
export const cashbackOf = ({ cashback, preferentialPrice }: AssembleTeam) => cashback ?? preferentialPrice

type Way = Pick<AssembleCheckoutParams, 'type' | 'assembleGroupMetaId' | 'assembleGroupMetaFace' | 'shareUserId'>

/** What an order for one of its variants comes to, and what that brings. */
const termsFor = (assemble: AssembleMeta, { originalPrice, stock }: GoodsSku) => ({
  skuPreferentialPrice: originalPrice,
  skuOriginalPrice: originalPrice,
  frankingPrice: assemble.frankingPrice,
  stock,
  cashbackProportion: cashbackFraction(assemble),
})

/** Leads on with the chosen SKU, if there is one. */
export function openAssembleCheckout(assemble: AssembleMeta, { sku, text }: ChosenSku, way: Way, liveId = '') {
  if (!sku) return showTipsModel('该规格暂不可购买')
  const { assembleMetaId, title, coverImage } = assemble
  const params: AssembleCheckoutParams = {
    assembleMetaId,
    goodsSkuId: sku.id,
    skuString: text,
    coverImage: sku.img || coverImage,
    goodsName: title,
    ...termsFor(assemble, sku),
    ...way,
  }
  openPage('/pages/assemble/orderComfirm', { params, liveId })
}

/** The same order on the terms of this moment. */
export async function renewedTerms(goods: AssembleCheckoutParams): Promise<AssembleCheckoutParams> {
  // One whose stock is gone has ended.
  const { data } = await expecting(getAssembleInfo({ assembleMetaId: goods.assembleMetaId }), 1015)
  const sku = data?.goodsInfoSkuListVos.find(({ id }) => id === goods.goodsSkuId)
  return sku ? { ...goods, ...termsFor(data, sku) } : { ...goods, stock: 0 }
}
