import type { AssembleCheckoutParams, AssembleMeta } from '@/api/records/assemble'
import { openPage } from '@/app/navigation'
import type { SkuChoice } from '@/composables/goods/useSkuChoice'
import { percentOf, priceText, toCents, type Yuan } from '@/lib/money'
import { showTipsModel } from '@/lib/tips'

type Terms = Pick<AssembleMeta, 'cashbackProportion'>

const cashbackPercent = ({ cashbackProportion }: Terms) => Math.trunc(Number(cashbackProportion))

/** The whole percent as a fraction of the price. */
export const cashbackFraction = (terms: Terms) => cashbackPercent(terms) / 100

/** What comes back of a piece's price, with two decimals. */
export const cashbackText = (terms: Terms, price: Yuan = 0) =>
  priceText(percentOf(toCents(price), cashbackPercent(terms)))

type Way = Pick<AssembleCheckoutParams, 'type' | 'assembleGroupMetaId' | 'assembleGroupMetaFace' | 'shareUserId'>

/** Leads on with the chosen SKU, if there is one. */
export function openAssembleCheckout(assemble: AssembleMeta, choice: SkuChoice, way: Way, liveId = '') {
  const { sku, text } = choice
  if (!sku) return showTipsModel('该规格暂不可购买')
  const { assembleMetaId, title, coverImage, frankingPrice } = assemble
  const params: AssembleCheckoutParams = {
    assembleMetaId,
    goodsSkuId: sku.id,
    skuString: text,
    coverImage: sku.img || coverImage,
    goodsName: title,
    skuPreferentialPrice: sku.originalPrice,
    skuOriginalPrice: sku.originalPrice,
    frankingPrice,
    stock: sku.stock,
    cashbackProportion: cashbackFraction(assemble),
    ...way,
  }
  openPage('/pages/assemble/orderComfirm', { params, liveId })
}
