/*
 * Runs group buying: a shop owner opens an assemble for an item of their shop, buyers order alone
 * or in teams, and lists and pages show how it stands. An assemble keeps its own copy of the
 * item's SKUs, with stock and prices apart from the shop's, and an order in turn keeps the
 * assemble's percentages. Teams aren't written here; they are read through `teams` and `ordersIn`,
 * which leads from a team to its orders. `filledIn` checks the form for opening and editing alike.
 */
import {
  editAssemble,
  editCollectionAssemble,
  getAssembleCollectionList,
  getAssembleGoodsList,
  getAssembleInfo,
  getAssembleOrderStatusAndInfo,
  getMyLaunchAssembleList,
  getMyPurchaseAssembleList,
  getOpenAssembleFrontInfo,
  openAssemble,
  saveAssembleGoodsOrder,
  shelfAssemble,
  type AssembleForm,
} from '@/api/assemble-service'
import type { AssembleHindrance, FormingTeam } from '@/api/records/assemble'
import { toYuan } from '@/lib/money'
import { answer, answerUser } from '../call'
import { plain } from '../changes'
import { checked, is } from '../checks'
import { goods, goodsFor, goodsItem, onSale, type StoredSku } from '../goods-service/goods'
import { skuIn, stockFields, stockNow, withIds } from '../goods-service/skus'
import { goodsOrders } from '../order-service/goodsOrders'
import { orderOf } from '../order-service/purchase'
import { sell } from '../order-service/sell'
import { page, Refusal } from '../reply'
import { readsLike } from '../sentBefore'
import { ownShop, shops } from '../shop-service/shops'
import { countdown } from '../time'
import { users, type User } from '../user-service/users'
import { now } from '../world'
import {
  assembleFor,
  assembleItem,
  assembles,
  assemblesOf,
  collectedAssembles,
  headline,
  wholeAssemble,
  withGoods,
  type StoredAssemble,
} from './assembles'
import { barTo, cashbackOf, endAssemble, formingTeams, ordersIn, teamOf, teams, teamSize } from './teams'

/**
 * Finds the first thing that stands in the way, from membership to shop to goods; -1 means nothing
 * does. A shop without goods gives 3, goods with none on sale give 4, and one item on sale is
 * enough for -1.
 */
function hindranceOf({ id, isVipExpire, vipLevel, shopId }: User): AssembleHindrance {
  if (!vipLevel) return isVipExpire === -1 ? 0 : 2
  if (!shopId) return 1
  const own = shops.get(shopId)?.userId === id ? goods.where('shopId', shopId) : []
  if (!own.length) return 3
  return own.some(({ isOnSale }) => isOnSale) ? -1 : 4
}
answerUser(getOpenAssembleFrontInfo, (_, user) => hindranceOf(user))

answerUser(getAssembleGoodsList, ({ shopId, toPage }, user) =>
  page(onSale(ownShop(user, shopId).id), toPage, goodsItem),
)

const percent = (name: string, most: number) => is.whole(name, 1, most)
const card = is.record({ sku: is.list(is.text('规格', 100)), img: is.optional(is.file), ...stockFields })
const form = {
  cashbackProportion: percent('返现比例', 20),
  oneDistributionProportion: percent('一级分销佣金比例', 20),
  twoDistributionProportion: percent('二级分销佣金比例', 10),
  assembleEndTime: is.oneOf([1, 2]),
  skuInfo: is.json(is.list(card, 100_000)),
}

/** Stock and pictures are the keeper's choice; what a SKU is and costs comes from `known`. */
function filledIn<Sku extends { sku: string[]; stock: number }>(fields: AssembleForm, known: readonly Sku[]) {
  const { cashbackProportion, oneDistributionProportion, twoDistributionProportion, ...rest } = checked(fields, form)
  // Options are joined into a key: `['red', 'L']` becomes `red,L`, so they must come in the same
  // order as in `known`.
  const cards = new Map(rest.skuInfo.map((card) => [card.sku.join(), card]))
  // Going through `known` refuses a form that lacks a SKU, while a card for an unknown one is
  // passed over.
  const skus = known.map((sku) => {
    const told = cards.get(sku.sku.join())
    if (!told) throw new Refusal('商品规格已变更，请重新选择商品')
    // Zero is accepted only where `stockBefore` is 0 too, so a SKU that had sold out doesn't block
    // the form.
    if (!told.stock && told.stockBefore !== 0) throw new Refusal('库存不能小于1')
    return { ...sku, stock: stockNow(told, sku.stock), img: told.img }
  })
  return {
    cashback: cashbackProportion,
    one: oneDistributionProportion,
    two: twoDistributionProportion,
    days: rest.assembleEndTime,
    skus,
  }
}

