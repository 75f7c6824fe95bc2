/*
 * Runs the activity calls against a fresh test world whose clock is moved by hand, from releasing
 * and editing through enrolling and paying to refunds and deletion. Small helpers release an
 * activity, enroll, pay and read as a given phone number, and the tests then look at answers,
 * ledger, refunds and messages. Users 1001, 1002 and 1003 are the creator, the visitor and the
 * third caller. Several tests write straight into the stored activity to set up what the form
 * doesn't offer, so they depend on its field names.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import {
  activityApplyRefund,
  activityEnroll,
  delActivity,
  getActivityEnrollInfo,
  getActivityInfo,
  getActivityList,
  getActivityNewFiveEnrollInfo,
  getActivityPromotionRankingTopTen,
  getCopyActivityInfo,
  getMyActivityOrderList,
  getUpdateActivityInfo,
  releaseActivity,
  updateActivity,
} from '@/api/activity-service'
import { callWxXcxOrAlipayOrderPay } from '@/api/order-service'
import type { ActivityForm } from '@/api/records/activity'
import { newField } from '@/lib/activity/enrollField'
import { actions } from '../backstage'
import { circles } from '../circle-service/circles'
import { systemMessages } from '../common-service/systemMessages'
import { refunds } from '../order-service/orders'
import { ledger } from '../pay-service/ledger'
import { caller, closeAccount, lastNews } from '../testCaller'
import { users } from '../user-service/users'
import { openTestWorld } from '../worlds'
import { activities } from './activities'

const creator = '13800000001'
const visitor = '13800000002'
const third = '13800000003'
/**
 * Moves the world's clock. Tests call it with rising times, since what falls due on the way is
 * expected to have happened once it returns.
 */
const at = (time: string) => actions.get('clock')!.run({ time })

const fixed = { required: true, disabled: true }
const questions = [newField('姓名', '0', fixed), newField('手机', '5', fixed)]
const paid = { type: 1, costTitle: '普通票', price: '100', isDiscount: 0, discountPrice: '' } as const

/**
 * A valid free activity on the morning of June 10 that takes people until noon the day before.
 * Tests change single fields of it, so a refusal can be put down to that change.
 */
const form: ActivityForm = {
  posterImg: 'bucket://a.png,bucket://b.png',
  title: '品茶会',
  organizer: '岚山茶业',
  activityType: 100,
  activityIntroduction: '喝茶',
  activityInfoContent: [{ type: 'text', text: '带杯子', url: '' }],
  startTime: '2026-06-10 09:00:00',
  endTime: '2026-06-10 12:00:00',
  endEnrollTime: '2026-06-09 12:00:00',
  contactsUserId: '1002,1001',
  longitude: '120.1',
  latitude: '30.2',
  address: '杭州',
  activityLocation: '二楼',
  activityThemeStyleId: '1',
  activityMusicId: '',
  userEnrollInfo: questions,
  enrollNumberNum: '',
  enrollCostInfo: { type: 0, costTitle: '免费' },
  isSupportRefund: 0,
  isJoinCard: 0,
  circleId: '',
}

/**
 * Makes the creator the sole contact person unless told otherwise, so that the visitor and the
 * third caller start without a role. The empty message is checked here, so a refused release fails
 * at once and not later through a missing id.
 */
async function release(changes: Partial<ActivityForm> = {}) {
  const { message, data } = await caller(creator)(releaseActivity, { ...form, contactsUserId: '1001', ...changes })
  expect(message).toBe('')
  return data
}

/**
 * Fills in the questions as a guest would: type '5' gets the caller's phone, the others keep their
 * value or get a placeholder. It returns the whole answer, since tests look at refusals too; its
 * data is an order number if there is something to pay, and null if the place is taken at once.
 */
function enroll(phone: string, activityId: number, recommendUserId: number | '' = '', asked = questions) {
  const userEnrollInfo = asked.map((one) => ({ ...one, value: one.type === '5' ? phone : one.value || '客人' }))
  return caller(phone)(activityEnroll, { activityId, userEnrollInfo, recommendUserId, payChannels: 'wx' })
}

/**
 * Needs an activity that costs something, because a free place gives no order number to pay for.
 */
