/*
 * Drives the community calls as an owner, a friend and a newcomer, and checks the answers' codes
 * along with what the tables hold afterwards. The world is opened anew before each test, and the
 * tests write out the callers' ids as 1001, 1002 and 1003. Paid entry runs in a fixed order: the
 * offer gives a token, the token saves an order, and the order is then paid.
 */
import { beforeEach, expect, test } from 'vitest'
import {
  addJoinAttributeInfo,
  addJoinAttributeList,
  applyJoinCircle,
  complaintCircle,
  createCardCircle,
  editCircle,
  editJoinAttributeList,
  examineCircleApply,
  getCircleApplyList,
  getCircleDetails,
  getJoinAttributeInfo,
  getJoinAttributeList,
  getJoinCardCircleInfo,
  signOutCircle,
  transferCircleGroupLeader,
} from '@/api/circle-service'
import { callWxXcxOrAlipayOrderPay, saveJoinCircleOrder } from '@/api/order-service'
import { seeUserCard } from '@/api/user-service'
import { actions } from '../backstage'
import { refunds } from '../order-service/orders'
import { caller, lastNews } from '../testCaller'
import { movePoints } from '../user-service/points'
import { hour, moveClock, now } from '../world'
import { openTestWorld } from '../worlds'
import { circles, memberIn, membersOf } from './circles'
import { joinOrders } from './joinOrders'

let owner: ReturnType<typeof caller>
let friend: ReturnType<typeof caller>
let newcomer: ReturnType<typeof caller>

beforeEach(() => {
  openTestWorld()
  owner = caller('13800000001')
  friend = caller('13800000002')
  newcomer = caller('13800000003')
})

async function found(price?: { joinMoney: number; percentMoney: number }) {
  // The number in the title is the count of communities before this one, so the first is “茶山行0”,
  // the name that the refund notices below expect.
  const texts = { title: `茶山行${circles.rows.length}`, circleIntroduce: '一起去茶山' }
  // A price makes it a paid community, joinType 4; without one anybody may enter at once, joinType
  // 1.
  await owner(createCardCircle, { ...texts, joinType: price ? 4 : 1, ...price })
  return circles.rows.at(-1)!
}

test('managers change the texts, the owner everything, members nothing', async () => {
  const circle = await found()
  const circleId = circle.id
  await friend(applyJoinCircle, { circleId })
  // A bare percent sign isn't valid URI encoding, so decodeURI would throw on this title; a
  // manager's change must pass all the same.
  const rename = { circleId, title: '茶山行 100%' }
  expect((await friend(editCircle, rename)).code).toBe(1)
  memberIn(circle, { id: 1002 })!.type = 3
  expect((await friend(editCircle, rename)).code).toBe(0)
  expect((await friend(editCircle, { circleId, title: '' })).message).toBe('社群名称不能为空')
  // The last change mixes a title, which a manager may change, with a switch that is the owner's:
  // one forbidden field refuses the whole edit.
  for (const change of [{ isShutupStatus: 1 }, { joinType: 3 }, { title: '改', isCardHome: 1 }] as const) {
    expect((await friend(editCircle, { circleId, ...change })).code).toBe(1)
    expect((await owner(editCircle, { circleId, ...change })).code).toBe(0)
  }
  expect((await friend(getCircleDetails, { circleId })).data).toMatchObject({
    title: '改',
    isShutupStatus: 1,
    joinType: 3,
  })
})

// The rows bracket the refund limit: 24.9 hours after joining the money still goes back, after 25
// it doesn't. A member who leaves on their own hears nothing; when the owner dissolves the
// community, the reason comes either with the refund or with the news that it is too late for one.
test.each([
  { hours: 24.9, who: 'the member', paidBack: 1000, news: undefined },
  { hours: 25, who: 'the member', paidBack: undefined, news: undefined },
  { hours: 1, who: 'the owner', paidBack: 1000, news: '您支付的 10 元将原路退回：“茶山行0”已解散。' },
  { hours: 25, who: 'the owner', paidBack: undefined, news: '“茶山行0”已解散。入群已超过24小时，入群费不再退回。' },
])('$who ends a paid membership after $hours hours: $paidBack cents go back', async (expected) => {
  const { hours, who, paidBack, news } = expected
  const circle = await found({ joinMoney: 10, percentMoney: 3 })
  const circleId = circle.id
  movePoints(1003, 10, '')
  const { orderToken } = (await newcomer(getJoinCardCircleInfo, { circleId })).data
  const order = { circleId, orderToken, shareUserId: circle.ownerId, payChannels: 'xcx' as const }
  await newcomer(callWxXcxOrAlipayOrderPay, (await newcomer(saveJoinCircleOrder, order)).data)
  expect(joinOrders.rows).toMatchObject([{ reward: 300, isPaidBack: false }])

  moveClock(now() + hours * hour)
  const isPaidBack = Boolean(paidBack)
  // An open page may still promise it.
  if (!isPaidBack) expect((await newcomer(signOutCircle, { circleId, isPaidBack: true })).code).toBe(2)
  // A promise of money that is no longer due got code 2 above and left the membership standing, so
  // this call, with the right flag, can still end it.
  await (who === 'the owner' ? owner : newcomer)(signOutCircle, { circleId, isPaidBack })
  // The owner's leaving dissolves the community and empties it; after the newcomer's, the owner
  // remains.
  expect(membersOf(circle)).toHaveLength(who === 'the owner' ? 0 : 1)
  expect(refunds.rows[0]?.amount).toBe(paidBack)
  expect(joinOrders.rows[0].isPaidBack).toBe(isPaidBack)
  expect([1001, 1003].map(lastNews)).toEqual([undefined, news])
})

