/*
 * Puts membership gifts on sale and gives users with a running or lapsed level a history of
 * openings that agrees with it. Goods and gift share one id, which links the two records. The
 * openings are derived from the user id alone, so ages and types vary between users but stay the
 * same from one seeding to the next.
 */
import { toCents, type Cents } from '@/lib/money'
import type { PaidLevel } from '@/api/records/user'
import { gifts } from '../../goods-service/gifts'
import { withIds } from '../../goods-service/skus'
import { openings, run, year } from '../../user-service/memberships'
import { users } from '../../user-service/users'
import { day, now } from '../../world'
import { putOnSale } from '../goods'
import { demoFile } from '../pictures'

export const after = ['goods']

type Gift = [title: string, image: number, price: number]

const items: Gift[] = [
  ['会员礼遇 明前龙井品鉴装', 1, 398],
  ['会员礼遇 手作青瓷主人杯', 4, 398],
  ['会员礼遇 蓝染丝巾 四色可选', 6, 428],
  ['会员礼遇 精品咖啡豆年卡', 5, 1080],
  ['会员礼遇 降噪耳机', 8, 1280],
  ['会员礼遇 护眼台灯 家庭装', 7, 1080],
  ['会员礼遇 岚山茶席全套', 1, 3280],
  ['会员礼遇 大师款青瓷茶具', 4, 3580],
  ['会员礼遇 全年鲜果月月送', 9, 3180],
]

/** Goods that bring a membership; gold has more than a page of them. */
function offerGifts() {
  // Place 0 has picture 1 and price 388; place 12 is back at picture 1, with price 400.
  const more = Array.from({ length: 18 }, (_, place): Gift => [
    `会员礼遇 生活好物 第${place + 1}款`,
    1 + (place % 12),
    388 + place,
  ])
  ;[...items, ...more].forEach(([title, image, price], place) => {
    // The first nine items go three to a level: places 0 to 2 give 1, 3 to 5 give 2, 6 to 8 give
    // 3. All later ones are level 1, so the order of the list above decides the level.
    const vipLevel = (place < 9 ? Math.floor(place / 3) + 1 : 1) as PaidLevel
    const prices = { preferentialPrice: toCents(price), originalPrice: toCents(price + 100) }
    putOnSale({
      ...prices,
      id: 5000 + place,
      shopId: 1,
      title,
      coverImage: demoFile(`goods/${image}.jpg`),
      salesNum: 30 + place * 7,
      ...(place === 2 && twoProperties(prices)),
    })
    gifts.add({ id: 5000 + place, vipLevel })
  })
}

/** One combination is missing. */
function twoProperties({ preferentialPrice, originalPrice }: Record<'preferentialPrice' | 'originalPrice', Cents>) {
  const value = (propertyValue: string) => ({ propertyValue, sort: 0 as const })
  const properties = [
    { name: '颜色', skuPropertyValues: ['靛蓝', '月白', '茶绿', '藕粉'].map(value) },
    { name: '尺寸', skuPropertyValues: ['方巾', '长巾'].map(value) },
  ]
  // Each pair names the colour first and the size second, in the order of the properties above. Of
  // the eight possible pairs, 月白 with 长巾 is left out.
  const skus = [
    ['靛蓝', '方巾'],
    ['靛蓝', '长巾'],
    ['月白', '方巾'],
    ['茶绿', '方巾'],
    ['茶绿', '长巾'],
    ['藕粉', '方巾'],
    ['藕粉', '长巾'],
  ]
  const cards = skus.map((sku) => ({ sku, stock: 20, img: '', preferentialPrice, originalPrice }))
  return withIds(properties, cards)
}

export default function () {
  offerGifts()
  for (const user of users.rows) {
    const vipLevel = (user.vipLevel || user.vipExpireLevel) as PaidLevel | 0
    if (!vipLevel) continue
    // Lies between 20 and 319 days, so a running membership has not used up its year: user 1001
    // gives 37037 % 300 = 137, hence 157 days. Lapsed ones start 400 days back, which puts their
    // end in the past.
    const ago = 20 + ((user.id * 37) % 300)
    const since = now() - (user.vipLevel ? ago : 400) * day
    const opening = { userId: user.id, vipLevel, orderNum: '' }
    // The earlier year ends at the very moment the next one begins, so the two neither overlap nor
    // leave a gap.
    if (user.id % 3 === 0) openings.add({ ...opening, vipLevel: 1, type: 0, createTime: since - year, endTime: since })
    openings.add({
      ...opening,
      type: user.id % 3 ? 0 : vipLevel === 1 ? 2 : 1,
      createTime: since,
      endTime: since + year,
    })
    if (user.vipLevel) run(user)
  }
}
