import { accepted } from '@/api/accepted'
import { getGoodsInfo } from '@/api/goods-service'
import type { GoodsCheckoutParams } from '@/api/records/goods'
import type { VipLevel } from '@/api/records/user'

type Priced = Pick<GoodsCheckoutParams, 'goodsId' | 'goodsSkuId' | 'skuPreferentialPrice' | 'frankingPrice'>

/** What a checkout has been handed, at the price, from the stock and with the membership of this moment. */
export async function repriced<Goods extends Priced>(goods: Goods): Promise<Goods & { vipLevel?: VipLevel }> {
  const { goodsInfoSkuListVos, frankingPrice, vipLevel } = await accepted(getGoodsInfo({ goodsId: goods.goodsId }))
  const sku = goodsInfoSkuListVos.find(({ id }) => id === goods.goodsSkuId)
  if (!sku) return { ...goods, vipLevel, stock: 0 }
  return { ...goods, vipLevel, skuPreferentialPrice: sku.preferentialPrice, frankingPrice, stock: sku.stock }
}
