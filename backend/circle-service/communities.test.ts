/*
 * Puts the community requests through callers that each stand for one phone number, with the
 * stored rows at hand for checks and for flags that a test sets itself. The world is opened once,
 * and users, points, clock and communities carry over from test to test. Nearly all tests
 * therefore begin with a fresh community from `found`, let others join it, and then compare what
 * the owner, a member, a stranger and a guest are answered. Code 0 is success, while 1, 2 and 6666
 * are different refusals.
 */
import { expect, test } from 'vitest'
import {
  applyJoinCircle,
  circleScanSignin,
  createCardCircle,
  delCircleMessage,
  getCircleInvitationList,
  getCircleMessageList,
  getJoinCardCircleInfo,
  getMyCircleFeed,
  getMyLeaderCircleList,
  saveCircleUserSignin,
  searchCardCircleList,
  sendCircleMessage,
  transmitCircleMessage,
} from '@/api/circle-service'
import { callWxXcxOrAlipayOrderPay, saveCircleCourseOrder, saveJoinCircleOrder } from '@/api/order-service'
import { caller } from '../testCaller'
import { moveClock, now } from '../world'
import { movePoints } from '../user-service/points'
import { newUser, users, userWithPhone } from '../user-service/users'
import { circles, membersOf } from './circles'
import { courses } from './courses'
import { openTestWorld } from '../worlds'

// Comes first, because the next lines put users and points into the world it opens.
openTestWorld()
// Gives the phones 13900000001 to 13900000003 the names 新人1 to 新人3, which later tests expect in
// notices and scans. With `registerState` 1 they count as registered, unlike the bare user a later
// test creates.
for (const place of [1, 2, 3]) newUser({ phone: `1390000000${place}`, name: `新人${place}`, registerState: 1 })
const rich = '13900000003'
// Only the third newcomer gets points; `stranger` has none and so meets the refusal 6666 on the
// join page.
movePoints(userWithPhone(rich)!.id, 100, '')
const owner = caller('13800000001')
const friend = caller('13900000001')
const stranger = caller('13900000002')
const guest = caller()
const payChannels = 'xcx' as const

/**
 * Returns the stored row itself, so a test can set its flags directly. The title ends in the
 * number of rows, which is read once before the loop: both requests carry the same texts, while
 * the next call gets a new title.
 */
async function found(joinType: 1 | 2 | 3 | 4, more = {}) {
  const texts = { title: `茶山行${circles.rows.length}`, circleIntroduce: '一起去茶山' }
  // The first answer was lost.
  for (let times = 0; times < 2; times++) await owner(createCardCircle, { ...texts, joinType, ...more })
  // The repeated request must not have added a second row, and the last row is then the community
  // just founded.
  expect(circles.rows.filter(({ title }) => title === texts.title)).toHaveLength(1)
  return circles.rows.at(-1)!
}

test('a price takes a membership and leaves the owner at least 70 percent of it', async () => {
  // 30 percent of 18 is 5.4, so this share leaves the owner 12.6, exactly 70 percent. One cent
  // more, 5.41, leaves 12.59 and is refused.
  const price = {
    title: '茶山行',
    circleIntroduce: '一起去',
    joinType: 4 as const,
    joinMoney: '18',
    percentMoney: '5.4',
  }
  // The same price is accepted from the owner below, so it is the caller that is refused here, not
  // the amounts.
  expect((await friend(createCardCircle, price)).code).toBe(1)
  expect((await owner(createCardCircle, { ...price, percentMoney: '5.41' })).code).toBe(1)
  expect((await owner(createCardCircle, { ...price, joinMoney: 0 })).code).toBe(1)
  expect((await owner(createCardCircle, price)).code).toBe(0)
})

