/*
 * Holds the goods editor's state and converts it in both directions. A draft starts empty or is
 * filled from existing goods by draftOf; requestOf turns it into the flat fields of the request,
 * with lists as JSON or comma-separated strings. Submitting goes through formOf, which checks the
 * required fields before it converts.
 */
import type { GoodsForm } from '@/api/goods-service'
import type { Goods, GoodsParameter, GoodsServiceTag, NewSkuProperty, SkuCard } from '@/api/records/goods'
import { need } from '@/composables/useAction'
import { withoutIds } from '@/lib/goods/skuCards'

/** What the first page of the editor collects. */
interface GoodsDraft {
  /** None while goods are new. */
  goodsId?: number
  title: string
  category?: { id: number; name: string }
  skuProperty: NewSkuProperty[]
  /**
   * Cards made by draftOf also carry stockBefore, the stock at loading, so that a later change of
   * stock can be told from it.
   */
  skuInfo: SkuCard[]
  paramJson: GoodsParameter[]
  services: Pick<GoodsServiceTag, 'id' | 'name'>[]
  /** As typed. */
  frankingPrice: number | string
  videoUrl: string
  trundleImage: string[]
  coverImage: string
  details?: string
}

export const emptyDraft = (): GoodsDraft => ({
  title: '',
  skuProperty: [],
  skuInfo: [],
  paramJson: [],
  services: [],
  frankingPrice: '',
  videoUrl: '',
  trundleImage: [],
  coverImage: '',
})

/** Goods that are edited. */
export const draftOf = (goods: Goods): GoodsDraft => ({
  goodsId: goods.goodsId,
  title: goods.title,
  frankingPrice: goods.frankingPrice,
  category: { id: goods.goodsClassifyId, name: goods.goodsClassifyName },
  skuProperty: withoutIds(goods.skuProperty),
  skuInfo: goods.goodsInfoSkuListVos.map(({ img, originalPrice, preferentialPrice, sku, stock, title }) => ({
    img,
    originalPrice,
    preferentialPrice,
    sku,
    stock,
    stockBefore: stock,
    title,
  })),
  paramJson: goods.paramJson,
  services: goods.serviceClassfiys,
  videoUrl: goods.coverVideo,
  trundleImage: goods.trundleImage,
  coverImage: goods.coverImage,
  details: goods.details ?? undefined,
})

type Request = Omit<GoodsForm, 'shopId' | 'groupPurchasing'> & { goodsId?: number }

/** What the backend takes, complete or not. */
export const requestOf = (draft: GoodsDraft): Request => {
  // The category must be set, because its id is read without a check. An empty title or empty
  // lists pass through.
  const { goodsId, title, category, skuProperty, skuInfo, paramJson, services, trundleImage, coverImage } = draft
  // A parameter row with neither name nor value is dropped; one with just one of them stays. If no
  // row is left, paramJson is undefined instead of an empty list.
  const parameters = paramJson.filter(({ name, value }) => name || value)
  // Services with the ids 3 and 5 become "3,5", and none become undefined. An empty frankingPrice
  // is sent as 0.
  return {
    goodsId,
    title,
    goodsClassifyId: category!.id,
    coverImage,
    frankingPrice: draft.frankingPrice || 0,
    skuProperty: JSON.stringify(skuProperty),
    skuInfo: JSON.stringify(skuInfo),
    paramJson: parameters.length ? JSON.stringify(parameters) : undefined,
    serviceId: services.map(({ id }) => id).join(',') || undefined,
    videoUrl: draft.videoUrl || undefined,
    trundleImage: trundleImage.join(','),
    details: draft.details,
  }
}

/** The same, inside an action: what is missing stops it. */
export function formOf(draft: GoodsDraft) {
  // The checks run in this order, so the user is told about the first missing field. They must
  // precede requestOf, which relies on the category.
  need(draft.title, '请输入商品名称')
  need(draft.category?.id, '请选择商品品类')
  // Both lists must have entries: a length of 0 on either side makes the condition falsy.
  need(draft.skuInfo.length && draft.skuProperty.length, '请填写商品规格属性')
  need(draft.trundleImage.length, '请上传商品图片')
  need(draft.coverImage, '请上传商品封面图')
  return requestOf(draft)
}
