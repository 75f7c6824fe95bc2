import type { ChosenSku, Goods, GoodsCheckoutParams } from '@/api/records/goods'
import { openPage } from '@/app/navigation'
import { showTipsModel } from '@/lib/tips'

interface Way {
  /** Who has recommended the goods. */
  shareUserId?: string
  /** The live in which they are sold. */
  liveId?: string | number
}

/** Leads on with the chosen variant of the goods, if there is one. */
export function openGoodsCheckout(goods: Goods, { sku, text }: ChosenSku, way: Way) {
  if (!sku) return showTipsModel('该规格暂不可购买')
  const { goodsId, title, coverImage, frankingPrice, serviceClassfiys } = goods
  const params: GoodsCheckoutParams = {
    goodsSkuId: sku.id,
    skuString: text,
    coverImage: sku.img || coverImage,
    goodsName: title,
    skuPreferentialPrice: sku.preferentialPrice,
    goodsId,
    frankingPrice,
    cashOnDelivery: serviceClassfiys.some(({ id }) => id === 5),
    stock: sku.stock,
    shareUserId: way.shareUserId || undefined,
  }
  openPage('/pages/shop/orderComfirm', { params, liveId: way.liveId })
}