test('the same texts found another community once the first answer can’t be on its way any more; it stands first', async () => {
  const { id, title, circleIntroduce } = await found(1)
  // Eleven minutes take the second request out of the time in which equal texts count as a repeat.
  moveClock(now() + 11 * 60_000)
  await owner(createCardCircle, { title, circleIntroduce, joinType: 1 })
  const newest = circles.rows.at(-1)!.id
  expect(newest).toBeGreaterThan(id)
  expect((await owner(getMyCircleFeed, { toPage: 1 })).data[0]).toMatchObject({ id: newest })
  expect((await owner(getMyLeaderCircleList, { toPage: 1 })).data[0]).toMatchObject({ circleId: newest })
})

test('whoever hasn’t saved a first card yet reads an invitation as guests do', async () => {
  const { id: circleId } = await found(1)
  // Without `registerState` this user is charged nothing despite having no points, whereas the
  // registered `stranger`, equally without points, is refused.
  newUser({ phone: '13900000009' })
  expect((await caller('13900000009')(getJoinCardCircleInfo, { circleId })).data).toMatchObject({
    deductionIntegral: 0,
  })
  expect((await stranger(getJoinCardCircleInfo, { circleId })).code).toBe(6666)
})

test.each([
  { joinType: 1, invited: 0, alone: 0 },
  { joinType: 2, invited: 0, alone: 0 },
  { joinType: 3, invited: 0, alone: 2 },
  { joinType: 4, invited: 2, alone: 2 },
] as const)('join type $joinType answers $alone to strangers and $invited to the invited', async (expected) => {
  // `alone` is the code for applying without an inviter, `invited` the code when `importUserId`
  // names the owner. Code 0 doesn't yet mean membership: with join type 2 both applications are
  // accepted, but nobody is in.
  const { joinType, invited, alone } = expected
  const circle = await found(joinType, joinType === 4 ? { joinMoney: 10 } : {})
  const content = encodeURI('想去看看')
  expect((await stranger(applyJoinCircle, { circleId: circle.id, content })).code).toBe(alone)
  expect((await friend(applyJoinCircle, { circleId: circle.id, content, importUserId: circle.ownerId })).code).toBe(
    invited,
  )
  // Type 1 lets both in beside the owner, which makes 3; type 3 only the invited friend, which
  // makes 2; types 2 and 4 leave the owner alone.
  expect(membersOf(circle)).toHaveLength(joinType === 1 ? 3 : joinType === 3 ? 2 : 1)
  // Nobody applies twice, and members don't apply.
  if (joinType < 3) expect((await stranger(applyJoinCircle, { circleId: circle.id, content })).code).toBe(1)
})

test('the chat tells who was invited by whom, and the inviter counts one more', async () => {
  const circle = await found(1)
  await friend(applyJoinCircle, { circleId: circle.id, importUserId: circle.ownerId })
  // Messages come latest first, so the first row is the notice of the friend's entry; its content
  // is JSON text.
  const [notice] = (await owner(getCircleMessageList, { circleId: circle.id, toPage: 1 })).data
  expect(JSON.parse(notice.content)).toMatchObject({ type: 1, inviteUserId: circle.ownerId, invitedUserName: '新人1' })
  const ranking = (await friend(getCircleInvitationList, { circleId: circle.id, userId: 0 })).data
  // The owner has brought in one person and leads; the friend has brought in nobody and takes rank
  // 2.
  expect(ranking).toMatchObject([{ importUserNum: 1 }, { importUserNum: 0, rank: 2 }])
  expect((await stranger(getCircleMessageList, { circleId: circle.id, toPage: 1 })).code).toBe(1)
})

test('a message that is sent again, since its answer was lost, is still the same one', async () => {
  const { id: circleId } = await found(1)
  const said = { circleId, type: 0, content: '在吗', key: 'a' } as const
  const { data: id } = await owner(sendCircleMessage, said)
  // The key makes it a repeat: the same key gives back the first id, while key `b` makes a new
  // message of the same text.
  expect((await owner(sendCircleMessage, said)).data).toBe(id)
  expect((await owner(sendCircleMessage, { ...said, key: 'b' })).data).not.toBe(id)
  // A `beforeId` of `id + 1` leaves out the later message with key `b`, so the first one heads the
  // page.
  const { data } = await owner(getCircleMessageList, { circleId, toPage: 1, beforeId: id + 1 })
  expect(data[0].id).toBe(id)
})

