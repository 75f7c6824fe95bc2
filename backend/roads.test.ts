/*
 * Plays whole stories through the calls of several services and checks what the other people in
 * them see, are told and earn. Each test starts from the same shop, community and merchants at a
 * fixed time; helpers register people, buy and read wallets, and the tables are read directly for
 * what no call tells, such as a texted code. The share of a sale is at first still to come, and is
 * there once the clock has been moved far enough. So the order of sales, refunds and clock moves
 * decides the amounts.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import {
  activityEnroll,
  activityInspectTicket,
  getActivityEnrollInfo,
  getActivityInfo,
  getParticipationTicketInfo,
  releaseActivity,
  setPromotionSetInfo,
} from '@/api/activity-service'
import {
  addAlbumPhoto,
  addEmpowerPersonnel,
  createAlbum,
  getAlbumAppreciateInfo,
  getFaceSearchPhotoList,
  getMyAlbumList,
} from '@/api/album-service'
import {
  addDispatch,
  getDispatchList,
  getDispatchOrderTakingList,
  orderTakingEnroll,
  orderTakUse,
  saveUserOrderTakingCaseInfo,
} from '@/api/bespoke-service'
import { applyJoinCircle } from '@/api/circle-service'
import {
  createLiveNotice,
  endLive,
  getAnchorEndLiveStatistics,
  startLive,
  subscribeLiveNotice,
} from '@/api/live-service'
import {
  addGoodsOrderRefundExpressInfo,
  addShippingAddress,
  agreeGoodsOrderRefund,
  applyGoodsRefund,
  callWxXcxOrAlipayOrderPay,
  confirmGoodsOrderRefund,
  confirmReceivingGoods,
  deliverGoods,
  getOrderToken,
  getShippingAddressList,
  orderEvaluate,
  saveAlbumAppreciateOrder,
  saveGoodsOrder,
  saveVipOrder,
  saveVipOrderNew,
} from '@/api/order-service'
import { getCode } from '@/api/push-service'
import type { EnrollField } from '@/api/records/activity'
import type { OrderRef, OrderTokenType, Purchase } from '@/api/records/order'
import type { Call } from '@/api/service'
import {
  applyStaff,
  examineStaffApply,
  getShopTeamList,
  getStaffApplyList,
  getStaffManagementInfo,
  openShop,
} from '@/api/shop-service'
import {
  agreeExchangeCard,
  applyCardExchange,
  applyWithdrawal,
  editPhone,
  editUserInfo,
  getMyContactsList,
  getMyWalletInfo,
  getPersonalCenterInfo,
  registerOrSetPassword,
  seeUserCard,
  wxXcxLogin,
} from '@/api/user-service'
import { actions } from './backstage'
import { circles, enter } from './circle-service/circles'
import { gifts } from './goods-service/gifts'
import { goods } from './goods-service/goods'
import { refunds } from './order-service/orders'
import { merchants } from './pay-service/merchants'
import { texts } from './push-service/smsCodes'
import * as pushes from './pushes'
import { newShop } from './shop-service/shops'
import { caller } from './testCaller'
import { dateTime, timeOf } from './time'
import { users } from './user-service/users'
import { day, hour, moveClock, now } from './world'
import { openTestWorld } from './worlds'
import { eventPhotos } from './worlds/eventPhotos'
import { putOnSale } from './worlds/goods'

/** Roads that cross the areas: what people do in one of them shows up in the others, to the cent. */

const picture = 'http://phone.test/bucket/demo/photos/coffee.jpg'
const parcel = { expressCollectionId: 1, expressNum: 'SF1390275588642' }

/** Somebody with a phone, for whom every call has to work. */
function person(phone?: string) {
  const ask = caller(phone)
  return async <Fields, Data>(call: Call<Fields, Data>, fields: Fields) => {
    const answer = await ask(call, fields)
    // Any code but 0 fails the test here, with the URL of the call as the message. Where a refusal
    // is what a test expects, it has to use `caller` itself, as the sign-in by WeChat does below.
    expect(answer, call.url).toMatchObject({ code: 0 })
    return answer.data
  }
}
type Person = ReturnType<typeof person>

let owner: Person
let manager: Person
let clerk: Person
let guest: Person

