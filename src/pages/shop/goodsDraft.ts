import type { GoodsForm } from '@/api/goods-service'
import type { Goods, GoodsParameter, GoodsServiceTag, NewSkuProperty, SkuCard } from '@/api/records/goods'
import { need } from '@/composables/useAction'
import { changedIn } from '@/composables/useKeptForm'
import { withoutIds } from '@/lib/goods/skuCards'

/** What the first page of the editor collects. */
export interface GoodsDraft {
  /** None while goods are new. */
  goodsId?: number
  title: string
  category?: { id: number; name: string }
  skuProperty: NewSkuProperty[]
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

/** What the first page hands on to the second one. */
export interface WrittenGoods extends Pick<GoodsForm, 'groupPurchasing'> {
  draft: GoodsDraft
  /** Edited goods as they were, for `recordIn`. */
  goodsInfo?: string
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
  paramJson: goods.paramJson ?? [],
  services: goods.serviceClassfiys ?? [],
  videoUrl: goods.coverVideo,
  trundleImage: goods.trundleImage ?? [],
  coverImage: goods.coverImage,
  details: goods.details ?? undefined,
})

/** Edited goods as others have left them since `before`, with what this draft has changed. Each variant counts for itself. */
export function renewed(latest: GoodsDraft, draft: GoodsDraft, before: GoodsDraft): GoodsDraft {
  const variants = [latest, draft, before].map(({ skuInfo }) => new Map(skuInfo.map((card) => [card.sku.join(), card])))
  const hasNewVariants = JSON.stringify(draft.skuProperty) !== JSON.stringify(before.skuProperty)
  const skuInfo = (hasNewVariants ? draft : latest).skuInfo.map((card) => {
    const [now, own, then] = variants.map((cards) => cards.get(card.sku.join()))
    return now && own && then ? changedIn(now, own, then) : card
  })
  return { ...changedIn(latest, draft, before), skuInfo }
}

/** What the backend takes. Inside an action: what is missing stops it. */
export function formOf(draft: GoodsDraft): Omit<GoodsForm, 'shopId' | 'groupPurchasing'> & { goodsId?: number } {
  const { goodsId, title, category, skuProperty, skuInfo, paramJson, services, trundleImage, coverImage } = draft
  need(title, '请输入商品名称')
  need(category?.id, '请选择商品品类')
  need(skuInfo.length && skuProperty.length, '请填写商品规格属性')
  need(trundleImage.length, '请上传商品图片')
  need(coverImage, '请上传商品封面图')
  const parameters = paramJson.filter(({ name, value }) => name || value)
  return {
    goodsId,
    title,
    goodsClassifyId: category.id,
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
