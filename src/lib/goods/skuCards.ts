import type { NewSkuProperty, SkuCard } from '@/api/records/goods'
import { changedIn } from '@/lib/changes'

/** An empty value of a property, in the editor of variants. */
export const newValue = () => ({ propertyValue: '', sort: 0 as const })
/** An empty property, with its first value. */
export const newProperty = (): NewSkuProperty => ({ name: '', sort: 0, skuPropertyValues: [newValue()] })

/** As they are sent: the backend finds the ids again by the texts. */
export const withoutIds = (properties: NewSkuProperty[]): NewSkuProperty[] =>
  properties.map(({ name, skuPropertyValues }) => ({
    name,
    sort: 0,
    skuPropertyValues: skuPropertyValues.map(({ propertyValue }) => ({ propertyValue, sort: 0 })),
  }))

/** One for every combination of values, without prices and stock. The first property changes slowest. */
export function newCards(properties: NewSkuProperty[]): SkuCard[] {
  const title = properties.map(({ name }) => name)
  const combinations = properties.reduce<string[][]>(
    (before, { skuPropertyValues }) =>
      before.flatMap((sku) => skuPropertyValues.map(({ propertyValue }) => [...sku, propertyValue])),
    [[]],
  )
  return combinations.map((sku) => ({
    title,
    sku,
    originalPrice: 0,
    preferentialPrice: 0,
    stock: 0,
    img: '',
    originalMaxlength: -1,
    preferentialMaxlength: -1,
  }))
}

const repeats = (texts: string[]) => new Set(texts).size < texts.length

/** What buyers couldn't tell apart. */
export function repetitionIn(properties: NewSkuProperty[]) {
  if (properties.some(({ skuPropertyValues }) => repeats(skuPropertyValues.map((value) => value.propertyValue))))
    return '规格名不能一样'
  if (repeats(properties.map(({ name }) => name))) return '规格标题不能一样'
}

/** The last card that can't be sold as it stands, and why. One that the editor found sold out may stay so. */
export function faultIn(
  cards: SkuCard[],
  needed: ('originalPrice' | 'preferentialPrice' | 'stock')[] = ['originalPrice', 'preferentialPrice', 'stock'],
) {
  for (let place = cards.length - 1; place >= 0; place--) {
    const card = cards[place]
    const tell = (fault: string) => ({ place, message: `第${place + 1}个卡片的${fault}` })
    if (card.preferentialPrice > card.originalPrice) return tell('划线价不能低于销售价')
    const isMissing = (name: (typeof needed)[number]) => !card[name] && !(name === 'stock' && card.stockBefore === 0)
    if (needed.some(isMissing)) return tell('信息填写不完整')
  }
}

/** `changedIn` for what is sent of goods and group buys: each variant counts for itself. */
export function changedVariants<Form extends { skuProperty: string; skuInfo: string }>(
  latest: Form,
  form: Form,
  before: Form,
) {
  const [latestCards, cards, cardsBefore] = [latest, form, before].map(
    ({ skuInfo }) => new Map((JSON.parse(skuInfo) as SkuCard[]).map((card) => [card.sku.join(), card])),
  )
  const shown = form.skuProperty === before.skuProperty ? latestCards : cards
  const skuInfo = [...shown].map(([sku, card]) => {
    const [current, own, former] = [latestCards.get(sku), cards.get(sku), cardsBefore.get(sku)]
    return current && own && former ? changedIn(current, own, former) : card
  })
  return { ...changedIn(latest, form, before), skuInfo: JSON.stringify(skuInfo) }
}
