/*
 * Plays the life of a shop's staff through the same calls that the pages send: hiring, teams,
 * ranks, commissions and leaving. A fresh world with the same small staff is set up before each
 * test, so the tests don't depend on each other. Most act through one caller for each person and
 * then read either the answers or the stored users. The helper buy makes a paid order of fixed
 * prices, from which the expected amounts follow.
 */
import { beforeEach, expect, test } from 'vitest'
import {
  callWxXcxOrAlipayOrderPay,
  getOrderToken,
  getShopStaffCommissionOrderList,
  saveGoodsOrder,
} from '@/api/order-service'
import {
  applyStaff,
  dismissShopownerUser,
  dismissStaff,
  distributionStaffTeam,
  dropOutShop,
  editShopTeam,
  examineStaffApply,
  getShopStaffHappeningList,
  getShopStaffTodayInviteList,
  getShopTeamInfoData,
  getShopTeamList,
  getShopTeamPkList,
  getShopStaffList,
  getStaffApplyList,
  getStaffInfo,
  getStaffManagementInfo,
  openShop,
  replaceTeamShopowner,
  setShopCommission,
  setShopownerUser,
} from '@/api/shop-service'
import { getMyWalletInfo, getPersonalCenterInfo } from '@/api/user-service'
import { systemMessages } from '../common-service/systemMessages'
import { goods } from '../goods-service/goods'
import { addresses } from '../order-service/addresses'
import { goodsOrders, move, takeBack } from '../order-service/goodsOrders'
import { caller, lastNews } from '../testCaller'
import { dayOf } from '../time'
import { settleAll } from '../user-service/closing'
import { grant, revoke } from '../user-service/memberships'
import { newUser, users } from '../user-service/users'
import { now } from '../world'
import { openTestWorld } from '../worlds'
import { shops } from './shops'
import { hire, teams } from './staff'
import { staffApplications } from './staffApplications'

const shopId = 2001
const logo = 'bucket://demo/goods/1.jpg'
const manager = { phone: '13900000001', id: 3001 }
const clerk = { phone: '13900000002', id: 3002 }
const loner = { phone: '13900000003', id: 3003 }
const guest = { phone: '13900000004', id: 3004 }

type Ask = ReturnType<typeof caller>
/**
 * Filled anew before each test, so it can't be read while the tests are being declared.
 */
let owner: Ask
let ask: Record<'manager' | 'clerk' | 'loner' | 'guest', Ask>
let shopTeamId: number

/** A shop with a manager's team of one clerk, another clerk without a team, and somebody who might buy or apply. */
beforeEach(async () => {
  openTestWorld('home')
  const people = { manager, clerk, loner, guest }
  // The key becomes the name, which is why messages and tables further down speak of "clerk" and
  // "loner".
  for (const [name, person] of Object.entries(people)) newUser({ ...person, name })
  owner = caller('13800000001')
  ask = {
    manager: caller(manager.phone),
    clerk: caller(clerk.phone),
    loner: caller(loner.phone),
    guest: caller(guest.phone),
  }
  // All three start as clerks without a team. The order of the next steps matters: somebody in a
  // team can't be made manager by setShopownerUser, and the team exists only after its manager has
  // named it.
  for (const { id } of [manager, clerk, loner]) hire(users.existing(id), shops.existing(shopId))
  await owner(setShopownerUser, { shopId, objUserId: manager.id })
  await ask.manager(editShopTeam, { shopId, title: '春茶队', logo })
  // The team's id is read from the manager, whose record got it when the team was founded.
  shopTeamId = users.existing(manager.id).shopTeamId
  await owner(distributionStaffTeam, { shopId, objUserId: clerk.id, shopTeamId })
  await owner(setShopCommission, {
    shopId,
    shopownerCommission: '10',
    shopownerCommissionTow: '5',
    clerkCommission: '8',
  })
})

/**
 * Rank, shop and team in one line; three zeros mean that somebody works nowhere.
 */
const staffed = (id: number) => {
  const { staffLevel, subjectionShopId, shopTeamId } = users.existing(id)
  return [staffLevel, subjectionShopId, shopTeamId]
}

/**
 * Buys two pieces through the link of shareUserId and pays for them. Prices are stored in cents: 2
 * × 99.90 is 199.80 for the goods, and 8.00 freight makes 207.80. Commissions are reckoned from
 * the 199.80 alone.
 */
