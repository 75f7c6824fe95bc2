/*
 * Turns a stored order into the record that calls answer with: amounts become yuan, times become
 * text, and the shop's name and logo are looked up. An order holds one kind of goods, so its list
 * has a single line, which shares the order's id.
 */
import type { GoodsOrder, GoodsOrderItem } from '@/api/records/order'
import { toYuan } from '@/lib/money'
import { goods } from '../goods-service/goods'
import { shops } from '../shop-service/shops'
import { countdown, dateTime } from '../time'
import { now } from '../world'
import { sellers } from './goodsOrders'
import { salesIn, totalOf, type GoodsOrderRecord } from './goodsPurchase'
import { refundMark } from './refundCases'

/** As both sides get it. */
export function shownOrder(order: GoodsOrderRecord): GoodsOrder {
  const { id, orderNum, createTime, status, payType, payChannels, isOnline, takeWay, shopId, vipLevel, parcel } = order
  const { shopName, logo, userId: shopUserId } = shops.existing(shopId)
  const { goodsId, title, cover, attributesDesc, goodsNum, goodsPrice, refundNum, uesrName, phone, address } = order
  // Title, cover and price come from the order itself; `salesNum` alone is looked up in the goods,
  // and is 0 if they are gone. `status` here is the refund's mark, not the order's status.
  const line: GoodsOrderItem = {
    goodsOrderItemId: id,
    goodsId,
    title,
    cover,
    attributesDesc,
    goodsNum,
    goodsPrice: toYuan(goodsPrice),
    totalPrice: toYuan(salesIn(order)),
    salesNum: goods.get(goodsId)?.salesNum ?? 0,
    refundNum,
    status: refundMark(order),
  }
  // The spreads come last, so what `shown` returns replaces fields of the same name above it.
  // Spreading undefined or `false` adds nothing: `countDownTime` exists at status 0 only.
  return {
    id,
    orderNum,
    createTime: dateTime(createTime),
    status,
    payType,
    payChannels,
    takeWay,
    vipLevel,
    serviceAmbient: isOnline ? 'online' : 'test',
    orderSource: 0,
    shopId,
    shopName,
    logo,
    shopUserId,
    uesrName,
    phone,
    address,
    payAmount: toYuan(totalOf(order)),
    expressFee: toYuan(order.expressFee),
    goodsTotalAmount: line.totalPrice,
    goodsItemList: [line],
    ...parcel,
    ...sellers[order.source].shown?.(order),
    ...(status === 0 && { countDownTime: countdown(order.until - now()) }),
  }
}