async function pay(phone: string, activityId: number, recommendUserId?: number) {
  const { data: orderNum } = await enroll(phone, activityId, recommendUserId)
  return caller(phone)(callWxXcxOrAlipayOrderPay, { orderNum: orderNum! })
}

/**
 * Without a phone the activity is read by a visitor who isn't logged in.
 */
const read = async (activityId: number, phone?: string) => (await caller(phone)(getActivityInfo, { activityId })).data

// The clock starts almost nine days before the form's start time, well beyond the five minutes
// that a release needs.
beforeEach(() => {
  openTestWorld()
  at('2026-06-01 10:00')
})

// Brings back the real Date after the test that fakes it, even if that test fails halfway.
afterEach(() => void vi.useRealTimers())

test('an activity runs, ends and stops taking people by the clock; each list holds whom it names', async () => {
  // Seconds count here, which a busy machine may take for a call.
  vi.useFakeTimers({ toFake: ['Date'] })
  await release()
  const list = async (time: string, type: 0 | 1 | 2 = 0) => {
    at(time)
    return (await caller(creator)(getActivityList, { type, toPage: 1 })).data
  }
  // The countdown runs to the end of enrolling, not to the start: from June 8 10:59:54.500 to June
  // 9 12:00 it is 1 day, 1 hour and 5.5 seconds, and the half second is dropped.
  expect(await list('2026-06-08 10:59:54.500')).toMatchObject([{ status: 0, countdownTime: '01:01:00:05' }])
  // Both limits belong to the later state: at 09:00 sharp the activity is running, and at 12:00
  // sharp it is over. The countdown stays at zero once enrolling has closed.
  expect(await list('2026-06-10 09:00')).toMatchObject([{ status: 1, countdownTime: '00:00:00:00' }])
  expect(await list('2026-06-10 12:00', 1)).toMatchObject([{ status: 2 }])
  // Type 2 lists joined activities, and the creator hasn't enrolled in their own.
  expect(await list('2026-06-10 12:00', 2)).toEqual([])
})