/** A shop with its staff, a community of theirs, and a guest. Whoever sells or works has shown their papers. */
beforeEach(() => {
  // The fixed start makes the dates of a story fit together: the activity further down begins one
  // day later, on the 2nd of June, which is the day written on its album.
  openTestWorld('staff', timeOf('2026-06-01 10:00'))
  ;[owner, manager, clerk, guest] = [1, 2, 3, 4].map((last) => person(`1380000000${last}`))
  const circle = circles.add({ id: 3001, title: '茶山行', circleIntroduce: '一起去茶山', ownerId: 1001 })
  // Users 1001 to 1004 are the phones that end in 1 to 4. The owner enters with a 1 as the last
  // argument, the manager and the clerk with a 2; the guest stays outside.
  for (const userId of [1001, 1002, 1003]) enter(circle, users.existing(userId), 0, userId === 1001 ? 1 : 2)
  const account = {
    openBank: '招商银行',
    settleAccountNo: '6214830000001234',
    contactPhone: '',
    certNo: '',
    company: '',
  }
  for (const userId of [1001, 1002])
    merchants.add({ ...account, userId, merchantType: 3, status: 2, holder: '本人', papers: {}, openTime: now() })
})

/**
 * The spy records and still lets the call go on. It notes a message as soon as `pushToUser` is
 * called, although the sending waits until the call is through.
 */
const push = vi.spyOn(pushes, 'pushToUser')
/** What people were told since the last look. */
function news() {
  const told = push.mock.calls.map(([userId, { title }]) => `${userId} ${title}`)
  // Clearing makes each look begin where the last one ended. A test that doesn't care for earlier
  // messages calls `news()` and drops the result, and so does `afterEach`, or they would turn up
  // in the next test.
  push.mockClear()
  return told
}
afterEach(news)

/** What is there, and what is still to come. */
async function purse(who: Person) {
  // These amounts are in yuan, while the tables count in cents: a price of 39,800 there is 398.00
  // here.
  const { totalAmount, toBeSettledAmount } = await who(getMyWalletInfo, undefined)
  return [totalAmount, toBeSettledAmount]
}

/** Somebody new, by a link of this user's. */
async function register(phone: string, name: string, recommendUserId: number) {
  const stranger = person()
  await stranger(getCode, { phone, type: 0 })
  // The last row is the text that `getCode` has just added. Another request for a code between the
  // two lines would put a different one there.
  const proof = { phone, code: texts.rows.at(-1)!.code, password: 'orlimo123', type: 0 } as const
  const device = { registerSource: 1, loginDevice: 'android' } as const
  const { id, face } = await stranger(registerOrSetPassword, { ...proof, ...device, recommendUserId })
  const newcomer = person(phone)
  await newcomer(editUserInfo, { face, name: encodeURI(name), cardBackgroundId: 21, job: '店主' })
  const place = { province: '浙江省', city: '杭州市', area: '西湖区', address: '文三路 1 号' }
  // `chosen` takes the first address of the buyer's list. Without this one the list of a newcomer
  // would be empty, and taking an id from it would throw.
  await newcomer(addShippingAddress, { ...place, id: '', userName: name, phone, isDefault: 1 })
  return { id, newcomer }
}

/**
 * The token comes first, as the order has to carry it, and the payment last, as it needs the
 * reference of the saved order. Saving is left to the test, because each kind of order has a call
 * and fields of its own. The type goes with that call: here 0 for memberships, 2 for goods and 9
 * for the thanks to an album.
 */
async function buy(buyer: Person, type: OrderTokenType, save: (order: Purchase) => Promise<OrderRef>) {
  const orderToken = await buyer(getOrderToken, { type })
  const order = await save({ orderToken, payChannels: 'xcx' })
  await buyer(callWxXcxOrAlipayOrderPay, order)
  return order
}

/** One kind of these goods, to the buyer's own address. */
async function chosen(buyer: Person, goodsId: number) {
  const [{ id: expressId }] = await buyer(getShippingAddressList, undefined)
  return { goodsId, goodsSkuId: goods.existing(goodsId).skus[0].id, expressId }
}