const stockIn = (skus: readonly Pick<StoredSku, 'sku' | 'stock' | 'img'>[]) =>
  JSON.stringify(plain(skus).map(({ sku, stock, img }) => [sku, stock, img]))

answerUser(openAssemble, (fields, user) => {
  if (hindranceOf(user) !== -1) throw new Refusal('请先开通会员并上架店铺商品')
  const item = goodsFor(fields.goodsId)
  ownShop(user, item.shopId)
  const { skus, ...told } = filledIn(fields, plain(item.skus))
  // `isOver` is among the terms so that an assemble that has ended doesn't pass for this one, and
  // the same form opens a new one.
  const terms = { ...told, userId: user.id, goodsId: item.id, isOver: false }
  // Comes before the stock check, because `every` is true of an empty list and would report the
  // item as sold out.
  if (!skus.length) throw new Refusal('该商品没有规格，无法开团')
  if (skus.every(({ stock }) => !stock)) throw new Refusal('商品已售罄，请先填写库存')
  // Somebody whose answer was lost opens it once more.
  const isOpen = (other: StoredAssemble) => readsLike(other, terms) && stockIn(other.skus) === stockIn(skus)
  if (assembles.where('goodsId', item.id).some(isOpen)) return
  // A piece costs here what the shop sells it for.
  const cards = skus.map((sku) => ({ ...sku, originalPrice: sku.preferentialPrice }))
  assembles.add({ ...terms, ...withIds(item.skuProperty, cards), salesNum: 0 })
})

function owned(assemble: StoredAssemble, user: User) {
  if (assemble.userId !== user.id) throw new Refusal('只能编辑自己的拼团')
  return assemble
}

answerUser(editAssemble, (fields, user) => {
  const assemble = owned(assembleFor(fields.assembleMetaId, user), user)
  // Works on the assemble's own SKUs, so later changes to the shop's item don't enter. `filledIn`
  // throws before anything is assigned, which leaves the assemble unchanged when a form is
  // refused.
  Object.assign(assemble, filledIn(fields, plain(assemble.skus)))
})

// Whoever heard no answer takes it down once more.
answerUser(shelfAssemble, ({ assembleMetaId }, user) => endAssemble(owned(assembles.existing(assembleMetaId), user)))

answer(getAssembleInfo, ({ assembleMetaId }, viewer) => {
  const nowAssembleInfoList = formingTeams(Number(assembleMetaId)).map((team): FormingTeam => {
    const orders = ordersIn(team)
    // The first order stands for the team, which must therefore have at least one.
    const { face, name } = users.existing(orders[0].userId)
    const own = orders.find(({ userId }) => userId === viewer?.id)
    return {
      id: team.id,
      face,
      name,
      assembleUserNum: teamSize,
      lackUserNum: teamSize - orders.length,
      countDownTime: countdown(team.until - now()),
      isMeAssemble: own ? 1 : 0,
      orderNum: own?.orderNum,
    }
  })
  // Whoever has bought the last piece still looks for the other half of their team.
  const isWaiting = nowAssembleInfoList.some(({ isMeAssemble }) => isMeAssemble)
  const assemble = isWaiting ? assembles.existing(assembleMetaId) : assembleFor(assembleMetaId, viewer)
  return { ...wholeAssemble(assemble, viewer), nowAssembleInfoList }
})

answer(getMyLaunchAssembleList, ({ objUserId, toPage }, viewer) =>
  page(assemblesOf(objUserId, viewer), toPage, assembleItem),
)
answerUser(getMyPurchaseAssembleList, ({ toPage }, user) => {
  const bought = goodsOrders.where('userId', user.id).filter(({ payTime, assemble }) => payTime && assemble)
  // `filter` has made a new array, so reversing it leaves the table alone. The set keeps the first
  // of each id: orders for 3, 5, 3, 7 give 7, 3, 5.
  const ids = [...new Set(bought.reverse().map(({ assemble }) => assemble!.id))]
  return page(withGoods(ids), toPage, assembleItem)
})