describe('whoever writes', () => {
  test('a contact person changes what describes the activity; the rest of their form is ignored', async () => {
    const id = await release({ contactsUserId: '1001,1002', enrollCostInfo: paid })
    // The past start and the missing poster would each be refused in the creator's form. That the
    // call succeeds shows that a contact person's form isn't even checked for these fields.
    const changed = {
      title: '新名',
      enrollCostInfo: { type: 0, costTitle: '免费' },
      startTime: '2020-01-01',
      posterImg: '',
    }
    expect(await caller(visitor)(updateActivity, { ...form, ...changed, id } as never)).toMatchObject({ code: 0 })
    // The title is new, but fee and start are those of the release.
    expect(await read(id, visitor)).toMatchObject({
      title: '新名',
      isPay: 1,
      startTime: form.startTime,
      userIdentity: 2,
    })
    expect(await caller(third)(updateActivity, { ...form, id } as never)).toMatchObject({ code: 1 })
    expect(await caller(visitor)(delActivity, { activityId: id })).toMatchObject({ code: 1 })
    // At the exact end of enrolling the activity is already closed to changes, even for someone
    // who could edit it before.
    at('2026-06-09 12:00')
    expect(await caller(visitor)(updateActivity, { ...form, id } as never)).toMatchObject({ code: 1 })
  })

  // Each row breaks one rule of an otherwise valid form. The clock stands at 10:00, so a start at
  // 10:04 is too near. The last row names twenty people, 1002 to 1021, and the creator is added as
  // the twenty-first.
  test.each<[string, Partial<ActivityForm>, string]>([
    ['begins too soon', { startTime: '2026-06-01 10:04:00' }, '开始时间必须大于当前时间5分钟'],
    ['ends as it begins', { endTime: form.startTime }, '结束时间必须大于开始时间'],
    ['takes people to its end', { endEnrollTime: form.endTime }, '报名截止时间应当小于结束时间'],
    ['costs less than nothing', { enrollCostInfo: { ...paid, price: '-1' } }, '费用价格应为金额，最多两位小数'],
    [
      'has a discount that raises the price',
      { enrollCostInfo: { ...paid, isDiscount: 1, discountPrice: '100.01', discountEndTime: '2026-06-05 00:00:00' } },
      '折扣后价格必须小于原价',
    ],
    [
      'writes to more than twenty contact persons',
      { contactsUserId: Array.from({ length: 20 }, (_, place) => 1002 + place).join() },
      '联系人最多20人',
    ],
  ])('no activity %s', async (_, wrong, message) => {
    expect(await caller(creator)(releaseActivity, { ...form, ...wrong })).toMatchObject({ code: 1, message })
  })

  test('a fee and a theme of a higher level need a membership, unless they stay as they were', async () => {
    const told = { enrollCostInfo: paid, activityThemeStyleId: 8, isSupportRefund: 1 } as const
    const id = await release(told)
    // The membership ends after the release, so the stored fee and theme are ones that the creator
    // could no longer choose anew.
    users.existing(1001).vipLevel = 0
    // As the demo world has it: its fields stand in another order.
    const { costTitle, ...fee } = activities.existing(id).fee
    // Puts `costTitle` first. The fee must still count as unchanged, so the comparison has to go
    // by values and not by the order of keys, as comparing JSON text would.
    activities.existing(id).fee = { costTitle, ...fee }
    const asCreator = caller(creator)
    // A new activity has no earlier fee or theme to keep, so both are refused here, while the
    // update below sends the stored ones again and passes.
    expect(await asCreator(releaseActivity, { ...form, enrollCostInfo: paid })).toMatchObject({ code: 1 })
    expect(await asCreator(releaseActivity, { ...form, activityThemeStyleId: 8 })).toMatchObject({ code: 1 })
    expect(await asCreator(updateActivity, { ...form, ...told, id } as never)).toMatchObject({ code: 0 })
    const { data: copy } = await asCreator(getCopyActivityInfo, { activityId: id })
    expect(copy).toMatchObject({ posterImg: ['bucket://a.png', 'bucket://b.png'].map(inTestBucket), activityType: 7 })
    // The copy falls back to no refunds, the plain theme and a free fee, so a creator without
    // membership can release it.
    expect(copy).toMatchObject({ isSupportRefund: 0, activityThemeStyleId: 1 })
    // The copy carries its fee as JSON text, which has to be parsed before its type can be
    // compared.
    expect(JSON.parse(copy.enrollCostInfo as string).type).toBe(0)
    expect(copy).not.toHaveProperty('startTime')
  })
})

test('a community that is gone, or that its creator has left, stands in the way of no form and no copy', async () => {
  const id = await release({ contactsUserId: '1001,1002' })
  const { id: circleId } = circles.add({ title: '茶友会', circleIntroduce: '', ownerId: 1003 })
  // Written straight into the store, because a release would refuse a community that the creator
  // doesn't belong to.
  Object.assign(activities.existing(id), { circleId, isJoinCard: 1 })
  const { data: copy } = await caller(creator)(getCopyActivityInfo, { activityId: id })
  expect(copy).toMatchObject({ circleId: '', circleName: '', isJoinCard: 0 })
  // First the creator is merely outside the community; from here on it doesn't exist, and the form
  // for editing must open all the same.
  circles.remove(circles.existing(circleId))
  const { data: saved } = await caller(visitor)(getUpdateActivityInfo, { activityId: id })
  expect(saved).toMatchObject({ circleId: '', isJoinCard: 0 })
})

/**
 * Turns a stored bucket address into the one that the test world's answers carry.
 */
const inTestBucket = (address: string) => address.replace('bucket://', 'http://phone.test/bucket/')

test('a form that comes again, because its answer was lost, stays one activity', async () => {
  const asked = { userEnrollInfo: [...questions, newField('微信', '1')] }
  const first = await release(asked)
  // The same form gives the same id, while another question or another place makes a new activity.
  expect(await release(asked)).toBe(first)
  expect(await release({ userEnrollInfo: [...questions, newField('职位', '1')] })).not.toBe(first)
  expect(await release({ ...asked, activityLocation: '三楼' })).not.toBe(first)
})