test('a stranger comes by a card, becomes a contact and a member; the friend’s share waits, and is paid out', async () => {
  newShop({ id: 1, userId: 1002, shopName: 'Orlimo 优选', logo: picture, takeAddress: '杭州市' })
  const prices = { preferentialPrice: 39_800, originalPrice: 49_800 }
  putOnSale({ ...prices, id: 5000, shopId: 1, title: '会员礼遇', coverImage: picture })
  // The gift bears the id of its goods, 5000, and the level that the buyer has after paying for
  // it, 1.
  gifts.add({ id: 5000, vipLevel: 1 })

  await person()(seeUserCard, { seeUserId: 1001 })
  const { id, newcomer } = await register('13900000001', '乔安', 1001)
  await newcomer(applyCardExchange, { exchangeUserId: 1001 })
  await owner(agreeExchangeCard, { ids: String(id) })
  // The first message comes from registering by the link, the second from the request for an
  // exchange, the third from the agreement to it.
  expect(news()).toEqual(['1001 新的人脉', '1001 交换名片', `${id} 新的人脉`])
  expect(await owner(getMyContactsList, { key: '', toPage: 1 })).toMatchObject([{ userId: id, cardExchangeStatus: 1 }])
  // Members earn twice the points.
  expect(await owner(getPersonalCenterInfo, undefined)).toMatchObject({ myContactsListNum: 1, integral: 20 })

  const gift = await chosen(newcomer, 5000)
  const order = await buy(newcomer, 0, (purchase) => newcomer(saveVipOrder, { ...purchase, ...gift }))
  expect(await newcomer(getPersonalCenterInfo, undefined)).toMatchObject({ vipLevel: 1, toBeDeliveredNum: 1 })
  expect(await owner(getPersonalCenterInfo, undefined)).toMatchObject({ myInvitaitionVipUserNum: 1 })
  // Of the 398.00, a fifth goes to the owner, who brought the buyer, and the rest to the manager,
  // whose shop sells: 79.60 and 318.40. Both are still to come, as the parcel hasn't even been
  // sent.
  expect([await purse(owner), await purse(manager)]).toEqual([
    [0, 79.6],
    [0, 318.4],
  ])

  await manager(deliverGoods, { ...order, ...parcel, takeWay: 0 })
  await newcomer(confirmReceivingGoods, order)
  // One hour beyond the seven days after receipt, so the share has moved from the second number of
  // the purse to the first.
  moveClock(now() + 7 * day + hour)
  expect(await purse(owner)).toEqual([79.6, 0])
  await owner(applyWithdrawal, { account: 3, amount: '79.6' })
  const [{ withdrawalId, payout }] = actions.get('withdrawals')!.run({}) as { withdrawalId: string; payout: number }[]
  // Drops what was told up to here, so that the next look holds the payout alone. Of the 79.60
  // asked for, 78.60 is paid out, yet the whole amount leaves the wallet.
  news()
  actions.get('withdrawal')!.run({ withdrawalId, answer: '同意' })
  expect([payout, news(), await purse(owner)]).toEqual([78.6, ['1001 提现已打款'], [0, 0]])
})