// The order is saved at 10 yuan before the owner's change. Paying checks the community again: it
// fails if entry now goes by joinType 2 or costs 20, and succeeds if the price fell to 5.
test.each([
  { change: { joinType: 2 }, code: 1 },
  { change: { joinType: 4, joinMoney: 20 }, code: 1 },
  { change: { joinType: 4, joinMoney: 5 }, code: 0 },
] as const)('an order of 10 yuan is paid after the owner has changed to $change: $code', async ({ change, code }) => {
  const circle = await found({ joinMoney: 10, percentMoney: 0 })
  const circleId = circle.id
  movePoints(1003, 10, '')
  const { orderToken } = (await newcomer(getJoinCardCircleInfo, { circleId })).data
  const { data: order } = await newcomer(saveJoinCircleOrder, { circleId, orderToken, payChannels: 'xcx' })
  expect((await owner(editCircle, { circleId, ...change })).code).toBe(0)
  expect((await newcomer(callWxXcxOrAlipayOrderPay, order)).code).toBe(code)
  expect(membersOf(circle)).toHaveLength(code ? 1 : 2)
})

test('nobody pays a price that was raised after they had seen it', async () => {
  const circle = await found({ joinMoney: 10, percentMoney: 0 })
  const circleId = circle.id
  movePoints(1003, 20, '')
  const order = async (orderToken: string) =>
    (await newcomer(saveJoinCircleOrder, { circleId, orderToken, payChannels: 'xcx' })).code
  const offer = async () => (await newcomer(getJoinCardCircleInfo, { circleId })).data.orderToken
  const seen = await offer()
  await owner(editCircle, { circleId, joinType: 4, joinMoney: 100 })
  // The array is evaluated from left to right, so the old token is tried before a new offer is
  // fetched. The old one was given out at 10 yuan and is refused.
  expect([await order(seen), await order(await offer())]).toEqual([1, 0])
  // A single row shows that the refused order stored nothing; 100 yuan are 10,000 cents.
  expect(joinOrders.rows).toMatchObject([{ price: 10_000 }])
})

test('whoever only means to leave doesn’t dissolve the community that was handed to them meanwhile', async () => {
  const circle = await found()
  const circleId = circle.id
  await friend(applyJoinCircle, { circleId })
  await owner(transferCircleGroupLeader, { circleId, groupLeaderUserId: 1002 })
  // memberType is the role that the page believes the caller has. The friend has become the owner,
  // so a stale 2 is refused and nobody is removed.
  expect((await friend(signOutCircle, { circleId, memberType: 2 })).code).toBe(1)
  expect(membersOf(circle)).toHaveLength(2)
  // The first answer may have been lost.
  for (let time = 0; time < 2; time++) expect((await friend(signOutCircle, { circleId, memberType: 1 })).code).toBe(0)
  expect(circles.get(circleId)).toBeUndefined()
})