async function buy(buyer: Ask, buyerId: number, shareUserId: number) {
  const item = goods.rows.find((row) => row.shopId === shopId)!
  // Price and stock are set here so that the amounts don't hang on the demo goods.
  Object.assign(item.skus[0], { preferentialPrice: 9990, stock: 9 })
  item.frankingPrice = 800
  const address = { userName: '周', phone: '1', province: '', city: '', area: '', address: '路', isDefault: 1 as const }
  const { id: expressId } = addresses.add({ ...address, userId: buyerId })
  const orderToken = (await buyer(getOrderToken, { type: 2 })).data
  const chosen = { goodsId: item.id, goodsSkuId: item.skus[0].id, expressId, num: 2, payType: 0 as const, shareUserId }
  const { data } = await buyer(saveGoodsOrder, { orderToken, payChannels: 'xcx', ...chosen })
  await buyer(callWxXcxOrAlipayOrderPay, data)
  // The stored record and not the answer, since the tests move it on to later states.
  return goodsOrders.existing(data.orderId)
}

const commissions = async (who: Ask) =>
  (await who(getShopStaffCommissionOrderList, { toPage: 1, type: 0 })).data.map(({ amount, status }) => [
    amount,
    status,
  ])
const earned = async (who: Ask) => (await who(getMyWalletInfo, undefined)).data

// The clerk's 8% of 199.80 is 15.984, rounded to 15.98, and the manager's extra 5% is 9.99. The
// shop keeps the rest with the freight: 207.80 − 15.98 − 9.99 = 181.83.
test('one sale fills three purses, to the cent', async () => {
  const order = await buy(ask.guest, guest.id, clerk.id)
  // Rates and people stay those of the payment.
  await owner(setShopCommission, {
    shopId,
    shopownerCommission: '0',
    shopownerCommissionTow: '0',
    clerkCommission: '0',
  })
  expect([lastNews(clerk.id), lastNews(manager.id)]).toEqual([
    expect.stringContaining('员工佣金0%'),
    expect.stringContaining('店长佣金0%，店长额外佣金0%'),
  ])
  // Leaving the shop must not cost the clerk what was earned before.
  await ask.clerk(dropOutShop, { shopId })
  expect([await commissions(ask.clerk), await commissions(ask.manager)]).toEqual([[[15.98, 0]], [[9.99, 0]]])
  // Until the order gets this status the commissions stand at 0, as not yet settled; afterwards
  // they are at 1 and show up in the wallets.
  move(order, [1], 8)
  expect(await commissions(ask.clerk)).toEqual([[15.98, 1]])
  expect((await earned(ask.clerk)).employeeCommissionAmount).toBe(15.98)
  expect((await earned(ask.manager)).employeeCommissionAmount).toBe(9.99)
  expect((await earned(owner)).shopAmount).toBe(181.83)
})

test('goods that go back pay nobody but the merchant, who keeps the freight', async () => {
  const order = await buy(ask.guest, guest.id, clerk.id)
  expect((await ask.clerk(getStaffInfo, { objUserId: clerk.id })).data.totalSalesAmount).toBe(199.8)
  move(order, [1], 2)
  // Taking the goods back removes both commissions and the clerk's sales of 199.80, and of the
  // 207.80 only the freight of 8 is left to the shop.
  takeBack(order)
  expect([await commissions(ask.clerk), await commissions(ask.manager)]).toEqual([[], []])
  expect((await earned(owner)).shopAmount).toBe(8)
  expect((await ask.clerk(getStaffInfo, { objUserId: clerk.id })).data.totalSalesAmount).toBe(0)
})

// Each row names the buyer, the sharer and what the manager and then the clerk earn. The buyer is
// wrapped in a function because the rows are built before beforeEach has filled the callers. A
// manager's own sale brings 10%, which is 19.98, and nothing for the clerk. Buying through the own
// link ends before the manager's share too.
test.each([
  ['a manager sells', () => ask.guest, guest.id, manager.id, [[[19.98, 0]], []]],
  ['a manager buys from the own clerk', () => ask.manager, manager.id, clerk.id, [[], [[15.98, 0]]]],
  ['a clerk buys through the own link', () => ask.clerk, clerk.id, clerk.id, [[], []]],
  ['a stranger has shared the goods', () => ask.guest, guest.id, 1002, [[], []]],
])('who earns when %s', async (_, buyer, buyerId, sharer, expected) => {
  await buy(buyer(), buyerId, sharer)
  expect([await commissions(ask.manager), await commissions(ask.clerk)]).toEqual(expected)
})