test('a live is announced and sells; the clerk who brought a viewer earns, but not by what goes back', async () => {
  const notice = { circleId: 3001, title: '今晚试新茶' }
  const liveNoticeId = await owner(createLiveNotice, { ...notice, startTime: dateTime(now() + hour) })
  await guest(subscribeLiveNotice, { id: liveNoticeId })
  const switches = { isComment: 0, isVideotape: 0, isMuted: 0, isRecording: 0, isRecordVideo: 0 } as const
  const goodsList = JSON.stringify([{ id: 200101 }])
  const setup = { ...notice, ...switches, isConnectMicrophone: 0, cover: picture, liveNoticeId, goodsList } as const
  const { liveId } = await owner(startLive, setup)
  // The live was started with the id of its notice, and that ties it to the guest who subscribed.
  expect(news()).toEqual(['1004 你预约的直播开始了'])

  const { id, newcomer } = await register('13900000001', '乔安', 1003)
  await newcomer(applyJoinCircle, { circleId: 3001, importUserId: 1003, liveId })
  // The id of the live goes along with joining and with buying, so that both count in the figures
  // at its end.
  const tea = { ...(await chosen(newcomer, 200101)), payType: 0, liveId, shareUserId: 1003 } as const
  const order = (num: number) => buy(newcomer, 2, (purchase) => newcomer(saveGoodsOrder, { ...purchase, ...tea, num }))
  const [kept, returned] = [await order(2), await order(1)]
  await owner(endLive, { liveId })
  // Three pieces at 99.90 and two postages of 8.00 make 315.70. Nothing has gone back yet at this
  // point.
  expect(await owner(getAnchorEndLiveStatistics, { liveId })).toMatchObject({
    joinCircleNum: 1,
    goodsSaleAmount: 315.7,
    inviteJoinCircleRankingList: [{ userName: '陈小满', inviteNum: 1 }],
  })

  for (const { orderId } of [kept, returned]) {
    await owner(deliverGoods, { orderId, ...parcel, takeWay: 0 })
    await newcomer(confirmReceivingGoods, { orderId })
  }
  // The id of the order serves as the id of its item too, here and in the refund below.
  const review = { goodsOrderItemId: kept.orderId, starRating: 5, content: encodeURI('很好喝'), enclosures: [] }
  await newcomer(orderEvaluate, { orderId: kept.orderId, appraiseItems: JSON.stringify([review]) })
  news()
  const reason = { goodsOrderRefundReasonId: 6, content: '收到以后发现和想的不一样', images: picture }
  const item = { orderId: returned.orderId, goodsOrderItemId: returned.orderId }
  const goodsOrderRefundId = await newcomer(applyGoodsRefund, { ...item, ...reason })
  await owner(agreeGoodsOrderRefund, { goodsOrderRefundId })
  await newcomer(addGoodsOrderRefundExpressInfo, { goodsOrderRefundId, ...parcel })
  await owner(confirmGoodsOrderRefund, { goodsOrderRefundId })
  // Time runs for each of them in turn.
  expect(news()).toEqual([1001, id, 1001, id].map((userId) => `${userId} 退款售后`))
  // One piece in cents. Its postage of 8.00 isn't refunded, so it turns up in the owner's purse at
  // the end.
  expect(refunds.rows.map(({ amount }) => amount)).toEqual([9990])

  // Shares are counted on the 199.80 of the two pieces that were kept: 8% or 15.98 for the clerk,
  // 5% or 9.99 for the manager. The owner has the rest of 215.80, which is 189.83. Postage bears
  // no share, and the piece that went back earns none either.
  moveClock(now() + 7 * day + hour)
  // Two pieces with their postage, and the postage of what went back: 207.80 and 8.00.
  expect([await purse(owner), await purse(manager), await purse(clerk)]).toEqual([
    [189.83, 0],
    [9.99, 0],
    [15.98, 0],
  ])
})

