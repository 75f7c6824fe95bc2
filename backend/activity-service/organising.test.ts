/*
 * Checks what organisers, participants, promoters and strangers can see and do around one activity
 * with a paid fee. Each test starts with the creator 1001, one paid place of 1002 and a clock set
 * before enrolling ends; 1003 plays the stranger, contact person or second guest as needed. Most
 * steps go through the app's calls, while the set-up changes stored rows directly, so that a test
 * can reach a state without the steps that lead there.
 */
import { strFromU8, unzipSync } from 'fflate'
import { beforeEach, expect, test } from 'vitest'
import {
  activityInspectTicket,
  activitySignIn,
  editEnrollNotes,
  editEnrollSeatNumber,
  exportEnrollTable,
  getActivityEnrollList,
  getActivityInfo,
  getActivityPromotionAssistantInfo,
  getEnrollAnalysisInfo,
  getMyPromotionInviteUserList,
  getParticipationTicketInfo,
  getPromotionAssistantUserInviteUserList,
  getScanSignQrCodeInfo,
  setActivityDisplaySetInfo,
  setPromotionSetInfo,
} from '@/api/activity-service'
import { app } from '../app'
import { actions } from '../backstage'
import { refunds, settle } from '../order-service/orders'
import { pendingFor } from '../pay-service/ledger'
import { caller } from '../testCaller'
import { settleAll } from '../user-service/closing'
import { users } from '../user-service/users'
import { openTestWorld } from '../worlds'
import { activities, free, type StoredActivity } from './activities'
import { enroll } from './enrolling'
import { enrolledIn, type Enrollment } from './enrollments'
import { versionWith } from './questions'

const [creator, visitor, third] = ['13800000001', '13800000002', '13800000003']
/**
 * Both are set anew before each test, so a test may change them without touching the next one.
 */
let activity: StoredActivity
let place: Enrollment

/**
 * Enrolls and pays in one go. Enrolling alone leaves a place with a price unpaid, and unpaid
 * places count neither as participants nor in the figures. The first two answers must be name and
 * phone number, which the place copies into fields of its own.
 */
function take(userId: number, answers: (string | string[])[], promoterId?: number) {
  const enrollment = enroll(users.existing(userId), activity, answers, promoterId)
  settle(enrollment.orderNum)
  return enrollment
}

beforeEach(() => {
  openTestWorld()
  actions.get('clock')!.run({ time: '2026-06-01 10:00' })
  activity = activities.add({
    userId: 1001,
    title: '品茶会',
    organizer: '岚山茶业',
    address: '杭州',
    startTime: '2026-06-10 09:00:00',
    endTime: '2026-06-10 12:00:00',
    endEnrollTime: '2026-06-09 12:00:00',
    fee: { ...free, type: 1, costTitle: '普通票', price: 10_000 },
    isSupportRefund: 1,
  })
  place = take(1002, ['小周', visitor])
})

test('whoever isn’t an organiser neither sees nor does what organisers do', async () => {
  const stranger = caller(third)
  const inActivity = { activityId: activity.id }
  const refused = await Promise.all([
    stranger(getEnrollAnalysisInfo, inActivity),
    stranger(getActivityEnrollList, { ...inActivity, toPage: 1 }),
    stranger(exportEnrollTable, inActivity),
    stranger(editEnrollNotes, { id: place.id, notes: '贵宾' }),
    stranger(editEnrollSeatNumber, { id: place.id, seatNumber: '1' }),
    stranger(activityInspectTicket, { ...inActivity, enrollId: place.id }),
    stranger(setActivityDisplaySetInfo, { ...inActivity, isDisplayPrice: 1 }),
    stranger(getPromotionAssistantUserInviteUserList, { ...inActivity, objUserId: 1002, toPage: 1 }),
  ])
  expect(refused.map(({ code }) => code)).toEqual(refused.map(() => 1))
  // This call doesn't refuse strangers; the exact comparison makes sure that nothing about the
  // guest comes along.
  const { data } = await stranger(getParticipationTicketInfo, { ...inActivity, objUserId: 1002 })
  expect(data).toEqual({ isDisplayInspectTicket: 0 })
})