test('a manager who becomes a member leaves clerks and earnings behind in order', async () => {
  await buy(ask.guest, guest.id, manager.id)
  await ask.guest(applyStaff, { shopId, shopTeamId })
  // Membership and a job as clerk exclude each other, so the grant takes the manager out of the
  // shop and dissolves the team. Revoking it afterwards doesn't bring the job back.
  grant(users.existing(manager.id), 1, 'gift')
  revoke(users.existing(manager.id), 'gift')
  expect([staffed(manager.id), staffed(clerk.id), teams.rows]).toEqual([[0, 0, 0], [1, shopId, 0], []])
  expect(await commissions(ask.manager)).toEqual([[19.98, 0]])
  // The guest had asked the team, which is gone; the application now waits with the owner instead
  // of getting lost.
  expect((await owner(getStaffApplyList, { shopId, toPage: 1, status: 0 })).data).toHaveLength(1)

  await owner(setShopownerUser, { shopId, objUserId: loner.id })
  await ask.loner(editShopTeam, { shopId, title: '秋茶队', logo })
  const [team] = (await ask.loner(getShopTeamList, { shopId, toPage: 1, type: 1 })).data
  // The clerk was left without a team but still in the shop, and so can join the next one.
  expect((await owner(distributionStaffTeam, { shopId, objUserId: clerk.id, shopTeamId: team.teamId })).code).toBe(0)
  expect(staffed(clerk.id)).toEqual([1, shopId, team.teamId])
})

test('a team takes all or nobody, and nobody once it is full', async () => {
  // With the clerk from the setup these make 99. The manager isn't counted, so exactly one place
  // is left of the 100.
  for (let count = 0; count < 98; count++) newUser({ phone: '', staffLevel: 1, subjectionShopId: shopId, shopTeamId })
  const wishes = [guest, { phone: '13900000005', id: 3005 }, { phone: '13900000006', id: 3006 }]
  wishes.slice(1).forEach((person) => newUser(person))
  // All three may apply, since an application takes no place yet.
  for (const { phone } of wishes) expect((await caller(phone)(applyStaff, { shopId, shopTeamId })).code).toBe(0)
  expect((await ask.guest(applyStaff, { shopId, shopTeamId })).message).toBe('您已申请，请等待审核')
  const ids = (await ask.manager(getStaffApplyList, { shopId, toPage: 1, status: 0 })).data.map(({ id }) => id)
  const all = { shopId, type: 0 as const, applyIds: ids.join(',') }
  // The first of the three would still fit, but the second doesn't, and the refusal undoes the
  // whole call. That is why the guest has no job in the next line.
  expect(await ask.manager(examineStaffApply, all)).toMatchObject({ code: 1, message: '“春茶队”已满100人' })
  expect(staffed(guest.id)).toEqual([0, 0, 0])
  // The list has the latest first, so the last id is that of the guest, who asked first.
  expect((await ask.manager(examineStaffApply, { ...all, applyIds: String(ids.at(-1)) })).code).toBe(0)
  expect(staffed(guest.id)).toEqual([1, shopId, shopTeamId])
  // Accepting one leaves the other two waiting; the failed attempt has used up none of them.
  expect((await ask.manager(getPersonalCenterInfo, undefined)).data.staffWaitReviewNum).toBe(2)
  newUser({ phone: '13900000007' })
  // From 100 on, the refusal comes with the application itself and no longer with the decision.
  expect((await caller('13900000007')(applyStaff, { shopId, shopTeamId })).message).toBe('该团队已满')
})

test('what is sent again, since the answer got lost, reads as done, and is told once', async () => {
  const told = (id: number) => systemMessages.rows.filter(({ userId }) => userId === id).length
  const about = (objUserId: number) => ({ shopId, objUserId })
  // The steps build on each other, so their order counts. Loner joins the team, takes it over and
  // is then demoted, which dissolves it; only without a team can loner be made manager again by
  // the fourth step.
  const steps = [
    [loner, () => owner(distributionStaffTeam, { ...about(loner.id), shopTeamId })],
    [loner, () => owner(replaceTeamShopowner, { ...about(loner.id), shopTeamId })],
    [loner, () => owner(dismissShopownerUser, about(loner.id))],
    [loner, () => owner(setShopownerUser, about(loner.id))],
    [clerk, () => owner(dismissStaff, about(clerk.id))],
    [loner, () => ask.loner(dropOutShop, { shopId })],
  ] as const
  for (const [{ id }, send] of steps) {
    expect((await send()).code).toBe(0)
    // Counted between the two sendings, so that the first may tell something and the second must
    // not.
    const before = told(id)
    expect((await send()).code).toBe(0)
    expect(told(id)).toBe(before)
  }
  expect([staffed(loner.id), staffed(clerk.id)]).toEqual(Array(2).fill([0, 0, 0]))
})

