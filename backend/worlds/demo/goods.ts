/*
 * Opens two more shops, stocks them and shop 2001, then gives every row of goods its details and
 * adds reviews. An item's picture decides what it gets: the number in its coverImage is the key
 * into kinds. The order matters: goods go on sale first, then complete fills them in, then come
 * the exceptions for single goods, which it would partly overwrite. The reviews are last, as they
 * read the first sku of each item.
 */
import { toCents } from '@/lib/money'
import { goodsAppraises } from '../../goods-service/appraises'
import { categoryNamed } from '../../goods-service/catalogue'
import { goods, type StoredGoods } from '../../goods-service/goods'
import { newShop, shops } from '../../shop-service/shops'
import { dateTime } from '../../time'
import { newUser, users } from '../../user-service/users'
import { day, now } from '../../world'
import { putOnSale, variants, type Choices } from '../goods'
import { demoFile } from '../pictures'

export const after = ['shops']

interface Kind {
  /**
   * Only the name is kept here; complete turns it into an id through categoryNamed.
   */
  category: string
  /**
   * Two levels: a group such as 颜色, then its options, each with a number that goes to variants
   * together with the item.
   */
  choices: Choices
  /**
   * Becomes a list of name and value pairs in paramJson, in the order written here.
   */
  parameters: Record<string, string>
  /** Further pictures, of `demo/`. */
  photos?: string[]
}

/** What is sold under each picture. */
const kinds: Record<string, Kind> = {
  1: {
    category: '绿茶',
    choices: { 净含量: { '250g': 0, '500g': 31000 }, 包装: { 简装: 0, 礼盒: 3000 } },
    parameters: { 产地: '浙江杭州', 采摘: '2026 年明前', 保质期: '18 个月', 储存: '密封、避光、冷藏' },
    photos: ['photos/pavilion.jpg', 'photos/forest.jpg', 'goods/4.jpg'],
  },
  2: {
    category: '蜂蜜',
    choices: { 净含量: { '500g': 0, '1kg': 7800 } },
    parameters: { 蜜源: '山花', 保质期: '24 个月' },
    photos: ['photos/bee.jpg', 'photos/wildflowers.jpg'],
  },
  3: {
    category: '笔记本',
    choices: { 内页: { 横线: 0, 方格: 0, 空白: 0 } },
    parameters: { 尺寸: 'A5', 页数: '192 页' },
  },
  4: {
    category: '杯子',
    choices: { 颜色: { 天青: 0, 米白: 0 } },
    parameters: { 材质: '陶瓷', 容量: '330ml' },
    photos: ['photos/cups.jpg'],
  },
  5: {
    category: '咖啡豆',
    choices: { 研磨: { 咖啡豆: 0, 手冲粉: 0, 意式粉: 0 } },
    parameters: { 烘焙: '每周三', 赏味期: '30 天' },
    photos: ['photos/coffee.jpg'],
  },
  6: { category: '丝巾', choices: { 花色: { 春叶: 0, 秋枝: 0 } }, parameters: { 材质: '桑蚕丝', 尺寸: '65 × 65 cm' } },
  7: {
    category: '灯具',
    choices: { 颜色: { 夜蓝: 0, 象牙白: 0 }, 插头: { 国标: 0 } },
    parameters: { 功率: '12W', 色温: '3000–5000K' },
  },
  8: { category: '耳机', choices: { 颜色: { 深空蓝: 0, 云白: 0 } }, parameters: { 续航: '40 小时', 充电: 'Type-C' } },
  9: {
    category: '柑橘',
    choices: { 规格: { 中果: 0, 大果: 2000 } },
    parameters: { 产地: '浙江衢州', 发货: '当天采摘' },
    photos: ['photos/citrus.jpg', 'photos/fig.jpg'],
  },
  10: { category: '梳子', choices: { 刻字: { 不刻字: 0, 刻名字: 1500 } }, parameters: { 材质: '黄杨木' } },
  11: { category: '香薰蜡烛', choices: { 香型: { 桂花: 0, 白茶: 0, 雪松: 0 } }, parameters: { 燃烧: '约 40 小时' } },
  12: { category: '相机配件', choices: { 长度: { '95cm': 0, '120cm': 1000 } }, parameters: { 承重: '8kg' } },
}