test('a discount holds through its last day; then pages show and charge the full price, and only the form remembers', async () => {
  const discount = { isDiscount: 1, discountPrice: '60', discountEndTime: '2026-06-05 00:00:00' } as const
  const id = await release({ enrollCostInfo: { ...paid, ...discount } })
  const shown = async () => {
    const { data } = await caller(visitor)(getActivityEnrollInfo, { activityId: id })
    return data.enrollCostInfoVo!.isDiscount
  }
  // Promoters get 10 percent. The rewards aren't part of the release form, so they are set on the
  // stored activity.
  Object.assign(activities.existing(id).rewards, { cashbackStatus: 1, cashbackRatio: 10 })
  // The last day counts in full: the discount is typed as June 5 00:00 and holds until June 6
  // 00:00.
  at('2026-06-05 23:59')
  expect(await shown()).toBe(1)
  await pay(third, id, 1002)
  // The promoter's share is one of what was paid.
  expect(ledger.rows.map(({ userId, amount }) => [userId, amount])).toEqual([
    [1002, 600],
    [1001, 5400],
  ])
  at('2026-06-06 00:00')
  expect(await shown()).toBe(0)
  await pay(visitor, id)
  expect((await caller(visitor)(getMyActivityOrderList, { toPage: 1 })).data).toMatchObject([{ orderAmount: 100 }])
  // The creator's form still shows the discount as switched on, because it gets the fee as typed
  // and not as charged.
  const { data } = await caller(creator)(getUpdateActivityInfo, { activityId: id })
  expect(data.currentEnrollCostInfo.isDiscount).toBe(1)
})

describe('enrolling', () => {
  test('one chair left: the slower of two payments goes back, and its payer is told', async () => {
    const id = await release({ enrollCostInfo: paid, enrollNumberNum: '1' })
    // An unpaid order holds no chair: the third caller has one, yet the visitor can still pay for
    // the only place.
    const { data: slow } = await enroll(third, id)
    await pay(visitor, id)
    expect(await caller(third)(callWxXcxOrAlipayOrderPay, { orderNum: slow! })).toMatchObject({
      code: 1,
      message: '活动报名人数已满',
    })
    // The payment arrives although the call before was refused, as when somebody had already begun
    // to pay. The 100 yuan must go back as 10,000 cents, and no second guest may be added.
    actions.get('paid')!.run({ orderNum: slow! })
    expect(refunds.rows).toMatchObject([{ orderNum: slow, amount: 10_000 }])
    expect(systemMessages.where('userId', 1003).at(-1)).toMatchObject({
      message: '您为“品茶会”支付的 100 元将原路退回：活动报名人数已满。',
      jumpUrl: expect.stringContaining(`activityDetail?showNav=true&activityId=${id}`),
    })
    expect([(await read(id, visitor)).isEnroll, (await read(id, third)).isEnroll]).toEqual([1, 0])
  })

  test('an attempt whose answer was lost is the same order again; at another price it is another, and the old one is void', async () => {
    const id = await release({ enrollCostInfo: paid })
    const [first, again] = [await enroll(visitor, id), await enroll(visitor, id)]
    expect(again.data).toBe(first.data)
    // The open order was made at 100 yuan, so it can't serve for a price of 120.
    await caller(creator)(updateActivity, { ...form, id, enrollCostInfo: { ...paid, price: '120' } } as never)
    const { data: dearer } = await enroll(visitor, id)
    expect(dearer).not.toBe(first.data)
    // Both orders get paid, the void one first. The money for the void one goes back, and the
    // dearer one brings the place.
    actions.get('paid')!.run({ orderNum: first.data! })
    actions.get('paid')!.run({ orderNum: dearer! })
    expect(refunds.rows.map(({ orderNum }) => orderNum)).toEqual([first.data])
    // Somebody who already has a place gets a plain success without an order, so they can't pay
    // twice, and the list below still names them once.
    expect(await enroll(visitor, id)).toMatchObject({ code: 0, data: null })
    expect((await caller()(getActivityNewFiveEnrollInfo, { activityId: id })).data).toMatchObject([{ name: '周明远' }])
  })

  test('answers are asked for in the creator’s own words; those to older questions are refused', async () => {
    const asked = [
      ...questions,
      newField('口味', '3', { required: true, checkArr: [{ title: '绿茶' }, { title: '红茶' }] }),
    ]
    const id = await release({ userEnrollInfo: asked })
    // The helper fills in `value` but not `radioValue`, so the required choice is still open.
    expect(await enroll(visitor, id, '', asked)).toMatchObject({ message: '请选择口味选项' })
    // These are the default questions without the choice, which don't match what the activity
    // asks.
    expect(await enroll(visitor, id)).toMatchObject({ message: '报名信息已变化，请核对后重新提交' })
    // Picks an option for the type '3' question alone; the other questions have nothing to choose.
    const chosen = asked.map((one) => ({ ...one, radioValue: one.type === '3' ? '绿茶' : '' }))
    expect(await enroll(visitor, id, '', chosen)).toMatchObject({ code: 0, data: null })
  })
})