test('somebody asks, answers the form, and a manager lets them in; nobody waits any more', async () => {
  const circle = await found()
  const circleId = circle.id
  await friend(applyJoinCircle, { circleId })
  memberIn(circle, { id: 1002 })!.type = 3
  await owner(editCircle, { circleId, joinType: 2, joinMoney: 5 })
  await owner(addJoinAttributeList, { circleId, items: '["邮箱","爱喝什么","姓名"]' })
  const { data: form } = await newcomer(getJoinAttributeList, { circleId })
  // Questions keep the order in which the owner listed them; two have fixed ids, and the owner's
  // own gets a new one.
  expect(form).toMatchObject([{ id: 5 }, { id: expect.any(Number), attributeName: '爱喝什么' }, { id: 1 }])

  const items = JSON.stringify({ 邮箱: 'a@b.cn', 爱喝什么: encodeURI('龙井 100%'), 姓名: '陈小满' })
  await newcomer(addJoinAttributeInfo, { circleId, items })
  const application = { circleId, content: encodeURI('想学炒茶'), importUserId: 1001 }
  expect([await newcomer(applyJoinCircle, application), await newcomer(applyJoinCircle, application)]).toMatchObject([
    { code: 0 },
    { code: 1 },
  ])
  // Emptying the form afterwards must not take away answers already given.
  await owner(editJoinAttributeList, { circleId, items: '[]' })
  const { data: answers } = await friend(getJoinAttributeInfo, { circleId, respondentId: 1003 })
  expect(answers).toContainEqual({ attributeName: '爱喝什么', attributeValue: '龙井 100%' })
  // Even their own answers are closed to the applicant, who isn't a member yet.
  expect((await newcomer(getJoinAttributeInfo, { circleId, respondentId: 1003 })).code).toBe(1)

  const list = (type: 0 | 1) => friend(getCircleApplyList, { circleId, toPage: 1, type })
  expect((await list(0)).data).toMatchObject([{ userId: 1003, content: '想学炒茶' }])
  expect((await newcomer(examineCircleApply, { circleId, type: 0, ids: '1003' })).code).toBe(1)
  expect((await friend(examineCircleApply, { circleId, type: 0, ids: '' })).code).toBe(1)
  // 1999 hasn't applied and is passed over, since the other id does have an application waiting.
  expect((await friend(examineCircleApply, { circleId, type: 0, ids: '1003,1999' })).code).toBe(0)
  // Nobody in the list is waiting any more, so the whole call is refused.
  expect((await friend(examineCircleApply, { circleId, type: 1, ids: '1003' })).code).toBe(1)
  expect([(await list(0)).data, (await list(1)).data]).toMatchObject([[], [{ userId: 1003, state: 1 }]])
  expect(memberIn(circle, { id: 1003 })).toMatchObject({ importUserId: 1001, type: 2 })
  expect(lastNews(1003)).toMatch(/申请已通过$/)
})

test('whoever gets in by another way has no application waiting', async () => {
  const circle = await found()
  const circleId = circle.id
  await owner(editCircle, { circleId, joinType: 2 })
  await newcomer(applyJoinCircle, { circleId, content: '想来' })
  expect((await owner(getCircleDetails, { circleId })).data.applyNum).toBe(1)
  // With entry open again the newcomer joins directly, which has to clear the earlier application.
  await owner(editCircle, { circleId, joinType: 1 })
  await newcomer(applyJoinCircle, { circleId })
  expect((await owner(getCircleDetails, { circleId })).data).toMatchObject({ applyNum: 0, memberNum: 2 })
})

test('only members complain about a community, with one of the reasons and with pictures', async () => {
  const circleId = (await found()).id
  const complaint = { circleId, complaintTypeId: 1, content: '卖假茶', imgs: 'bucket://a.png,bucket://b.png' }
  expect((await friend(complaintCircle, complaint)).code).toBe(1)
  await friend(applyJoinCircle, { circleId })
  expect((await friend(complaintCircle, { ...complaint, imgs: '' })).message).toBe('请上传举报的图片！')
  expect((await friend(complaintCircle, { ...complaint, complaintTypeId: 99 })).code).toBe(1)
  // The first answer was lost.
  for (let times = 0; times < 2; times++) expect((await friend(complaintCircle, complaint)).code).toBe(0)
  // Both equal complaints got code 0, but one row is stored.
  expect(actions.get('complaints')!.run({})).toMatchObject([
    { reason: '存在诈骗', from: '周明远', images: { length: 2 } },
  ])
})

test('the card recommends the community that was switched on last', async () => {
  const [first, second] = [await found(), await found()]
  const recommended = async () => (await friend(seeUserCard, { seeUserId: 1001 })).data.cardIndexCircleInfoVo?.id
  for (const { id: circleId } of [second, first]) {
    // An hour passes between the edits so that one is plainly later. The second community goes
    // first, so the order of founding can't explain the result.
    moveClock(now() + hour)
    await owner(editCircle, { circleId, isCardHome: 1 })
    expect(await recommended()).toBe(circleId)
  }
  await owner(editCircle, { circleId: first.id, isCardHome: 0 })
  // The second is still switched on and takes the place again.
  expect(await recommended()).toBe(second.id)
})