test('an activity sells places through promoters; at the door, tickets; in its album, a guest finds herself', async () => {
  const unanswered = { value: '', radioValue: '', checkValue: [], url: [] }
  const question = { ...unanswered, required: true, disabled: true, checkArr: [], photoNum: 0 }
  const activityId = await owner(releaseActivity, {
    posterImg: picture,
    title: '夏夜茶会',
    organizer: '岚山茶业',
    activityType: 6,
    activityIntroduction: '一起喝茶',
    activityInfoContent: [],
    startTime: dateTime(now() + day),
    endTime: dateTime(now() + day + 3 * hour),
    endEnrollTime: dateTime(now() + day),
    contactsUserId: '1001,1003',
    address: '龙井路 88 号',
    longitude: '120.1',
    latitude: '30.2',
    activityLocation: '二楼',
    activityThemeStyleId: '1',
    activityMusicId: '',
    userEnrollInfo: [
      { ...question, title: '姓名', type: '0' },
      { ...question, title: '手机', type: '5' },
    ],
    enrollNumberNum: '',
    enrollCostInfo: { costTitle: '普通票', type: 1, price: '99.90', isDiscount: 0 },
    isSupportRefund: 1,
    isJoinCard: 1,
    circleId: 3001,
    goodsJoinJson: [{ type: 0, objId: 200101 }],
  })
  const rewards = { viewFreeStatus: 0, viewFreeNum: 0, inviteEnrollStatus: 0, inviteEnrollNum: 0 } as const
  await owner(setPromotionSetInfo, { activityId, ...rewards, cashbackStatus: 1, cashbackRatio: 10 })
  expect(await guest(getActivityInfo, { activityId, recommendUserId: 1002 })).toMatchObject({
    circleInfo: { circleName: '茶山行' },
    goodsInfoList: [{ id: 200101 }],
    cashbackRatio: 10,
  })

  const asked = JSON.parse((await guest(getActivityEnrollInfo, { activityId })).userEnrollInfo!) as EnrollField[]
  // The form arrives as JSON and goes back as the same fields, each with its value filled in by
  // position: the name first, then the phone number.
  const userEnrollInfo = asked.map((field, place) => ({ ...field, value: ['白芷', '13800000004'][place] }))
  const place = { activityId, userEnrollInfo, recommendUserId: 1002, payChannels: 'wx' } as const
  // Enrolling gives the order number itself, so this payment doesn't go through `buy`, which would
  // begin with a token.
  await guest(callWxXcxOrAlipayOrderPay, { orderNum: (await guest(activityEnroll, place))! })
  expect(news()).toEqual(['1003 活动通知', '1001 您的活动有新的报名'])
  const ticket = await clerk(getParticipationTicketInfo, { activityId, objUserId: 1004 })
  // The answer has more than one shape. This check narrows it to the one with `enrollId`, and ends
  // the story if the clerk, who is one of the activity's contacts, gets another.
  if (!('enrollId' in ticket)) throw new Error('The door doesn’t see the ticket.')
  await clerk(activityInspectTicket, { activityId, enrollId: ticket.enrollId })

  const evening = { startTime: dateTime(now() + day), endTime: dateTime(now() + day + 3 * hour) }
  const where = { cityName: '杭州市', provinceName: '浙江省', address: '龙井路 88 号', seatNum: 1 }
  const job = {
    demandType: 3,
    title: '茶会跟拍',
    describeContent: '当晚上传',
    budgetStart: '300',
    budgetEnd: '800',
  } as const
  await owner(addDispatch, { ...job, ...where, ...evening })
  const [{ id: dispatchId }] = await manager(getDispatchList, { toPage: 1, endStatus: 0, demandType: 0 })
  const offer = { great: '跟拍', caseContent: '拍过许多茶会', caseImg: picture, recommendReason: '准时' }
  await manager(saveUserOrderTakingCaseInfo, { ...offer, demandType: 3, quotationAmount: '500' })
  await manager(orderTakingEnroll, { id: dispatchId })
  // `userId` is whoever made the offer, here the manager. It is needed again below, where the
  // owner lets the same person add photos to the album.
  const [{ id, quotationAmount, userId }] = await owner(getDispatchOrderTakingList, { id: dispatchId, toPage: 1 })
  await owner(orderTakUse, { id, dispatchId, quotationAmount })
  expect(news()).toEqual(['1001 有新的报名', '1002 您被选中了'])

  const look = { coverImg: picture, skinId: 1, startPageStatus: 0, privacyStatus: 0 } as const
  const about = { title: encodeURI('夏夜茶会'), describes: '当晚的照片', province: '浙江省', city: '杭州市', area: '' }
  await owner(createAlbum, { ...about, ...look, activityTime: '2026-06-02 00:00:00' })
  const [{ id: albumId }] = (await owner(getMyAlbumList, { toPage: 1 })).list
  await owner(addEmpowerPersonnel, { albumId, empowerPersonnelUserId: userId })
  users.existing(1004).face = 'bucket://demo/people/33.png'
  const photos = eventPhotos.slice(0, 4).map(({ url }) => ({ url, width: 3, height: 2, fileName: '', captureTime: '' }))
  await manager(addAlbumPhoto, { id: albumId, groupId: 0, uploadSource: 1, photos: JSON.stringify(photos) })
  const portrait = { albumId, toPage: 1, url: picture }
  const found = async () => (await guest(getFaceSearchPhotoList, portrait)).photoList.map(({ url }) => url.slice(-6))
  // The photo may be found only some time after it was added, so the search is repeated until it
  // matches or the polling runs out of time. The last six characters of the address are enough to
  // tell the photos apart.
  await expect.poll(found).toEqual(['02.jpg'])
  await buy(guest, 9, (purchase) => guest(saveAlbumAppreciateOrder, { ...purchase, albumId, amount: '6.66' }))
  expect(await guest(getAlbumAppreciateInfo, { albumId })).toMatchObject({ myAppreciateAmount: 6.66 })

  // The thanks for the album are there at once, while the money for the ticket waits: 99.90 less
  // the promoter's tenth of 9.99 leaves 89.91. Two days later the activity is over, and 6.66 and
  // 89.91 make 96.57.
  expect([await purse(owner), await purse(manager)]).toEqual([
    [6.66, 89.91],
    [0, 9.99],
  ])
  moveClock(now() + 2 * day)
  expect([await purse(owner), await purse(manager)]).toEqual([
    [96.57, 0],
    [9.99, 0],
  ])
})

