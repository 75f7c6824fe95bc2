/*
 * Lets buyers and shops handle returns: it checks who asks and what they send, then leaves the
 * moves of a case to refundCases. Calls about one case find it through caseFor, which decides
 * which side may act. The details, lists and counts are put together from the case and its order,
 * since a case holds only the order's id. The lists also contain orders that were never shipped,
 * which have no case at all.
 */
import {
  addGoodsOrderRefundExpressInfo,
  agreeGoodsOrderRefund,
  applyGoodsRefund,
  cancelGoodsOrderRefund,
  confirmGoodsOrderRefund,
  getAfterSaleOrderList,
  getAfterSaleOrderNum,
  getGoodsOrderRefundInfo,
  getRefundReasonList,
  getUserAfterSaleOrderList,
  refuseGoodsOrderRefund,
  updateGoodsOrderRefundExpressInfo,
} from '@/api/order-service'
import type { RefundStatus, RefundStep } from '@/api/records/order'
import type { Id } from '@/api/records/user'
import { toYuan } from '@/lib/money'
import { answerUser } from '../call'
import { checked, is } from '../checks'
import { page, Refusal, Reply } from '../reply'
import { ownShop, returnAddressOf, shops } from '../shop-service/shops'
import { countdown, dateTime } from '../time'
import { users, type User } from '../user-service/users'
import { now } from '../world'
import { goodsOrders, ownOrder } from './goodsOrders'
import { totalOf, type GoodsOrderRecord } from './goodsPurchase'
import { accept, apply, cancel, changeParcel, receive, refundCases, refuse, sendBack } from './refundCases'
import { parcelOf } from './shipping'

/**
 * Ids follow the position, from 1 to 7, and cases store them: 质量问题 is 2. Putting a new reason
 * anywhere but at the end would change what older cases show.
 */
const reasons = ['商品与描述不符', '质量问题', '少件/漏发', '发错货', '包装破损', '不喜欢/不想要', '其他'].map(
  (title, index) => ({ id: index + 1, title }),
)
answerUser(getRefundReasonList, () => reasons)

type Case = (typeof refundCases.rows)[number]
const orderOf = ({ orderId }: Case) => goodsOrders.existing(orderId)

answerUser(applyGoodsRefund, (fields, user) => {
  const order = ownOrder(user, fields.orderId)
  const { goodsOrderItemId, goodsOrderRefundReasonId, content, images } = checked(fields, {
    goodsOrderItemId: is.id,
    goodsOrderRefundReasonId: is.id,
    content: is.text('退款描述', 300),
    images: is.joined(is.file, 4),
  })
  // An order holds one kind of goods, so its item goes by the order's own id.
  if (goodsOrderItemId !== order.id) throw new Refusal('订单不存在')
  if (order.payType === 1) throw new Refusal('货到付款订单不支持在线退款')
  // This has to come before the check of refundNum, which the first application has already raised
  // to 1. Reason and description must match and the shop must not have answered yet; the images
  // aren't compared.
  const [sent] = refundCases.where('orderId', order.id)
  // The answer that told so was lost.
  if (sent?.step === 0 && sent.reasonId === goodsOrderRefundReasonId && sent.entries[0].content === content)
    return sent.id
  // refundNum doesn't go down when a case is refused or cancelled, so an order gets one
  // application in all.
  if (order.refundNum) throw new Refusal('该商品已申请过退款')
  if (!reasons.some(({ id }) => id === goodsOrderRefundReasonId)) throw new Refusal('请选择退款原因')
  if (content.length < 10) throw new Refusal('退款描述不得少于10个字')
  if (!images.length) throw new Refusal('请上传至少一张图片')
  return apply(order, goodsOrderRefundReasonId, content, images).id
})

/** A case for its buyer and for the shop, or for one side alone. */
function caseFor(user: User, id: Id, side?: 'buyer' | 'shop') {
  const refund = refundCases.existing(id)
  const { userId, shopId } = orderOf(refund)
  const sides = { buyer: userId === user.id, shop: shops.existing(shopId).userId === user.id }
  // With a side given, only that side passes; without one, either does. A stranger reads the same
  // words as for a case that doesn't exist.
  if (!(side ? sides[side] : sides.buyer || sides.shop)) throw new Refusal('该售后单不存在')
  return refund
}

const goodsIn = (order: GoodsOrderRecord) => {
  const { title, cover, attributesDesc, goodsNum } = order
  // The postage is included: two pieces at 1990 cents with 500 for postage show as 44.8 yuan. A
  // refund returns the price without it.
  return { title, cover, attributesDesc, goodsNum, payAmount: toYuan(totalOf(order)) }
}

answerUser(getGoodsOrderRefundInfo, ({ goodsOrderRefundId }, user) => {
  const refund = caseFor(user, goodsOrderRefundId)
  const order = orderOf(refund)
  const { step, until, entries, images, reasonId } = refund
  // When `until` is 0, spreading it adds nothing, so a case without a deadline has no
  // countDownTime. The first entry is the application itself; it alone shows the images and the
  // reason, and later entries leave both blank.
  return {
    personalStatus: step,
    shopStatus: step,
    userCover: users.existing(order.userId).face,
    ...(until && { countDownTime: countdown(until - now()) }),
    userAfterSaleOrderListVo: { ...goodsIn(order), orderNum: order.orderNum, payTime: dateTime(order.payTime) },
    goodsOrderRefundRecordList: entries.map(({ id, status, content, time }, place) => ({
      id,
      status,
      content,
      createTime: dateTime(time),
      images: place ? '' : images.join(','),
      goodsOrderRefundReasonTitle: place ? '' : reasons.find((reason) => reason.id === reasonId)!.title,
    })),
  }
})

