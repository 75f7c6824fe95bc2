/*
 * Tests who may remove, appoint, follow or invite members of a community, and what members see of
 * each other. Before each test a fresh world gets a community that 1001 owns and that 1002 and
 * 1003 join, in this order. The tests then call endpoints as one of these people and compare the
 * answer's code, mostly 0 or 1, with the stored rows. Some write a stored row directly first, to
 * reach a state without the calls that lead there.
 */
import { beforeEach, expect, test } from 'vitest'
import {
  applyJoinCircle,
  createCardCircle,
  delCourseUser,
  editCircle,
  getCircleUserList,
  getMyContactsList,
  pullMyContactsListJoinCircle,
  relieveAdministrators,
  setAdministrators,
  setCircleUserLabel,
  transferCircleGroupLeader,
} from '@/api/circle-service'
import { caller, closeAccount } from '../testCaller'
import { newUser, users } from '../user-service/users'
import { openTestWorld } from '../worlds'
import { joinAnswers, waitingFor } from './applications'
import { circles, enter, memberIn, membersOf, type StoredCircle } from './circles'

/**
 * The phones of users 1001, 1002 and 1003, by whose ids the tests name them.
 */
const [owner, friend, newcomer] = ['13800000001', '13800000002', '13800000003']
let circle: StoredCircle
let circleId: number

beforeEach(async () => {
  openTestWorld()
  await caller(owner)(createCardCircle, { title: '茶山行', circleIntroduce: '一起去茶山', joinType: 1 })
  // The stored row itself: tests write its fields and read here what later calls changed.
  circle = circles.rows.at(-1)!
  circleId = circle.id
  // One after the other, so that 1002 comes before 1003 in the lists that roles() is compared
  // with.
  for (const phone of [friend, newcomer]) await caller(phone)(applyJoinCircle, { circleId })
})

/**
 * 1 is the owner, 2 a plain member, 3 a manager.
 */
const roles = () => membersOf(circle).map(({ type }) => type)

// An unknown id such as 1999 is passed over, but the owner's id among the others refuses the whole
// list: '1003,1001' leaves 1003 in place, too.
test.each([
  { who: 'the owner', phone: owner, ids: '1002,1003,1999', left: 1 },
  { who: 'the owner', phone: owner, ids: '1003,1001', left: 3 },
  { who: 'the owner', phone: owner, ids: '', left: 3 },
  { who: 'a manager', phone: friend, ids: '1003', left: 2 },
  { who: 'a manager', phone: friend, ids: '1003,1001', left: 3 },
  { who: 'a member', phone: newcomer, ids: '1002', left: 3 },
])('$who removes $ids: $left stay', async ({ phone, ids, left }) => {
  memberIn(circle, { id: 1002 })!.type = 3
  const { code } = await caller(phone)(delCourseUser, { circleId, ids })
  // Three left means that nobody was removed, which goes with code 1 here, even for an empty list.
  expect([membersOf(circle).length, code]).toEqual([left, left === 3 ? 1 : 0])
})

test('ten plain members become managers, all that were chosen or none', async () => {
  const ask = caller(owner)
  // With these nine there are twelve members: slice(1) chooses eleven, one too many, and slice(2)
  // exactly ten.
  for (let place = 0; place < 9; place++) enter(circle, newUser({ phone: `1390000000${place}` }))
  const ids = membersOf(circle).map(({ userId }) => userId)
  const appoint = async (chosen: number[]) =>
    (await ask(setAdministrators, { circleId, adminUserIds: chosen.join(',') })).code
  // Refused because the owner, 1001, is among them.
  expect(await appoint(ids.slice(0, 3))).toBe(1)
  expect(await appoint(ids.slice(1))).toBe(1)
  expect(await appoint([1999])).toBe(1)
  expect(roles()).not.toContain(3)
  // The first answer may have been lost.
  for (let time = 0; time < 2; time++) expect(await appoint(ids.slice(2))).toBe(0)
  // Type 2 asks for plain members, and 1002 is the last one left.
  expect((await ask(getCircleUserList, { circleId, toPage: 1, type: 2 })).data).toMatchObject([{ userId: 1002 }])
  // 1003 is a manager by now, and still may not relieve even themselves.
  expect((await caller(newcomer)(relieveAdministrators, { circleId, adminUserIds: '1003' })).code).toBe(1)
  await ask(relieveAdministrators, { circleId, adminUserIds: '1003' })
  expect(memberIn(circle, { id: 1003 })!.type).toBe(2)
})