test('numbers that the display settings hide reach organisers only', async () => {
  Object.assign(activity, { isEnrollNumAndViewNum: 1, viewNum: 7 })
  const numbers = async (phone: string) => {
    const { data } = await caller(phone)(getActivityInfo, { activityId: activity.id })
    return [data.enrollNumberNum, data.viewNum > 0]
  }
  // The one participant is 1002 from the set-up: a stranger reads 0 for it, the creator the real
  // number.
  expect([await numbers(third), await numbers(creator)]).toEqual([
    [0, false],
    [1, true],
  ])
})

test('each fee has its figures: one that people have paid, and the one that nobody has paid yet', async () => {
  // The place keeps the fee name that it was bought under, so renaming splits the figures in two:
  // the current name with nobody, and the old one with 10,000 cents, shown as 100 yuan.
  activity.fee = { ...activity.fee, costTitle: '早鸟票' }
  const { data } = await caller(creator)(getEnrollAnalysisInfo, { activityId: activity.id })
  expect(data.chargeProjectNum).toBe(2)
  expect(data.enrollProjectAnalysisDataList).toEqual([
    { costTitle: '早鸟票', enrollNum: 0, projectTotalAmount: 0 },
    { costTitle: '普通票', enrollNum: 1, projectTotalAmount: 100 },
  ])
})

test('an organiser of one activity can’t let people in at another', async () => {
  // 1003 does organise this copy, so the activity in the request is no ground for refusing; that
  // the place belongs to another one has to be.
  const other = activities.add({ ...activity, id: undefined, userId: 1003 })
  const entry = { activityId: other.id, enrollId: place.id }
  expect(await caller(third)(activityInspectTicket, entry)).toMatchObject({ code: 1 })
  expect(place.isInspectTicket).toBe(0)
})

test('a ticket passes once, at the door or by signing in; a place that is being given back doesn’t pass', async () => {
  activity.contacts = [1003]
  const ticket = { activityId: activity.id, enrollId: place.id }
  const codes = [
    await caller(creator)(activityInspectTicket, ticket),
    await caller(third)(activityInspectTicket, ticket),
    // Whose answer was lost asks once more.
    await caller(creator)(activityInspectTicket, ticket),
  ]
  // The creator lets the guest in, the contact person comes too late, and the creator's repeat
  // succeeds because the place remembers who inspected it.
  expect(codes).toMatchObject([{ code: 0 }, { code: 1, message: '该入场券已核销，请勿重复核销' }, { code: 0 }])
  const shown = await caller(third)(getParticipationTicketInfo, { activityId: activity.id, objUserId: 1002 })
  expect(shown.data).toMatchObject({ isInspectTicket: 1, isDisplayInspectTicket: 1, userName: '小周' })
  expect(await caller(visitor)(activitySignIn, ticket)).toMatchObject({ code: 1, message: '您已签到' })
  expect(await caller(third)(getScanSignQrCodeInfo, ticket)).toMatchObject({ code: 2222 })

  // The ticket goes back to unused, so that the refund under way is what stops the guest from
  // signing in, not the earlier inspection.
  Object.assign(place, { isInspectTicket: 0, refund: 'wanted' })
  expect(await caller(visitor)(activitySignIn, ticket)).toMatchObject({ code: 1 })
})

test('some tools need the creator’s membership, which a contact person can’t buy', async () => {
  activity.contacts = [1003]
  users.existing(1001).vipLevel = 0
  const rewards = { ...activity.rewards, activityId: activity.id }
  const listed = { activityId: activity.id, toPage: 1 }
  const answers = [caller(creator), caller(third)].map((call) =>
    Promise.all([
      call(exportEnrollTable, listed),
      call(getActivityPromotionAssistantInfo, listed),
      call(setPromotionSetInfo, rewards),
    ]),
  )
  const codes = (await Promise.all(answers)).map((each) => each.map(({ code }) => code))
  // The lack of membership has a code of its own for each: 2222 for the creator, who could buy it,
  // and 3333 for the contact person.
  expect(codes).toEqual([
    [2222, 2222, 2222],
    [3333, 3333, 3333],
  ])
})