/**
 * Also the answer to a step taken twice: accept, refuse, cancel and receive do nothing when the
 * case is already where they lead, and sendBack then only replaces the parcel.
 */
const done = new Reply(null, { message: '操作成功' })

answerUser(cancelGoodsOrderRefund, ({ goodsOrderRefundId }, user) => {
  cancel(caseFor(user, goodsOrderRefundId, 'buyer'))
  return done
})
answerUser(agreeGoodsOrderRefund, ({ goodsOrderRefundId }, user) => {
  const refund = caseFor(user, goodsOrderRefundId, 'shop')
  // accept writes this address into the case, where the buyer reads where to send the goods.
  if (!returnAddressOf(shops.existing(orderOf(refund).shopId))) throw new Refusal('请先完善店铺的退货地址')
  accept(refund)
  return done
})
answerUser(refuseGoodsOrderRefund, (fields, user) => {
  const { content } = checked(fields, { content: is.optional(is.text('原因', 200)) })
  refuse(caseFor(user, fields.goodsOrderRefundId, 'shop'), content)
  return done
})
answerUser(confirmGoodsOrderRefund, ({ goodsOrderRefundId }, user) => {
  receive(caseFor(user, goodsOrderRefundId, 'shop'))
  return done
})
answerUser(addGoodsOrderRefundExpressInfo, (fields, user) => {
  sendBack(caseFor(user, fields.goodsOrderRefundId, 'buyer'), parcelOf(fields))
  return done
})
// Works only while the goods are on their way back, at step 2; the entry of the first parcel is
// overwritten and no new one is added.
answerUser(updateGoodsOrderRefundExpressInfo, (fields, user) => {
  changeParcel(caseFor(user, fields.goodsOrderRefundId, 'buyer'), parcelOf(fields))
  return done
})

/**
 * Steps 0 to 2 are still open and look alike here; 3 is paid back, 4 refused, 5 cancelled. The
 * statuses 5 and 6 come from afterSales alone.
 */
const statuses: Record<RefundStep, RefundStatus> = { 0: 0, 1: 0, 2: 0, 3: 1, 4: 2, 5: 3 }

interface AfterSale {
  id: number
  order: GoodsOrderRecord
  refundStatus: RefundStatus
  step: RefundStep
  time: number
}

/** The cases of these orders, and those that were to be shipped and weren't, the latest first. */
function afterSales(belongs: (order: GoodsOrderRecord) => boolean): AfterSale[] {
  const cases = refundCases.rows.flatMap((refund) => {
    const order = orderOf(refund)
    const { id, step, entries } = refund
    return belongs(order) ? { id, order, step, refundStatus: statuses[step], time: entries[0].time } : []
  })
  // Orders paid on delivery have no payTime, so payType lets them in; an order that simply wasn't
  // paid stays out. Order 12 gets the id -12, which can't be mistaken for a case, and step 3 puts
  // it among the ended ones.
  const late = goodsOrders.rows
    .filter((order) => order.status === 11 && (order.payTime || order.payType) && belongs(order))
    // Nothing stands behind these rows: their ids only tell them apart.
    .map((order): AfterSale => ({
      id: -order.id,
      order,
      step: 3,
      time: order.until,
      refundStatus: order.payType ? 6 : 5,
    }))
  // The sort is stable, so reversing first decides ties: of two rows with the same time, the one
  // further down comes first.
  return [...cases, ...late].reverse().sort((a, b) => b.time - a.time)
}

answerUser(getUserAfterSaleOrderList, ({ toPage }, user) =>
  page(
    afterSales(({ userId }) => userId === user.id),
    toPage,
    ({ id, order, refundStatus, step }) => {
      const { shopName, logo: shopLogo } = shops.existing(order.shopId)
      return {
        id,
        refundStatus,
        personalStatus: step,
        shopId: order.shopId,
        shopName,
        shopLogo,
        ...goodsIn(order),
        goodsPrice: toYuan(order.goodsPrice),
      }
    },
  ),
)

/**
 * The place in this list is the `type` the shop asks for: waiting for its answer, under way,
 * ended. Type 1 shows steps 1 and 2; a type without a tab gives an empty list.
 */
const tabs: RefundStep[][] = [[0], [1, 2], [3, 4, 5]]

answerUser(getAfterSaleOrderList, ({ shopId, type, toPage }, user) => {
  const shop = ownShop(user, shopId)
  const rows = afterSales((order) => order.shopId === shop.id).filter(({ step }) => tabs[Number(type)]?.includes(step))
  // Orders paid on delivery have payTime 0, so the time of the order is shown instead.
  return page(rows, toPage, ({ id, order, refundStatus }) => ({
    id,
    refundStatus,
    payType: order.payType,
    createTime: dateTime(order.createTime),
    ...goodsIn(order),
    payTime: dateTime(order.payTime || order.createTime),
  }))
})

answerUser(getAfterSaleOrderNum, ({ shopId }, user) => {
  const shop = ownShop(user, shopId)
  const open = refundCases.rows.filter((refund) => orderOf(refund).shopId === shop.id)
  // The first two numbers count cases that wait for the shop: to be answered, and to be received
  // back. The third counts orders, whether or not they have a case.
  return {
    pendingNum: open.filter(({ step }) => step === 0).length,
    toBeReceivedNum: open.filter(({ step }) => step === 2).length,
    toBeDeliveredNum: goodsOrders.where('shopId', shop.id).filter(({ status }) => status === 1).length,
  }
})
