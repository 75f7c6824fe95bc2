import type { GoodsForm } from '@/api/goods-service'
import type { Goods, GoodsParameter, GoodsServiceTag, NewSkuProperty, SkuCard } from '@/api/records/goods'
import { need } from '@/composables/useAction'
import { changedIn } from '@/composables/useKeptForm'
import { withoutIds } from '@/lib/goods/skuCards'

/** What the first page of the editor collects. */
interface GoodsDraft {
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

type Request = Omit<GoodsForm, 'shopId' | 'groupPurchasing'> & { goodsId?: number }

const requestOf = (draft: GoodsDraft): Request => {
  const { goodsId, title, category, skuProperty, skuInfo, paramJson, services, trundleImage, coverImage } = draft
  const parameters = paramJson.filter(({ name, value }) => name || value)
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

/** What the backend takes. Inside an action: what is missing stops it. */
export function formOf(draft: GoodsDraft) {
  need(draft.title, '请输入商品名称')
  need(draft.category?.id, '请选择商品品类')
  need(draft.skuInfo.length && draft.skuProperty.length, '请填写商品规格属性')
  need(draft.trundleImage.length, '请上传商品图片')
  need(draft.coverImage, '请上传商品封面图')
  return requestOf(draft)
}

/** Edited goods as others have left them since `before`, with what this form has changed. Each variant counts for itself. */
export function renewed<Form extends Request>(latest: Goods, form: Form, before: Goods) {
  const [now, then] = [latest, before].map((goods) => requestOf(draftOf(goods)))
  const [latestCards, cards, cardsBefore] = [now, form, then].map(
    ({ skuInfo }) => new Map((JSON.parse(skuInfo) as SkuCard[]).map((card) => [card.sku.join(), card])),
  )
  const shown = form.skuProperty === then.skuProperty ? latestCards : cards
  const skuInfo = [...shown].map(([sku, card]) => {
    const [current, own, former] = [latestCards.get(sku), cards.get(sku), cardsBefore.get(sku)]
    return current && own && former ? changedIn(current, own, former) : card
  })
  return { ...changedIn(now as Form, form, then as Form), skuInfo: JSON.stringify(skuInfo) }
}