describe('money', () => {
  // The entries in one state as pairs of user and cents, in the order of the ledger.
  const earned = (state: string) =>
    ledger.rows.filter((entry) => entry.state === state).map(({ userId, amount }) => [userId, amount])

  // The visitor pays 100 yuan on the recommendation of 1003 while the share is 10 percent. The
  // ratio then rises to 30, so the amounts that tests expect later, 1000 and 9000 cents, prove
  // that the share was fixed at payment.
  async function promoted(isSupportRefund: 0 | 1) {
    const id = await release({ enrollCostInfo: paid, isSupportRefund })
    Object.assign(activities.existing(id).rewards, { cashbackStatus: 1, cashbackRatio: 10 })
    await pay(visitor, id, 1003)
    activities.existing(id).rewards.cashbackRatio = 30
    return id
  }

  test('fee and promised share wait for the end, and for the last day of refunds; from its start till then nobody deletes the activity', async () => {
    const id = await promoted(1)
    const shares = [
      [1003, 1000],
      [1001, 9000],
    ]
    // The activity ends on June 10 at 12:00 and refunds stay open for seven days. One minute
    // before that the money is still pending, and the creator can't delete the activity.
    at('2026-06-17 11:59')
    expect(earned('pending')).toEqual(shares)
    expect(await caller(creator)(delActivity, { activityId: id })).toMatchObject({ code: 1 })
    // The same minute credits the money, ends the right to a refund and lets the activity be
    // deleted.
    at('2026-06-17 12:00')
    expect(earned('credited')).toEqual(shares)
    expect(await caller(visitor)(activityApplyRefund, { activityId: id })).toMatchObject({ code: 1 })
    expect(await caller(creator)(delActivity, { activityId: id })).toMatchObject({ code: 0 })
    // The guest's order outlives the activity: it still shows the title and that it is over, and
    // no longer offers a refund.
    const { data } = await caller(visitor)(getMyActivityOrderList, { toPage: 1 })
    expect(data).toMatchObject([{ title: '品茶会', status: 2, orderStatus: 1, isSupportRefund: 0 }])
  })

  test('without refunds the fees fall due as the activity ends', async () => {
    await promoted(0)
    at('2026-06-10 12:00')
    expect(earned('pending')).toEqual([])
  })

  // Moves the activity to another day in June as its creator. Enrolling ends on June 2 at 08:00,
  // which is before the end of even the earliest day used. A separate `end` lets the activity run
  // into the next day.
  async function moveTo(id: number, day: string, end = `${day} 12:00`) {
    const times = {
      startTime: `2026-06-${day} 09:00`,
      endTime: `2026-06-${end}`,
      endEnrollTime: '2026-06-02 08:00',
    }
    // Keeps the fee and the contact persons of the release, so the time is what changes and the
    // visitor hears of it as a guest.
    const told = { contactsUserId: '1001', enrollCostInfo: { ...paid, discountEndTime: '' } }
    const moved = { ...form, ...told, ...times, id }
    expect(await caller(creator)(updateActivity, moved as never)).toMatchObject({ code: 0 })
  }
  const orderOf = async (phone: string) => (await caller(phone)(getMyActivityOrderList, { toPage: 1 })).data[0]
  // The part of a message that tells guests of their right to a refund; tests look for it to see
  // who has been given one.
  const right = '不能参加可在活动结束后申请退款'

  // The right lapses seven days after the later of two ends: the one paid for, June 10, and the
  // present one. Moved to June 2 that makes 17, and to June 20 it makes 27. After 20 and then 12
  // it makes 19, so the day in between leaves no trace.
  test.each([
    { days: ['02'], lapses: '17' },
    { days: ['20'], lapses: '27' },
    { days: ['20', '12'], lapses: '19' },
  ])('moved to June $days, an activity earns no fee as long as guests may give their places back', async (moves) => {
    const id = await promoted(0)
    // One after the other, since each move must start from the result of the one before.
    for (const day of moves.days) await moveTo(id, day)
    expect(lastNews(1002)).toContain(right)
    at(`2026-06-${moves.days.at(-1)} 12:00`)
    // The activity was released without refunds, yet the order offers one because the activity has
    // moved.
    expect(await orderOf(visitor)).toMatchObject({ status: 2, isSupportRefund: 1 })
    at(`2026-06-${moves.lapses} 11:59`)
    expect(earned('pending')).toHaveLength(2)
    expect(await caller(creator)(delActivity, { activityId: id })).toMatchObject({ code: 1 })
    at(`2026-06-${moves.lapses} 12:00`)
    expect(earned('credited')).toHaveLength(2)
    expect(await caller(visitor)(activityApplyRefund, { activityId: id })).toMatchObject({ code: 1 })
  })

  test('back on its first day, an activity is again what its guests have paid for, but for those who came later', async () => {
    const id = await promoted(0)
    await moveTo(id, '20')
    // The third caller pays while the activity stands on June 20, so for them the return to June
    // 10 is a move.
    await pay(third, id)
    await moveTo(id, '10')
    expect([lastNews(1002), lastNews(1003)]).toEqual([
      expect.not.stringContaining(right),
      expect.stringContaining(right),
    ])
    at('2026-06-10 12:00')
    // These two are the visitor's fee and the promoter's share. The third caller's fee isn't among
    // them, as that guest may still ask for a refund.
    expect(earned('credited')).toHaveLength(2)
    expect(await caller(third)(activityApplyRefund, { activityId: id })).toMatchObject({ code: 0 })
  })

  test('an evening that goes on past midnight is still the one that its guests have paid for', async () => {
    const id = await promoted(0)
    // The end falls on June 11, but the start stays on June 10, so guests gain no right to a
    // refund and the fees fall due at the new end.
    await moveTo(id, '10', '11 01:00')
    expect(lastNews(1002)).not.toContain(right)
    at('2026-06-11 01:00')
    expect(earned('credited')).toHaveLength(2)
  })

  test('a refund after the end takes back fee, share and the promoter’s guest', async () => {
    const id = await promoted(1)
    const ranking = async () => (await caller()(getActivityPromotionRankingTopTen, { activityId: id })).data.length
    // Refunds are supported here, but guests can ask for them only once the activity has ended.
    expect(await caller(visitor)(activityApplyRefund, { activityId: id })).toMatchObject({ code: 1 })
    at('2026-06-11 10:00')
    expect(await caller(visitor)(activityApplyRefund, { activityId: id })).toMatchObject({ code: 0 })
    // The time for refunds ended on June 17, yet nothing is credited: the open request holds the
    // money back. The guest still counts for the promoter until the refund is carried out.
    at('2026-06-20 10:00')
    expect([earned('credited'), await ranking()]).toEqual([[], 1])
    // One action lists the open requests, and the other carries out the one whose order it is
    // given.
    const [{ orderNum }] = actions.get('activityRefunds')!.run({}) as { orderNum: string }[]
    actions.get('activityRefund')!.run({ orderNum })
    // Both ledger entries, fee and share, become void, while the guest gets one refund.
    expect([earned('void').length, refunds.rows.length, await ranking()]).toEqual([2, 1, 0])
  })

  test('an activity that is called off before it starts pays all places back, and each hears once', async () => {
    const id = await promoted(0)
    // Makes the visitor guest and contact person at once, so there are two reasons to write to
    // them, and still a single message may go out.
    activities.existing(id).contacts = [1001, 1002]
    expect(await caller(creator)(delActivity, { activityId: id })).toMatchObject({ code: 0 })
    // The creator's fee and the promoter's share are both void, and the guest gets the full 100
    // yuan back, not just the creator's 90.
    expect([earned('void').length, refunds.rows]).toMatchObject([2, [{ amount: 10_000 }]])
    expect(systemMessages.where('userId', 1002).map(({ message }) => message)).toEqual([
      '您支付的 100 元将原路退回：“品茶会”已取消。',
    ])
    const { data } = await caller(visitor)(getMyActivityOrderList, { toPage: 1 })
    expect(data).toMatchObject([{ title: '品茶会', orderStatus: 4 }])
  })

  test('a creator who closes their account sells no places: all are paid back', async () => {
    await promoted(0)
    // Closing the account has to have the same effect on the money as calling the activity off.
    await closeAccount(creator)
    expect([earned('void').length, refunds.rows]).toMatchObject([2, [{ amount: 10_000 }]])
  })
})

