/*
 * Checks the form a shopkeeper sends for goods and turns it into the fields of a stored record. A
 * table of checks reads each field by itself; checkedGoods then applies the rules that span
 * several fields, takes the displayed prices from one card and lets withIds number the variants. A
 * broken rule throws a Refusal, and storing the goods is left to the caller.
 */
import type { GoodsForm } from '@/api/goods-service'
import { newCards, repetitionIn } from '@/lib/goods/skuCards'
import { checked, type Check, is } from '../checks'
import { Refusal } from '../reply'
import { goodsServices, isCategory } from './catalogue'
import type { StoredGoods } from './goods'
import { stockFields, withIds } from './skus'

const known =
  (isKnown: (id: number) => boolean, message: string): Check<number> =>
  (value) => {
    // The id is parsed before isKnown sees it, so lookups compare numbers even where the form sent
    // text.
    const id = is.id(value)
    if (!isKnown(id)) throw new Refusal(message)
    return id
  }

const optionalText = (name: string) => is.optional(is.text(name, 200))
const details = is.optional(is.text('商品详情', 200_000), null)

const fieldsOfGoods = {
  title: is.text('商品名称', 200),
  goodsClassifyId: known(isCategory, '请选择商品品类'),
  coverImage: is.file,
  trundleImage: is.joined(is.file, 10),
  frankingPrice: is.optional(is.amount('邮费', 0), 0),
  videoUrl: is.optional(is.video),
  paramJson: is.optional(
    is.json(is.list(is.record({ name: optionalText('参数名'), value: optionalText('参数属性') }), 5)),
    [],
  ),
  serviceId: is.optional(
    is.joined(known((id) => goodsServices.some((service) => service.id === id), '所选服务已取消，请重新选择')),
    [],
  ),
  /** A space: it was cleared, and shows nothing at all. */
  details: (value: unknown) => (value === ' ' ? value : details(value)),
  skuProperty: is.json(
    is.list(
      is.record({
        name: is.text('规格标题', 50),
        skuPropertyValues: is.list(is.record({ propertyValue: is.text('规格', 50), sort: () => 0 as const }), 10),
        // Whatever place the form sends is replaced by 0.
        sort: () => 0 as const,
      }),
      5,
    ),
  ),
  skuInfo: is.json(
    is.list(
      is.record({
        sku: is.list(is.text('规格', 50), 5),
        ...stockFields,
        img: is.optional(is.file),
        originalPrice: is.amount('划线价'),
        preferentialPrice: is.amount('销售价'),
      }),
      100_000,
    ),
  ),
}

/** What the form says of goods. It replaces all of it: what is left out is emptied. */
export function checkedGoods(form: GoodsForm, former?: StoredGoods) {
  const { skuProperty, skuInfo, serviceId, videoUrl, ...rest } = checked(form, fieldsOfGoods)
  const repetition = repetitionIn(skuProperty)
  if (repetition) throw new Refusal(repetition)
  const combinations = new Set(newCards(skuProperty).map(({ sku }) => JSON.stringify(sku)))
  // Each card uses up its combination, so with 红 and 蓝 a second card for 红 finds nothing to delete
  // and the form is refused. Combinations that no card names stay in the set and cause no refusal.
  const areKnown = skuProperty.length && skuInfo.every(({ sku }) => combinations.delete(JSON.stringify(sku)))
  if (!skuInfo.length || !areKnown) throw new Refusal('请填写商品规格属性')
  if (skuInfo.some((sku) => sku.preferentialPrice > sku.originalPrice)) throw new Refusal('划线价不能低于销售价')

  // Needs at least one card, which the check above ensures. Both prices come from the same card:
  // 80 of 90 and 70.5 of 90 give 70.5 and 90. At a tie the earlier card wins.
  const cheapest = skuInfo.reduce((one, other) => (other.preferentialPrice < one.preferentialPrice ? other : one))
  const { originalPrice, preferentialPrice } = cheapest
  return {
    ...rest,
    coverVideo: videoUrl,
    serviceIds: serviceId,
    originalPrice,
    preferentialPrice,
    ...withIds(skuProperty, skuInfo, former),
  }
}