/**
 * Changes the stored item in place and replaces any category, pictures, parameters, details and
 * services it had.
 */
function complete(item: StoredGoods) {
  // A cover ending in goods/11.jpg yields 11 and so the candles. One that doesn't end in digits
  // and .jpg, or whose number has no entry in kinds, throws here and stops the whole setup, so a
  // new picture needs its kind first.
  const { category, choices, parameters, photos = [] } = kinds[/(\d+)\.jpg$/.exec(item.coverImage)![1]]
  const pictures = photos.map(demoFile)
  const paragraphs = [item.title, '每一件都由店主亲自挑选、检查后寄出。', '有问题随时点“客服”，我们都在。']
  // variants is called before anything is assigned, so it sees the item as it was put on sale. The
  // keys after the spread win over equal ones it returns. The cover leads the carousel but is left
  // out of the details, which show the further pictures only.
  Object.assign(item, {
    ...variants(choices, item),
    goodsClassifyId: categoryNamed(category),
    trundleImage: [item.coverImage, ...pictures],
    paramJson: Object.entries(parameters).map(([name, value]) => ({ name, value })),
    details: [...paragraphs.map((text) => `<p>${text}</p>`), ...pictures.map((url) => `<img src="${url}">`)].join(''),
    serviceIds: [1, 2, 3],
  })
}

/** Goods, reviewer, stars, days ago, text, pictures. */
const appraises: [number, number, number, number, string, string[]][] = [
  [
    200101,
    1016,
    5,
    3,
    '香气很足，第三泡还是甜的。协会的朋友都来问链接，礼盒也体面。',
    ['photos/pavilion.jpg', 'goods/1.jpg'],
  ],
  [200101, 1004, 5, 9, '包装很用心，冷萃也好喝。', []],
  [200101, 1022, 4, 21, '茶是好茶，快递慢了一天。', ['goods/4.jpg']],
  [200102, 1027, 5, 6, '做甜品用它代替糖，客人都说好。', ['photos/bee.jpg']],
  [200201, 1002, 5, 4, '果香明亮，出片的早晨全靠它。', ['photos/coffee.jpg']],
  [200301, 1021, 5, 12, '颜色比照片还好看，每条真的都不同。', []],
  [200501, 1005, 5, 2, '坏了一个，店主马上补了三个。', ['photos/citrus.jpg']],
]

/** The platform's own shop, whose goods come with a membership, and an enterprise. */
function openShops() {
  const logo = demoFile('goods/8.jpg')
  // The owner has to exist by the time the default function goes through the shops, since it takes
  // name and phone from there.
  const staff = newUser({ id: 1000, phone: '13800001000', name: 'Orlimo 优选', face: logo, company: 'Orlimo' })
  newShop({ id: 1, userId: staff.id, shopName: 'Orlimo 优选', logo, shopType: 1 })
  newShop({
    id: 89,
    userId: 1010,
    shopName: '群力家居',
    logo: demoFile('goods/7.jpg'),
    shopType: 1,
    score: 4.8,
    shopClassifyId: 2,
    createTime: dateTime(now() - 2600 * day),
    shopTempletId: 4,
  })
  const items: [number, number, string, number, number, number][] = [
    [1, 8, '会员礼遇 头戴式降噪耳机', 599, 799, 320],
    [1, 11, '会员礼遇 桂花香薰蜡烛', 98, 128, 540],
    [89, 7, '北欧阅读台灯 三档调光', 239, 299, 415],
    [89, 11, '原木香薰蜡烛 大杯装', 88, 118, 96],
    [89, 4, '早餐马克杯 对杯', 79, 99, 188],
  ]
  // place counts through the whole list, not per shop, so the ids are 101 and 102, then 8903 to
  // 8905. The list of recommended goods names the last three, so moving a row changes which goods
  // it means.
  items.forEach(([shopId, image, title, preferentialPrice, originalPrice, salesNum], place) =>
    putOnSale({
      id: shopId * 100 + place + 1,
      shopId,
      title,
      coverImage: demoFile(`goods/${image}.jpg`),
      salesNum,
      preferentialPrice: toCents(preferentialPrice),
      originalPrice: toCents(originalPrice),
    }),
  )
}

