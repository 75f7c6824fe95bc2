/*
 * Holds the fixed catalogue: the services that shops can promise, and a category tree of three
 * levels built from `names`. Ids are handed out by one counter while the tree is built as the
 * module loads. The innermost categories are then flattened into one list, which the lookups by id
 * and by name search.
 */
import type { GoodsServiceTag } from '@/api/records/goods'

/** What shops can promise. Orders know 5, cash on delivery. */
export const goodsServices: GoodsServiceTag[] = [
  { id: 1, name: '7天无理由退货', value: '签收后 7 天内，商品完好即可申请退货。' },
  { id: 2, name: '48小时发货', value: '付款后 48 小时内发出，节假日顺延。' },
  { id: 3, name: '正品保障', value: '店铺承诺所售商品均为正品。' },
  { id: 4, name: '破损包赔', value: '运输途中破损，凭照片补发或退款。' },
  { id: 5, name: '货到付款', value: '收到商品后再付款给配送员。' },
  { id: 6, name: '冷链配送', value: '全程低温运输，到手仍然新鲜。' },
]

/**
 * Each innermost entry pairs a category with the number of its image. Adding, moving or removing
 * an entry shifts the ids of those after it, and goods refer to categories by id.
 */
const names: Record<string, Record<string, [string, number][]>> = {
  食品生鲜: {
    茶叶: [
      ['绿茶', 1],
      ['乌龙茶', 1],
      ['花草茶', 1],
    ],
    咖啡: [
      ['咖啡豆', 5],
      ['挂耳咖啡', 5],
    ],
    滋补: [['蜂蜜', 2]],
    水果: [
      ['柑橘', 9],
      ['鲜果礼盒', 9],
    ],
  },
  家居生活: {
    餐具: [
      ['茶具', 4],
      ['杯子', 4],
    ],
    家居饰品: [
      ['香薰蜡烛', 11],
      ['灯具', 7],
    ],
    文具: [['笔记本', 3]],
  },
  服饰配件: {
    配饰: [
      ['丝巾', 6],
      ['梳子', 10],
    ],
  },
  数码: {
    影音: [['耳机', 8]],
    摄影: [['相机配件', 12]],
  },
}

let lastId = 0
/**
 * Arguments are evaluated before the call, so children get their ids before their parent: 绿茶, 乌龙茶
 * and 花草茶 are 1 to 3, and 茶叶 is 4.
 */
const group = <Children>(name: string, childList: Children) => ({ id: ++lastId, name, childList })

/** The tree of what goods can be. */
export const goodsCategories = Object.entries(names).map(([name, groups]) =>
  group(
    name,
    Object.entries(groups).map(([name, categories]) =>
      group(
        name,
        categories.map(([name, image]) => ({ id: ++lastId, name, image: `bucket://demo/goods/${image}.jpg` })),
      ),
    ),
  ),
)

const innermost = goodsCategories.flatMap(({ childList }) => childList.flatMap(({ childList }) => childList))
/** Only the innermost categories hold goods. */
export const isCategory = (id: number) => innermost.some((category) => category.id === id)
/**
 * Ids start at 1, so 0, which goods have by default, gives an empty name.
 */
export const categoryName = (id: number) => innermost.find((category) => category.id === id)?.name ?? ''
/** For a world's own goods. */
export const categoryNamed = (name: string) => innermost.find((category) => category.name === name)!.id