test('ranks change hands, and whoever is concerned is told', async () => {
  const change = { shopId, objUserId: clerk.id }
  // The clerk is in a team that has a manager; the code of its own sets this refusal apart from
  // the ordinary 1.
  expect((await owner(setShopownerUser, change)).code).toBe(3333)
  expect((await owner(replaceTeamShopowner, { ...change, shopTeamId: 1 })).code).toBe(1)
  expect((await owner(replaceTeamShopowner, { ...change, shopTeamId })).code).toBe(0)
  // The two swap ranks and both stay in the team.
  expect([staffed(clerk.id), staffed(manager.id)]).toEqual([
    [2, shopId, shopTeamId],
    [1, shopId, shopTeamId],
  ])
  expect(lastNews(manager.id)).toContain('clerk已成为“春茶队”的店长')
  expect((await owner(dismissShopownerUser, change)).code).toBe(0)
  // Demoting the manager dissolves the team, so the former manager, by now a clerk in it, loses it
  // as well.
  expect([staffed(clerk.id), staffed(manager.id)]).toEqual([
    [1, shopId, 0],
    [1, shopId, 0],
  ])
  expect(lastNews(manager.id)).toContain('“春茶队”已解散')
})

test('a shop recruits as long as its owner is a diamond member; its staff stay', async () => {
  const recruiting = async () => (await ask.guest(getShopStaffList, { toPage: 1 })).data.map(({ id }) => id)
  // Sent while the shop still recruits, so that an application is there when the membership
  // lapses.
  await ask.guest(applyStaff, { shopId })
  expect(await recruiting()).toEqual([shopId])
  // Written straight into the record, as if the time had run out.
  Object.assign(users.existing(1001), { vipLevel: 0, isVipExpire: 1 })
  expect(await recruiting()).toEqual([])
  expect((await ask.guest(applyStaff, { shopId, shopTeamId })).message).toBe('该店铺暂不招募店员')
  expect((await owner(getStaffApplyList, { shopId, toPage: 1, status: 0 })).message).toContain('钻石会员')
  // Only new people are kept out: the clerk keeps rank, shop and team.
  expect(staffed(clerk.id)).toEqual([1, shopId, shopTeamId])
})

test('staff own no shop, and owners apply nowhere', async () => {
  const form = { logo, shopName: '店', shopClassifyId: 1, province: '省', city: '市', area: '区', address: '路' }
  const shop = { ...form, userName: '周', phone: '1', takeAddress: '路' }
  expect((await ask.clerk(openShop, shop)).message).toContain('退出店铺后才能开店')
  await ask.guest(applyStaff, { shopId })
  expect((await ask.guest(openShop, shop)).code).toBe(0)
  // Opening a shop withdrew the guest's application, so the owner finds none.
  expect((await owner(getStaffApplyList, { shopId, toPage: 1, status: 0 })).data).toEqual([])
  expect((await ask.guest(applyStaff, { shopId })).message).toContain('已有自己的店铺')
  expect((await ask.clerk(applyStaff, { shopId: 2002 })).message).toContain('已是店铺员工')
})

test('a closed shop sets its staff free', () => {
  settleAll(users.existing(1001))
  // User 1001 owns the shop. Closing that account clears rank, shop and team of the whole staff,
  // the manager's included.
  expect([manager, clerk, loner].map(({ id }) => staffed(id))).toEqual(Array(3).fill([0, 0, 0]))
})