test('whoever takes part or helps hears when an activity moves or ends; whoever decides that, and other changes, are no news', async () => {
  const contacts = { contactsUserId: '1001,1002' }
  // The start differs from the form's 09:00, so the first edit below moves the activity too.
  const id = await release({ startTime: '2026-06-10 08:00' })
  await enroll(third, id)
  const news = () => [1001, 1002, 1003].map(lastNews)
  const edit = (phone: string, changes: object) =>
    caller(phone)(updateActivity, { ...form, ...contacts, ...changes, id } as never)
  // Makes 1002 a contact person and moves the start from 08:00 to 09:00 in one go. They hear of
  // their new role alone, not of a move from a time that they never knew.
  await edit(creator, {})
  // Another organizer is no news, so the list of messages to 1002 stays at one.
  await edit(creator, { organizer: '茶山' })
  expect(systemMessages.where('userId', 1002).map(({ message }) => message)).toEqual(['您已成为“品茶会”的联系人'])
  await edit(creator, { startTime: '2026-06-10 10:30' })
  const time = '“品茶会”时间改为 2026-06-10 10:30 至 2026-06-10 12:00。'
  // The creator made the change and hears nothing; the contact person gets the bare news, and the
  // guest also reads that their place remains.
  expect(news()).toEqual([undefined, time, `${time}您的报名继续有效。`])
  // Now the contact person decides, so the creator is told, and the last message of 1002 is still
  // the one about the time.
  await edit(visitor, { activityLocation: '三楼' })
  expect(news()).toEqual(['“品茶会”地点改为 杭州 三楼。', time, '“品茶会”地点改为 杭州 三楼。您的报名继续有效。'])
  await caller(creator)(delActivity, { activityId: id })
  expect(news()).toEqual(['“品茶会”地点改为 杭州 三楼。', '“品茶会”已取消。', '“品茶会”已取消。'])
})