answerUser(editCollectionAssemble, (fields, user) =>
  collectedAssembles.edit(assembles.existing(fields.assembleMetaId), user, fields),
)
answerUser(getAssembleCollectionList, ({ toPage }, user) =>
  page(withGoods(collectedAssembles.of(user)), toPage, assembleItem),
)

sell(
  saveAssembleGoodsOrder,
  goodsOrders,
  6,
  {
    assembleMetaId: is.id,
    goodsSkuId: is.id,
    expressId: is.id,
    payType: is.oneOf([0]),
    num: is.whole('数量', 1, 9999),
    type: is.oneOf([0, 1, 2]),
    message: is.optional(is.text('留言', 500)),
    assembleGroupMetaId: is.optional(is.id, 0),
    liveId: is.optional(is.id, 0),
    shareUserId: is.optional(is.id, 0),
  },
  ({ assembleMetaId, goodsSkuId, type, message: note, assembleGroupMetaId: teamId, ...terms }, user) => {
    const assemble = assembleFor(assembleMetaId)
    const sku = skuIn(assemble, goodsSkuId)
    if (!sku || sku.stock < terms.num) throw new Refusal('库存不足')
    const team = teams.get(teamId)
    // Only type 2 joins a team. A team of another assemble is handed to `barTo` as none at all.
    const bar = type === 2 && barTo(team?.assembleId === assemble.id ? team : undefined, user.id)
    if (bar) throw new Refusal(bar)
    const item = goodsFor(assemble.goodsId)
    if (item.shopId === 1) throw new Refusal('该商品不支持购买')
    // Every type pays `originalPrice`, which `openAssemble` set to the shop's price.
    const order = orderOf({ item, sku, price: sku.originalPrice }, terms, user)
    // Taken off last, when nothing here can refuse the order any more.
    sku.stock -= terms.num
    const { id, cashback, one, two } = assemble
    // The percentages are copied, so a later `editAssemble` changes nothing in this order.
    return {
      ...order,
      source: 'assemble',
      assemble: { id, type, teamId: type === 2 ? teamId : 0, cashback, one, two, note },
    }
  },
)

/** Whoever has a link to a team may see it; what somebody bought alone is their own business. */
answer(getAssembleOrderStatusAndInfo, ({ orderNum }, viewer) => {
  const [order] = goodsOrders.where('orderNum', orderNum)
  if (!order?.assemble) throw new Refusal('订单不存在')
  if ([0, 9, 10].includes(order.status)) throw new Refusal('订单未支付')
  const team = teamOf(order)
  if (!team && order.userId !== viewer?.id) throw new Refusal('订单不存在')
  const assemble = assembles.existing(order.assemble.id)
  // An order without a team stands alone here so that `own` can be found, while `members` stays
  // empty and no face or missing buyer is shown.
  const orders = team ? ordersIn(team) : [order]
  const members = (team ? orders : []).map(({ userId }) => ({ face: users.existing(userId).face }))
  const own = orders.find(({ userId }) => userId === viewer?.id)
  // The item may be gone from the shop; the order has kept its title and picture.
  const { title, coverImage } = goods.get(order.goodsId) ?? { title: order.title, coverImage: order.cover }
  const { sharePrice: _, ...prices } = headline(assemble)
  // Without a team the status is 2. The countdown is there only while a team's status is 0, as
  // spreading `false` adds nothing. The cashback is worked out from the viewer's own order; anyone
  // else sees the preferential price in its place.
  return {
    status: team?.status ?? 2,
    lackUserNum: team ? teamSize - members.length : 0,
    ...(team?.status === 0 && { countDownTime: countdown(team.until - now()) }),
    assembleUserInfoList: members,
    assembleMetaId: assemble.id,
    assembleGroupMetaId: team?.id ?? 0,
    face: members[0]?.face ?? '',
    userId: order.userId,
    shopUserId: assemble.userId,
    title,
    coverImage,
    ...prices,
    cashback: own ? toYuan(cashbackOf(own)) : prices.preferentialPrice,
    oneDistributionProportion: assemble.one,
  }
})
