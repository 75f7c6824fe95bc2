import type { CircleAdvert } from '@/api/records/circle'
import { goods, pricesOf } from '../goods-service/goods'
import { marks } from '../marks'
import { shops } from '../shop-service/shops'
import { whenClosed } from '../user-service/closing'
import { table } from '../world'

interface StoredAdvert {
  id: number
  content: string
  /** A picture's address; goods bring their own. */
  image: string
  /** 0: it shows a picture. */
  goodsId: number
}

export const adverts = table<StoredAdvert>('adverts', '该广告已下架')
export const advertViews = marks('advertViews')

whenClosed(({ id }) =>
  adverts.rows
    .filter(({ goodsId }) => shops.get(goods.get(goodsId)?.shopId ?? 0)?.userId === id)
    .forEach(adverts.remove),
)

/** They take turns. */
export function nextAdvert(lastId: number): CircleAdvert | undefined {
  const advert = adverts.rows.find(({ id }) => id > lastId) ?? adverts.rows[0]
  if (!advert) return
  const common = { dataType: 1 as const, advertId: advert.id, advertContent: advert.content }
  const item = goods.get(advert.goodsId)
  if (!item) return { ...common, advertType: 0, advertImgs: advert.image }
  const { id: goodsId, shopId, title: goodsTitle, coverImage } = item
  return {
    ...common,
    advertType: 2,
    goodsId,
    shopId,
    goodsTitle,
    coverImage,
    preferentialPrice: pricesOf(item).preferentialPrice,
  }
}