/** With these the first demo account's goods and group buys fill more than a page. */
function fillTeaShop() {
  const items: [number, string, number, number][] = [
    [1, '狮峰龙井 明前特级 小罐 50g', 198, 238],
    [1, '安吉白茶 明前一级 250g', 268, 328],
    [1, '径山毛峰 雨前 250g', 128, 168],
    [1, '九曲红梅 春茶 100g', 88, 118],
    [2, '枇杷冬蜜 500g', 96, 118],
    [2, '洋槐蜜 结晶款 500g', 68, 88],
    [4, '影青品茗杯 两只装', 118, 158],
    [4, '粗陶公道杯 手工拉坯', 86, 108],
    [3, '空白茶笔记 布面精装', 45, 59],
    [6, '茶染桑蚕丝巾', 169, 219],
    [7, '茶席小台灯 暖光', 159, 199],
    [9, '衢州椪柑 5 斤 当天采摘', 49, 69],
    [10, '黄杨木梳 细齿', 66, 86],
    [11, '白茶香薰蜡烛', 78, 98],
  ]
  // The ids run from 200109 to 200122, and sales from 12 to 233 in steps of 17. A row inserted in
  // the middle shifts the ids of those after it.
  items.forEach(([image, title, preferentialPrice, originalPrice], place) =>
    putOnSale({
      id: 200109 + place,
      shopId: 2001,
      title,
      coverImage: demoFile(`goods/${image}.jpg`),
      salesNum: 12 + 17 * place,
      preferentialPrice: toCents(preferentialPrice),
      originalPrice: toCents(originalPrice),
    }),
  )
}

export default function () {
  openShops()
  fillTeaShop()
  // Covers all goods, including those other modules have added by now, so each of them needs a
  // numbered cover.
  goods.rows.forEach(complete)
  const [tea, honey] = [200101, 200102].map(goods.existing)
  // This has to follow complete, which sets serviceIds to [1, 2, 3] on every item.
  Object.assign(tea, { coverVideo: demoFile('videos/tea.mp4'), serviceIds: [1, 2, 3, 4, 5], fictitiousSalesNum: 200 })
  // Stock is set on single variants: the tea's last one has none left, and the honey's first has
  // one.
  tea.skus.at(-1)!.stock = 0
  tea.skus[1].img = demoFile('photos/pavilion.jpg')
  honey.skus[0].stock = 1
  honey.frankingPrice = 800
  // Each id is looked up with existing, so the list may name only goods that are there by now, the
  // three of shop 89 among them.
  for (const id of [
    200101, 200102, 200103, 200104, 200201, 200202, 200301, 200302, 200303, 200401, 200402, 200403, 8903, 8904, 8905,
  ])
    goods.existing(id).isRecommended = true
  goods.existing(200108).isOnSale = false

  // Runs after openShops, so the two new shops get the same region and address as the others.
  for (const shop of shops.rows) {
    const { name: userName, phone } = users.existing(shop.userId)
    const region = { province: '浙江省', city: '杭州市', area: '西湖区', address: '龙井路 88 号' }
    // One hasn't said yet where returned goods go.
    const returns = shop.id === 2005 ? {} : { userName, phone, takeAddress: '浙江省杭州市西湖区龙井路 88 号' }
    // For shop 2005 the second object is empty: it gets the region, while its userName, phone and
    // takeAddress stay as they were.
    Object.assign(shop, region, returns)
  }
  // Shop 89 was opened with 4, so together the shops show templates 1 to 4.
  shops.existing(2002).shopTempletId = 1
  shops.existing(2003).shopTempletId = 2
  shops.existing(2004).shopTempletId = 3

  // attributesDesc joins the parts of the first sku with commas, so a review refers to that
  // variant whichever was meant. The goods must have their skus by now.
  for (const [goodsId, userId, starRating, daysAgo, content, pictures] of appraises)
    goodsAppraises.add({
      goodsId,
      userId,
      starRating,
      content,
      time: now() - daysAgo * day,
      enclosures: pictures.map((name) => ({ type: 0, url: demoFile(name) })),
      attributesDesc: goods.existing(goodsId).skus[0].sku.join(','),
    })
}