test('everybody sees and decides what is theirs', async () => {
  const team = { shopId, shopTeamId }
  const table = { shopId, toPage: 1, key: '' }
  const range = { shopId, toPage: 1, startTime: dayOf(now()), endTime: dayOf(now()) }
  // Put to the shop and not to the team, so the manager must not be able to decide on it.
  await ask.guest(applyStaff, { shopId })
  const applyIds = String(staffApplications.rows[0].id)
  // Calls by what they are about. The names of those that succeed are the result, in this order,
  // which the expected lists follow.
  const asked = {
    'its name and logo': (who: Ask) => who(editShopTeam, { shopId, title: '早春队', logo }),
    assigning: (who: Ask) => who(distributionStaffTeam, { shopId, objUserId: loner.id, shopTeamId }),
    'who asks the shop': (who: Ask) => who(examineStaffApply, { shopId, type: 1, applyIds }),
    header: (who: Ask) => who(getStaffManagementInfo, { shopId }),
    team: (who: Ask) => who(getShopTeamInfoData, team),
    comparing: (who: Ask) => who(getShopTeamPkList, range),
    applications: (who: Ask) => who(getStaffApplyList, { shopId, toPage: 1, status: 0 }),
    rates: (who: Ask) =>
      who(setShopCommission, { shopId, shopownerCommission: '1', shopownerCommissionTow: '1', clerkCommission: '1' }),
    'too high rates': (who: Ask) =>
      who(setShopCommission, { shopId, shopownerCommission: '20', shopownerCommissionTow: '1', clerkCommission: '1' }),
    dismissing: (who: Ask) => who(dismissStaff, { shopId, objUserId: loner.id }),
  }
  // Sends the calls one after the other in the same world, so those that succeed really change it.
  const allowed = async (who: Ask) => {
    const answers = []
    for (const [name, call] of Object.entries(asked)) if ((await call(who)).code === 0) answers.push(name)
    return answers
  }
  const seen = async (who: Ask) => (await who(getShopStaffHappeningList, table)).data?.map(({ userId }) => userId)
  // The owner sees the whole staff, a clerk the own team with its manager, and somebody without a
  // team only themselves.
  expect(await seen(owner)).toEqual([manager.id, clerk.id, loner.id])
  expect(await seen(ask.clerk)).toEqual([manager.id, clerk.id])
  expect(await seen(ask.loner)).toEqual([loner.id])
  expect(await allowed(ask.guest)).toEqual([])
  expect(await allowed(ask.loner)).toEqual(['header'])
  expect(await allowed(ask.clerk)).toEqual(['header', 'team'])
  expect(await allowed(ask.manager)).toEqual(['its name and logo', 'header', 'team', 'comparing', 'applications'])
  const ofOwners = Object.keys(asked).filter((name) => !['its name and logo', 'too high rates'].includes(name))
  // The owner comes last because these calls do take effect: loner is put into the team and then
  // dismissed. A team's name is its manager's affair, and a rate of 20 is above the limit of 19
  // even for the owner.
  expect(await allowed(owner)).toEqual(ofOwners)
})

test('tables put the highest first under an arrow down, and teams are compared by their sales of those days', async () => {
  // Gives the clerk the highest sales, and the next line gives loner the only invited customer, so
  // the two columns have different leaders.
  await buy(ask.guest, guest.id, clerk.id)
  newUser({ phone: '', recommendUserId: loner.id, registerTime: now() })
  const happening = async (inviteSort: -1 | 0 | 1, salesAmountSort: -1 | 0 | 1) =>
    (await owner(getShopStaffHappeningList, { shopId, toPage: 1, inviteSort, salesAmountSort })).data[0].userId
  // A 0 beside a -1 brings the leader of that column to the top: loner by customers, the clerk by
  // sales. With 0 in both, the customers decide.
  expect([await happening(0, -1), await happening(-1, 0), await happening(0, 0)]).toEqual([
    loner.id,
    clerk.id,
    loner.id,
  ])
  const today = await owner(getShopStaffTodayInviteList, { shopId, toPage: 1, todayInviteSort: 1 })
  expect(today.data[0]).toEqual({ userId: loner.id, userName: 'loner', level: 0, todayInviteUserNum: 1 })
  const day = dayOf(now())
  // It belongs to the team of its payment, whoever has left since.
  await ask.clerk(dropOutShop, { shopId })
  // The manager isn't counted as a member, so none is left once the clerk has gone. The sale stays
  // with the team at 199.80, and nothing of it is settled as the order is only paid.
  expect((await ask.manager(getShopTeamPkList, { shopId, toPage: 1, startTime: day, endTime: day })).data).toEqual([
    { shopTeamTitle: '春茶队', memberNum: 0, goodsTotalSaleAmount: 199.8, goodsSettledAmount: 0 },
  ])
})