test('a muted room takes the owner and shop cards; only the owner deletes; forwarding needs both memberships', async () => {
  const circle = await found(1)
  const circleId = circle.id
  await friend(applyJoinCircle, { circleId })
  const said = (await friend(sendCircleMessage, { circleId, type: 0, content: '100% 同意 <b>' })).data
  // Set on the stored row, so it counts from the next request on.
  circle.isShutupStatus = 1
  expect((await friend(sendCircleMessage, { circleId, type: 0, content: '在吗' })).message).toBe('该群已禁言,无法发言')
  expect((await owner(sendCircleMessage, { circleId, type: 0, content: '在' })).code).toBe(0)
  expect((await friend(sendCircleMessage, { circleId, type: 5, content: '{"shopId":2001}' })).code).toBe(1)
  const other = await found(1)
  // The friend belongs to the community the message comes from, but not yet to the one it should
  // go to.
  expect((await friend(transmitCircleMessage, { circleId: other.id, messageId: said })).code).toBe(1)
  // A closed message area stops the owner too, whom muting doesn't stop.
  other.isMessageStatus = 1
  expect((await owner(transmitCircleMessage, { circleId: other.id, messageId: said })).message).toBe('该群已关闭消息区')
  other.isMessageStatus = 0
  const forwarding = { circleId: other.id, messageId: said }
  // The first answer was lost, and somebody came in; afterwards the same text is forwarded within the community.
  expect((await owner(transmitCircleMessage, forwarding)).code).toBe(0)
  // The notice of this entry now stands after the forwarded message, so the repeat must be
  // recognised although it no longer matches the latest message.
  await friend(applyJoinCircle, { circleId: other.id })
  expect((await owner(transmitCircleMessage, forwarding)).code).toBe(0)
  // The entry notice is at index 0, the forwarded copy behind it at index 1.
  const [, copy] = (await owner(getCircleMessageList, { circleId: other.id, toPage: 1 })).data
  await owner(transmitCircleMessage, { ...forwarding, messageId: copy.id })
  // Three rows: the first copy, the entry notice and the copy of the copy. The repeated forwarding
  // added none.
  expect((await owner(getCircleMessageList, { circleId: other.id, toPage: 1 })).data).toHaveLength(3)
  const [forwarded] = (await owner(getCircleMessageList, { circleId: other.id, toPage: 1 })).data
  expect(forwarded).toMatchObject({ content: '100% 同意 <b>', memberType: 1 })
  // Who came into one community has not come into the other.
  const notice = (await owner(getCircleMessageList, { circleId, toPage: 1 })).data.find(({ type }) => type === 6)!
  expect((await owner(transmitCircleMessage, { circleId: other.id, messageId: notice.id })).code).toBe(1)
  // Having written the message doesn't help the friend: the owner alone may delete it, and only by
  // naming the community it is in.
  expect((await friend(delCircleMessage, { circleId, messageId: said })).code).toBe(1)
  expect((await owner(delCircleMessage, { circleId: other.id, messageId: said })).code).toBe(1)
  expect((await owner(delCircleMessage, { circleId, messageId: said })).code).toBe(0)
})

test('a look at the join page costs outsiders ten points once, and whoever has none is told', async () => {
  const circleId = (await found(1)).id
  // Yields the refusal code if there is one, otherwise the points taken, so a single number tells
  // both outcomes apart.
  const cost = async (ask = guest) => {
    const { code, data } = await ask(getJoinCardCircleInfo, { circleId })
    return code || data.deductionIntegral
  }
  expect([await cost(), await cost(owner), await cost(stranger)]).toEqual([0, 0, 6666])
  const visitor = caller(rich)
  // The calls run one after the other: the first look takes ten points, the second finds the
  // community already paid for.
  expect([await cost(visitor), await cost(visitor)]).toEqual([10, 0])
})