test('a shop manager becomes a member with a shop of her own: what is due comes, and her clerk goes on without her', async () => {
  // Within this test the name hides the imported table of goods; `chosen` stands outside and still
  // reads the table.
  const goods = { ...(await chosen(guest, 200101)), num: 1, payType: 0 } as const
  const sell = (shareUserId: number) =>
    buy(guest, 2, (purchase) => guest(saveGoodsOrder, { ...purchase, ...goods, shareUserId }))
  const orders = [await sell(1002), await sell(1003)]
  // One piece was sold by each of them. The manager's 14.99 comes from both sales, as she also has
  // a part in what the clerk sells; the clerk's 7.99 is 8% of a single 99.90.
  expect([await purse(manager), await purse(clerk)]).toEqual([
    [0, 14.99],
    [0, 7.99],
  ])

  await buy(manager, 0, (purchase) => manager(saveVipOrderNew, { ...purchase, level: 3 }))
  const place = { province: '浙江省', city: '杭州市', area: '西湖区', address: '文三路 1 号' }
  const contact = { userName: '周明远', phone: '13800000002', takeAddress: '文三路 1 号' }
  await manager(openShop, { ...place, ...contact, logo: picture, shopName: '远方影像', shopClassifyId: 1 })
  const { shopId = 0, ...center } = await manager(getPersonalCenterInfo, undefined)
  expect(center).toMatchObject({ vipLevel: 3, staffLevel: 0, subjectionShopId: 0, shopTeamId: 0 })
  expect(await owner(getShopTeamList, { shopId: 2001, toPage: 1, type: 1 })).toEqual([])
  await guest(applyStaff, { shopId })
  const [{ id }] = await manager(getStaffApplyList, { shopId, toPage: 1, status: 0 })
  await manager(examineStaffApply, { shopId, type: 0, applyIds: String(id) })
  expect(await manager(getStaffManagementInfo, { shopId })).toMatchObject({ shopName: '远方影像', staffNum: 1 })

  // The same two sales once more, now that she has left the shop. Neither brings her anything, so
  // she ends with the 14.99 from before, while the clerk gets another 7.99 and has 15.98. All four
  // orders are delivered only after this, so her old shares were still open when she left.
  orders.push(await sell(1002), await sell(1003))
  for (const order of orders) {
    await owner(deliverGoods, { ...order, ...parcel, takeWay: 0 })
    await guest(confirmReceivingGoods, order)
  }
  moveClock(now() + 7 * day + hour)
  expect([await purse(manager), await purse(clerk)]).toEqual([
    [14.99, 0],
    [15.98, 0],
  ])
})

test('a phone number changes hands: whoever has it now finds nothing of the one who had it', async () => {
  const order = { ...(await chosen(guest, 200101)), num: 1, payType: 0 } as const
  await buy(guest, 2, (purchase) => guest(saveGoodsOrder, { ...purchase, ...order }))
  const weChat = (phone: string) => actions.get('weChat')!.run({ phone }, true) as { code: string }
  const signIn = (phone: string) => caller()(wxXcxLogin, weChat(phone))
  actions.get('bindWeChat')!.run({ phone: '13800000004', weChat: '13800000004' })
  expect((await signIn('13800000004')).code).toBe(0)

  await guest(getCode, { phone: '13900000004', type: 4 })
  await guest(editPhone, { newPhone: '13900000004', code: texts.rows.at(-1)!.code })
  // The same WeChat account got in a moment ago. Now that the number has moved on, it is refused,
  // and so can't lead to whoever registers the number next.
  expect((await signIn('13800000004')).code).toBe(1010)
  const { newcomer } = await register('13800000004', '新机主', 0)
  // The paid order belongs to the account and not to the number: the new owner of the old number
  // has nothing to be delivered, and the guest still finds the one order under the new number.
  expect(await newcomer(getPersonalCenterInfo, undefined)).toMatchObject({ name: '新机主', toBeDeliveredNum: 0 })
  expect(await person('13900000004')(getPersonalCenterInfo, undefined)).toMatchObject({ toBeDeliveredNum: 1 })
})
