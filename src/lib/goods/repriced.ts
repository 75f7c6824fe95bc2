import { accepted } from '@/api/accepted'
import { getGoodsInfo } from '@/api/goods-service'
import type { GoodsCheckoutParams } from '@/api/records/goods'

type Priced = Pick<GoodsCheckoutParams, 'goodsId' | 'goodsSkuId' | 'skuPreferentialPrice' | 'frankingPrice'>

/** What a checkout has been handed, at the price and from the stock of this moment. */
export async function repriced<Goods extends Priced>(goods: Goods): Promise<Goods> {
  const { goodsInfoSkuListVos, frankingPrice } = await accepted(getGoodsInfo({ goodsId: goods.goodsId }))
  const sku = goodsInfoSkuListVos.find(({ id }) => id === goods.goodsSkuId)
  if (!sku) return { ...goods, stock: 0 }
  return { ...goods, skuPreferentialPrice: sku.preferentialPrice, frankingPrice, stock: sku.stock }
}