test('the join page tells strangers nothing that a member’s card hides from them', async () => {
  const { id: circleId, ownerId } = await found(1)
  Object.assign(users.existing(ownerId), { isStrangerVisible: 1, personalSignature: '找我喝茶' })
  expect((await guest(getJoinCardCircleInfo, { circleId })).data.memberList[0].personalSignature).toBe('陌生人不可见')
  // The owner is shared by the tests that follow, so the flag is taken back.
  users.existing(ownerId).isStrangerVisible = 0
})

test('the last line of a chat, and its author, are for members', async () => {
  const { id: circleId, title } = await found(3)
  await owner(sendCircleMessage, { circleId, type: 0, content: '合同今天签' })
  const row = async (who: typeof guest) => {
    const { data } = await who(searchCardCircleList, { title, toPage: 1 })
    // Picked by id, since a title such as 茶山行1 is also the beginning of 茶山行12.
    return data.find(({ id }) => id === circleId)
  }
  expect(await row(owner)).toMatchObject({ message: '合同今天签', userName: '林晓岚' })
  for (const who of [guest, stranger]) expect(await row(who)).toMatchObject({ message: '', userName: '' })
})

test('paying opens the community, or its course, to the buyer alone; unpaid videos have no address', async () => {
  const circle = await found(4, { joinMoney: 10 })
  const circleId = circle.id
  const node = { title: '一', cover: '', video: 'bucket://demo/videos/tea.mp4', time: '00:01:00', videoFileId: '' }
  const course = { circleId, title: '课', describe: '', cover: '', chargeMoney: 500, isExtension: true }
  // Put straight into the table, past the checks and the review of `addCourse`. The price of 500
  // is in cents, and `isExtension` brings the course onto the join page.
  courses.add({ ...course, chargeType: 2, courseNodes: [node] })
  const buyer = caller(rich)
  const look = async () => (await buyer(getJoinCardCircleInfo, { circleId })).data
  // This one look supplies the tokens for both orders; the one for joining is still good after the
  // course has been bought.
  const before = await look()
  expect(before.courseList[0].video).toBe('')

  const order = { circleId, payChannels }
  const bought = await buyer(saveCircleCourseOrder, {
    ...order,
    courseId: before.courseId,
    orderToken: before.videoOrderToken,
  })
  await buyer(callWxXcxOrAlipayOrderPay, bought.data)
  // Buying the course opens its video but doesn't make the buyer a member; that takes the second
  // order.
  expect(await look()).toMatchObject({
    isPurchaseCourse: 1,
    isJoin: 0,
    courseList: [{ video: expect.stringMatching('tea') }],
  })

  const joined = await buyer(saveJoinCircleOrder, { ...order, orderToken: before.orderToken })
  await buyer(callWxXcxOrAlipayOrderPay, joined.data)
  expect(await look()).toMatchObject({ isJoin: 1, memberNum: 2 })
})

test('a day has one sign-in; a manager can scan a member, who may have signed in already', async () => {
  const circleId = (await found(1)).id
  await friend(applyJoinCircle, { circleId })
  expect([
    (await friend(saveCircleUserSignin, { circleId })).code,
    (await friend(saveCircleUserSignin, { circleId })).code,
  ]).toEqual([0, 1])
  // The owner is the first member and the friend, who joined next, the second.
  const scanUserId = membersOf({ id: circleId })[1].userId
  // Hides the middle digits even from the owner: 13900000001 is shown as 139\*\*\*\*0001.
  users.existing(scanUserId).isHidePhoneIntermediate = 1
  const { data } = await owner(circleScanSignin, { circleId, scanUserId })
  expect(data).toMatchObject({ name: '新人1', phone: '139****0001' })
  expect((await friend(circleScanSignin, { circleId, scanUserId })).code).toBe(1)
  // User 1002 hasn't joined this community, so even its owner can't sign them in.
  expect((await owner(circleScanSignin, { circleId, scanUserId: 1002 })).code).toBe(1)
})
