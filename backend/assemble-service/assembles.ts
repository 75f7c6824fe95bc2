import type { AssembleListItem, AssembleMeta } from '@/api/records/assemble'
import type { SkuProperty } from '@/api/records/goods'
import type { Id } from '@/api/records/user'
import { percentOf, toYuan } from '@/lib/money'
import { goods, goodsFor, type StoredSku, wholeGoods } from '../goods-service/goods'
import { plain } from '../changes'
import { marks } from '../marks'
import { Refusal } from '../reply'
import { users, type User } from '../user-service/users'
import { table } from '../world'

/** A shop's offer for two buyers. Title, pictures and services are the goods' own. */
export interface StoredAssemble {
  id: number
  userId: number
  goodsId: number
  skuProperty: SkuProperty[]
  /** With a stock of their own; `originalPrice` is what a piece costs. */
  skus: StoredSku[]
  /** Whole percents of the price. */
  cashback: number
  one: number
  two: number
  /** How many days a team may take to fill. */
  days: 1 | 2
  salesNum: number
  /** Taken down for good. */
  isOver: boolean
}

const gone = 1015
const missing = '该拼团已结束'
export const assembles = table<StoredAssemble>('assembles', missing, {}, gone)
export const collectedAssembles = marks('collectedAssembles')

const isOnOffer = ({ isOver, skus, goodsId }: StoredAssemble) =>
  !isOver && plain(skus).some(({ stock }) => stock > 0) && Boolean(goods.get(goodsId)?.isOnSale)

/** For everyone while it is on offer; its keeper also sees one that is sold out. */
export function assembleFor(id: Id, viewer?: User) {
  const assemble = assembles.existing(id)
  if (!isOnOffer(assemble) && (assemble.isOver || assemble.userId !== viewer?.id)) throw new Refusal(missing, gone)
  return assemble
}

/** Lists leave out those whose goods were deleted: there is nothing to show of them. */
export const withGoods = (ids: number[]) =>
  ids.map((id) => assembles.existing(id)).filter(({ goodsId }) => goods.get(goodsId))

/** What somebody has on offer for two, as far as this viewer may see it. */
export const assemblesOf = (userId: Id, viewer?: User) =>
  assembles
    .where('userId', Number(userId))
    .filter((assemble) => goods.get(assemble.goodsId))
    .filter((assemble) => isOnOffer(assemble) || (!assemble.isOver && assemble.userId === viewer?.id))
    .reverse()

/** What stands in front: the prices of the cheapest SKU. */
export function headline({ skus, cashback, one }: StoredAssemble) {
  const price = plain(skus).reduce((least, { originalPrice }) => Math.min(least, originalPrice), Infinity)
  return {
    originalPrice: toYuan(price),
    preferentialPrice: toYuan(percentOf(price, cashback)),
    sharePrice: toYuan(percentOf(price, one)),
  }
}

/** A group buy as lists show it. */
export function assembleItem(assemble: StoredAssemble): AssembleListItem {
  const { title, coverImage } = goods.existing(assemble.goodsId)
  return { assembleMetaId: assemble.id, title, coverImage, salesNum: assemble.salesNum, ...headline(assemble) }
}

/** Without the teams. */
export function wholeAssemble(assemble: StoredAssemble, viewer?: User): Omit<AssembleMeta, 'nowAssembleInfoList'> {
  const { id, goodsId, skuProperty, skus, cashback, one, two, days, salesNum } = assemble
  const owner = users.existing(assemble.userId)
  const { sharePrice: _, ...prices } = headline(assemble)
  const { goodsClassifyId, goodsClassifyName, fictitiousSalesNum, ...shown } = wholeGoods(goodsFor(goodsId, owner))
  return {
    ...shown,
    ...prices,
    assembleMetaId: id,
    skuProperty,
    salesNum,
    assembleEndTime: days,
    goodsInfoSkuListVos: plain(skus).map(({ originalPrice, ...sku }) => ({
      ...sku,
      originalPrice: toYuan(originalPrice),
      preferentialPrice: toYuan(percentOf(originalPrice, cashback)),
    })),
    cashbackProportion: cashback,
    oneDistributionProportion: one,
    twoDistributionProportion: two,
    isCollection: collectedAssembles.has(assemble, viewer),
  }
}