test('promoters see whom they brought, by the names that everybody sees and without phone numbers', async () => {
  take(1003, ['陈女士', third], 1002)
  const listed = { activityId: activity.id, toPage: 1 }
  const own = await caller(visitor)(getMyPromotionInviteUserList, listed)
  // The promoter reads the account's name, not the one told at enrolling, which the creator gets
  // below together with the phone number.
  expect(own.data).toMatchObject([{ userName: '陈小满', phone: '', orderAmount: 100, orderStatus: 1 }])
  const { data } = await caller(creator)(getPromotionAssistantUserInviteUserList, { ...listed, objUserId: 1002 })
  expect(data).toMatchObject([{ userName: '陈女士', phone: third }])
  const assistant = await caller(creator)(getActivityPromotionAssistantInfo, listed)
  // One of the two enrolments came through 1002, hence 50 percent.
  expect(assistant.data).toMatchObject({
    enrollNum: 2,
    enrollVoList: [{ inviteEnrollNum: 0 }, { userName: '小周', inviteEnrollNum: 1, inviteRatio: 50 }],
  })
})

test('the spreadsheet has everybody and every question, formulas as mere text, and an address that expires', async () => {
  const basics = [
    { title: '姓名', type: '0' as const, required: true, disabled: true, checkArr: [], photoNum: 0 },
    { title: '手机', type: '5' as const, required: true, disabled: true, checkArr: [], photoNum: 0 },
  ]
  // The place from the set-up keeps its earlier version of the questions, so the spreadsheet has
  // to merge two versions. It has no answer for the third column, which must stay empty instead of
  // shifting the row.
  activity.questionsId = versionWith([...basics, { ...basics[0], title: '口味', type: '4', disabled: false }])
  take(1003, ['=1+1 <b>\u0001', third, ['绿茶', '红茶']])
  const { data: address } = await caller(creator)(exportEnrollTable, { activityId: activity.id })
  const answer = await app.request(address)
  const files = unzipSync(new Uint8Array(await answer.arrayBuffer()))
  // What follows the last closing tag is no row and is cut off.
  const rows = strFromU8(files['xl/worksheets/sheet1.xml']).split('</row>').slice(0, -1)
  const cells = rows.map((row) =>
    [...row.matchAll(/t="inlineStr"><is><t xml:space="preserve">(.*?)<\/t>/g)].map(([, text]) => text),
  )
  // Just inline text is matched above, so a cell written as a formula would be missing here. The
  // markup comes out escaped, and the control character, which XML 1.0 doesn't allow, is gone.
  expect(cells.map((row) => row.slice(0, 3))).toEqual([
    ['姓名', '手机', '口味'],
    ['=1+1 &lt;b&gt;', third, '绿茶;红茶'],
    ['小周', visitor, ''],
  ])
  // The address was made at 10:00 the day before and holds for a day, so it has expired by a
  // minute.
  actions.get('clock')!.run({ time: '2026-06-02 10:01' })
  expect((await app.request(address)).status).toBe(410)
})

test('a participant who closes their account gets back what they could have asked for later', () => {
  const kept = take(1003, ['陈女士', third])
  // Set on the place, not on the activity: what counts is the promise made at enrolling. As the
  // activity hasn't moved either, this place can't be given back.
  kept.isSupportRefund = 0
  for (const id of [1002, 1003]) settleAll(users.existing(id))
  // Just the refundable place is paid back, in full, and its entries in the ledger are void, so
  // nobody goes on waiting for that money.
  expect(refunds.rows).toMatchObject([{ orderNum: place.orderNum, amount: 10_000 }])
  expect(pendingFor(place.orderNum)).toEqual([])
  // The other place still counts for the organisers, but without the guest's name and phone
  // number.
  expect(enrolledIn(activity)).toMatchObject([{ userName: '已注销用户', phone: '', userId: 1003 }])
})