test('whoever brings enough people gets in free; the creator, and a reward without a number, bring nobody anything', async () => {
  const id = await release({ enrollCostInfo: paid })
  const { rewards } = activities.existing(id)
  // The reward for invitations is on but asks for 0 people. Nobody may meet it, although 0 guests
  // would be enough by number alone.
  Object.assign(rewards, { inviteEnrollStatus: 1, inviteEnrollNum: 0, viewFreeStatus: 1, viewFreeNum: 1 })
  expect((await enroll(visitor, id)).data).not.toBeNull()
  // Two rounds of views, all on the recommendation of 1002. Loading again and viewing on one's own
  // recommendation must not count, which leaves the third caller as the one person brought.
  for (let load = 0; load < 2; load++)
    for (const phone of [visitor, third])
      await caller(phone)(getActivityInfo, { activityId: id, recommendUserId: 1002 })
  const info = async (phone: string) => (await caller(phone)(getActivityEnrollInfo, { activityId: id })).data
  expect(await info(third)).toMatchObject({ isMeetViewFreeNum: 0, isMeetInviteEnrollNum: 0 })
  expect(await info(visitor)).toMatchObject({ isMeetViewFreeNum: 1 })
  // Asking for two shows that the count is exactly one; with one again, the visitor gets in
  // without an order.
  rewards.viewFreeNum = 2
  expect(await info(visitor)).toMatchObject({ isMeetViewFreeNum: 0 })
  rewards.viewFreeNum = 1
  expect((await enroll(visitor, id)).data).toBeNull()
  // Four loads by two people make two views, and the recommender's own view counts here.
  expect(activities.existing(id).viewNum).toBe(2)
})
