/*
 * Opens five shops and puts their goods on sale. The table holds prices in yuan, and they are
 * turned into cents on the way in. Owners are given by user id and have to match the people seed.
 * Goods ids are built from the shop id and the place in the list, and other seeds use them as
 * fixed numbers.
 */
import { toCents } from '@/lib/money'
import { newShop } from '../../shop-service/shops'
import { dateTime } from '../../time'
import { day, now } from '../../world'
import { putOnSale } from '../goods'

/** Title, price, former price, pieces sold; the picture's number comes first. */
type Item = [number, string, number, number, number]

/**
 * Append new items at the end of a shop's list: one put in front would change the ids of all that
 * follow.
 */
const stock: { shopId: number; userId: number; shopName: string; logo: string; items: Item[] }[] = [
  {
    shopId: 2001,
    userId: 1001,
    shopName: '岚山茶业',
    logo: 'bucket://demo/goods/1.jpg',
    items: [
      [1, '2026 明前龙井 春茶礼盒 250g 核心产区手工炒制', 368, 428, 326],
      [2, '高山百花蜜 500g 农家自采', 89, 108, 512],
      [4, '手作青瓷盖碗茶杯 单只', 128, 168, 97],
      [9, '当季鲜果礼盒 5 斤装 顺丰直达', 138, 158, 241],
      [3, '岚山茶事手账 附品茶笔记页', 59, 79, 183],
      [6, '丝质茶席方巾 四季花色', 199, 239, 64],
      [10, '黄杨木梳 母亲节礼物', 76, 99, 158],
      [11, '桂花乌龙香薰蜡烛 180g', 118, 148, 75],
    ],
  },
  {
    shopId: 2002,
    userId: 1004,
    shopName: '禾木咖啡',
    logo: 'bucket://demo/goods/4.jpg',
    items: [
      [5, '耶加雪菲 水洗 咖啡豆 227g 每周三新鲜烘焙', 78, 98, 863],
      [5, '深烘意式拼配 1kg 奶咖专用', 168, 198, 420],
      [4, '禾木马克杯 陶瓷 330ml', 58, 68, 211],
      [11, '咖啡花香薰蜡烛', 98, 128, 37],
    ],
  },
  {
    shopId: 2003,
    userId: 1009,
    shopName: '絮语染坊',
    logo: 'bucket://demo/goods/6.jpg',
    items: [
      [6, '蓝染真丝方巾 手工扎染 每条都不同', 268, 328, 142],
      [10, '雕花木梳 蓝染布袋装', 88, 108, 90],
      [3, '蓝染布面笔记本 A5', 69, 89, 233],
    ],
  },
  {
    shopId: 2004,
    userId: 1026,
    shopName: '朗程数码',
    logo: 'bucket://demo/goods/8.jpg',
    items: [
      [8, '头戴式降噪耳机 40 小时续航', 599, 799, 1204],
      [7, '护眼台灯 国 AA 级 无频闪', 259, 329, 688],
      [12, '编织相机背带 可快拆', 149, 189, 317],
    ],
  },
  {
    shopId: 2005,
    userId: 1036,
    shopName: '大力果园',
    logo: 'bucket://demo/goods/9.jpg',
    items: [
      [9, '树上熟鲜果混装箱 8 斤', 99, 129, 2310],
      [2, '枇杷蜜 果园自产 500g', 79, 95, 406],
    ],
  },
]

export default function () {
  // Takes the id and the items out, so that the rest, owner, name and logo, can go to newShop as
  // it is.
  for (const { shopId, items, ...shop } of stock) {
    newShop({ id: shopId, ...shop, score: 4.9, createTime: dateTime(now() - 400 * day) })
    // Shop 2001 numbers its goods 200101, 200102 and so on; messages.ts relies on 200101. A
    // hundred items fit before the ids run into those of the next shop.
    items.forEach(([image, title, preferentialPrice, originalPrice, salesNum], index) =>
      putOnSale({
        id: shopId * 100 + index + 1,
        shopId,
        title,
        coverImage: `bucket://demo/goods/${image}.jpg`,
        salesNum,
        preferentialPrice: toCents(preferentialPrice),
        originalPrice: toCents(originalPrice),
      }),
    )
  }
}