test('the community has one owner, who hands it to another member', async () => {
  const hand = async (phone: string, groupLeaderUserId: number) =>
    (await caller(phone)(transferCircleGroupLeader, { circleId, groupLeaderUserId })).code
  // Refused in turn: a caller who is not the owner, the owner as their own successor, and somebody
  // who is no member.
  expect([await hand(friend, 1002), await hand(owner, 1001), await hand(owner, 1999)]).toEqual([1, 1, 1])
  // The repeated call comes from a former owner, yet gets 0, as its wish is already fulfilled.
  expect([await hand(owner, 1002), await hand(owner, 1002)]).toEqual([0, 0])
  expect([circle.ownerId, roles(), await hand(owner, 1001)]).toEqual([1002, [2, 1, 2], 1])
})

test('whoever closes their account leaves, and a manager takes over; the last one’s community ends', async () => {
  // As a manager, 1003 goes before 1002, who joined earlier.
  memberIn(circle, { id: 1003 })!.type = 3
  // Has to disappear with the account of 1002 below.
  joinAnswers.add({ circleId, userId: 1002, answers: [{ attributeName: '联系电话', attributeValue: friend }] })
  await closeAccount(owner)
  expect([circle.ownerId, roles()]).toEqual([1003, [2, 1]])
  await closeAccount(friend)
  expect([roles(), joinAnswers.rows]).toEqual([[1], []])
  await closeAccount(newcomer)
  expect(circles.get(circleId)).toBeUndefined()
})

test('members see each other while the owner permits it, and numbers only as their cards show them', async () => {
  users.existing(1001).isHidePhoneIntermediate = 1
  await caller(owner)(setCircleUserLabel, { circleId, userId: 1001, beSetUserId: 1002, label: '会拍照 100%' })
  // The fields name the owner as userId, but the caller is 1003, so it is refused.
  expect(
    (await caller(newcomer)(setCircleUserLabel, { circleId, userId: 1001, beSetUserId: 1002, label: 'x' })).code,
  ).toBe(1)
  const seen = () => caller(newcomer)(getCircleUserList, { circleId, toPage: 1, type: 1 })
  expect((await seen()).data).toMatchObject([{ phone: '138****0001' }, { label: '会拍照 100%' }, { userId: 1003 }])
  await caller(owner)(editCircle, { circleId, isPermitSeeUser: 0 })
  expect((await seen()).code).toBe(1)
})

// Status 1 is a member, 2 somebody who waits for approval. With type 2 a plain member's contacts
// wait, while the owner's enter at once.
test.each([
  { joinType: 1, phone: friend, code: 0, joinStatus: 1 },
  { joinType: 2, phone: friend, code: 0, joinStatus: 2 },
  { joinType: 2, phone: owner, code: 0, joinStatus: 1 },
  { joinType: 3, phone: friend, code: 0, joinStatus: 1 },
  { joinType: 4, phone: owner, code: 2222, joinStatus: undefined },
] as const)('with join type $joinType, contacts of $phone reach status $joinStatus', async (expected) => {
  const { joinType, phone, code, joinStatus } = expected
  circle.joinType = joinType
  const ask = caller(phone)
  // The caller's own id: being recommended by the caller makes the new user their contact.
  const recommendUserId = phone === owner ? 1001 : 1002
  const contact = newUser({ phone: '13900000001', name: '新人', recommendUserId })
  const stranger = newUser({ phone: '13900000002' })
  const invite = () => ask(pullMyContactsListJoinCircle, { circleId, ids: `${contact.id},${stranger.id}` })
  // The stranger's id does not fail the call; it is left out.
  expect([(await invite()).code, memberIn(circle, stranger)]).toEqual([code, undefined])
  expect((await ask(getMyContactsList, { circleId, toPage: 1 })).data?.[0]?.joinStatus).toBe(joinStatus)
  if (joinStatus === 2) expect(waitingFor(circle)).toMatchObject([{ importUserId: 1002 }])
  if (joinStatus === 1) expect(memberIn(circle, contact)!.importUserId).toBe(recommendUserId)
})
