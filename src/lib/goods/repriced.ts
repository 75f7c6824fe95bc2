import { accepted } from '@/api/accepted'
import { getGoodsInfo } from '@/api/goods-service'
import type { GoodsCheckoutParams } from '@/api/records/goods'

type Priced = Pick<GoodsCheckoutParams, 'goodsId' | 'goodsSkuId' | 'skuPreferentialPrice' | 'frankingPrice'>

/** What a checkout has been handed, at the prices of this moment. */
export async function repriced<Goods extends Priced>(goods: Goods): Promise<Goods> {
  const { goodsInfoSkuListVos, frankingPrice } = await accepted(getGoodsInfo({ goodsId: goods.goodsId }))
  const sku = goodsInfoSkuListVos.find(({ id }) => id === goods.goodsSkuId)
  return sku ? { ...goods, skuPreferentialPrice: sku.preferentialPrice, frankingPrice } : goods
}
