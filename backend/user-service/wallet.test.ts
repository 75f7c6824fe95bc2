/*
 * Plays the wallet through from both sides: a seller registers as a merchant, earns and withdraws
 * through the app's calls, while staff decide through the backstage actions. App calls answer with
 * a code and a message even when refused, whereas a backstage action throws. The helpers build
 * forms that would pass, and each test changes just the fields it is about. Entries are booked
 * straight into the ledger where a test needs earnings.
 */
import { beforeEach, expect, test } from 'vitest'
import { getMerchantInfo, getMyBankList, registerMerchant, updateMerchantBank } from '@/api/pay-service'
import { getCode } from '@/api/push-service'
import { getIndexShop, getShopData } from '@/api/shop-service'
import { applyWithdrawal, getMyWalletInfo, getUserTransactionRecordList } from '@/api/user-service'
import { actions } from '../backstage'
import { book, settleEntries } from '../pay-service/ledger'
import { merchants } from '../pay-service/merchants'
import { texts } from '../push-service/smsCodes'
import { newShop } from '../shop-service/shops'
import { caller, closeAccount, lastNews } from '../testCaller'
import { table } from '../world'
import { openTestWorld } from '../worlds'
import { users } from './users'

const phone = '13800000002'
let seller: ReturnType<typeof caller>
let other: ReturnType<typeof caller>

beforeEach(() => {
  // Tests change users, ledger and merchants, so each starts from a new world.
  openTestWorld('home')
  seller = caller(phone)
  other = caller('13800000003')
})

const photo = 'http://phone.test/bucket/demo/people/2.png'
const identity = '330106199001011234'
const backstage = (name: string, fields: object) => actions.get(name)!.run(fields as never)

/**
 * Asks for a code as the app does, then reads it from the latest text message.
 */
async function code() {
  await seller(getCode, { phone, type: 2 })
  return texts.rows.at(-1)!.code
}
/**
 * `changes` come last and win over all else, even over the code that was just requested.
 */
const account = async (changes = {}) => ({
  openBank: '招商银行',
  settleAccountNo: '6214830000001234',
  contactPhone: phone,
  lawyerCertNo: identity,
  bankCardPhotoFront: photo,
  bankCardPhotoBack: photo,
  code: await code(),
  ...changes,
})
const registration = async (changes = {}) => ({
  ...(await account()),
  merchantType: 3 as const,
  certificateName: '周明远',
  certificateFrom: '20200101',
  certificateTo: '长期',
  lawyerCertPhotoFront: photo,
  lawyerCertPhotoBack: photo,
  ...changes,
})
const leaving = () => backstage('withdrawals', {}) as { withdrawalId: number }[]
const wallet = async () => (await seller(getMyWalletInfo, undefined)).data

/**
 * Brings the seller to where withdrawals are open: registered, and agreed to by staff.
 */
async function passed() {
  expect(await seller(registerMerchant, await registration())).toMatchObject({ code: 0 })
  backstage('merchant', { phone, answer: '同意' })
}

// The status goes from 1, waiting, to 3, rejected, and after a second attempt to 2, passed.
test('only a registration that has passed opens the way to the money, and one runs at a time', async () => {
  // A wrong code must leave nothing behind, or the next registration would be refused as already
  // running.
  expect((await seller(registerMerchant, await registration({ code: '0' }))).code).not.toBe(0)
  expect((await seller(registerMerchant, await registration())).code).toBe(0)
  expect(await wallet()).toMatchObject({ personalStatus: 1, bankNum: 0 })
  expect((await seller(registerMerchant, await registration())).message).toBe('上次提交的信息正在审核中')
  // 2 yuan is just enough, so the refusal can only come from the missing registration.
  expect((await seller(applyWithdrawal, { account: 3, amount: '2' })).message).toBe('请先完成商户认证')
  // Without a VIP level a company withdrawal is refused for that reason first, before its
  // registration is looked at.
  users.existing(1002).vipLevel = 0
  expect((await seller(applyWithdrawal, { account: 2, amount: '2' })).message).toBe('黄金会员才能开启企业提现')
  backstage('merchant', { phone, answer: '照片不清楚' })
  expect((await wallet()).personalStatus).toBe(3)
  expect(lastNews(1002)).toBe('请修改后重新提交。原因：照片不清楚')
  await passed()
  expect(await wallet()).toMatchObject({ personalStatus: 2, bankNum: 1 })
})

test('what was earned can be withdrawn once it is settled, to the cent', async () => {
  await passed()
  // Booked without a state, the sale still waits to be settled: 12345 cents show as 123.45 to
  // come, and none of it can be withdrawn.
  book({ userId: 1002, kind: 'shop', title: '商品销售收入', amount: 12345, orderNum: '7' })
  expect(await wallet()).toMatchObject({ totalAmount: 0, toBeSettledAmount: 123.45, shopAmount: 0 })
  settleEntries('7', 'credited')
  expect(await wallet()).toMatchObject({ totalAmount: 123.45, toBeSettledAmount: 0, shopAmount: 123.45 })

  // Nothing, a cent below the minimum, a cent more than there is, a fraction of a cent, and a
  // negative amount. The second argument of `expect` names the one that fails.
  for (const amount of ['', '1.99', '123.46', '5.001', '-5'])
    expect((await seller(applyWithdrawal, { account: 3, amount })).code, amount).toBe(1)
  // All three requests share a key: the repeat with the same amount succeeds silently, the one
  // with another amount is refused.
  const withdraw = async (amount: string) => (await seller(applyWithdrawal, { account: 3, amount, key: 'a' })).message
  // The first answer may have been lost.
  expect([await withdraw('123.45'), await withdraw('123.45')]).toEqual(['', ''])
  expect(await withdraw('50')).toBe('刚才的提现已提交，请返回钱包查看')
  // The balance falls as soon as the request is booked, before staff have paid. What the shop has
  // earned stays as it was.
  expect(await wallet()).toMatchObject({ totalAmount: 0, shopAmount: 123.45 })
  const rows = async (type: 0 | 1) => (await seller(getUserTransactionRecordList, { type, toPage: 1 })).data.length
  // The sale and a single withdrawal: the repeated request has booked nothing. The second tab
  // shows the sale alone.
  expect([await rows(0), await rows(1)]).toEqual([2, 1])
  const [{ withdrawalId, ...withdrawal }] = leaving()
  expect(withdrawal).toMatchObject({ phone, amount: 123.45, payout: 122.45, holder: '周明远' })
  // Rejecting books no new entry; the withdrawal becomes void and the full 123.45 is back, fee
  // included.
  backstage('withdrawal', { withdrawalId, answer: '银行卡号有误' })
  expect((await wallet()).totalAmount).toBe(123.45)
  expect(lastNews(1002)).toBe('您提现的 123.45 元已退回钱包。原因：银行卡号有误')
  expect(() => backstage('withdrawal', { withdrawalId, answer: '同意' })).toThrow('该提现已处理')
})

test('whoever closes their account still gets what they have withdrawn, and their papers are gone', async () => {
  await passed()
  // Credited at once, so that it can be withdrawn without settling an order first.
  book({ userId: 1002, kind: 'shop', title: '商品销售收入', amount: 5000, orderNum: '' }, 'credited')
  await seller(applyWithdrawal, { account: 3, amount: '50' })
  await closeAccount(phone)
  expect(merchants.rows).toEqual([])
  const [{ withdrawalId, ...withdrawal }] = leaving()
  // The merchant's record is gone, so name and card number come from the copy in the ledger entry.
  // 50 yuan less the fee of 1 makes 49.
  expect(withdrawal).toMatchObject({ payout: 49, holder: '周明远', settleAccountNo: '6214830000001234' })
  backstage('withdrawal', { withdrawalId, answer: '同意' })
  expect(leaving()).toEqual([])
})

// While a new card is waiting the status goes back to 1, and a rejection restores the former card
// along with status 2, not 3.
test('a new card counts once staff agree; rejected, the old one is back', async () => {
  await passed()
  const [{ id }] = (await seller(getMyBankList, undefined)).data
  const card = async () => (await seller(getMyBankList, undefined)).data[0]
  const change = { merchantId: id, openBank: '中国银行', settleAccountNo: '6216610000005678' }
  // Knowing the id of somebody else's merchant record is not enough to read it or to change its
  // card.
  expect((await other(getMerchantInfo, change)).code).toBe(1)
  expect((await other(updateMerchantBank, (await account(change)) as never)).code).toBe(1)
  // The identity number has to match the registered one.
  expect((await seller(updateMerchantBank, (await account({ ...change, lawyerCertNo: 'x' })) as never)).code).toBe(1)
  expect((await seller(updateMerchantBank, (await account(change)) as never)).code).toBe(0)
  // The owner sees the new card at once, though staff haven't agreed yet, with all but the last
  // four digits masked.
  expect(await card()).toMatchObject({ openBank: '中国银行', settleAccountNo: '************5678' })
  // Its list stays open meanwhile.
  expect(await wallet()).toMatchObject({ personalStatus: 1, bankNum: 1 })
  backstage('merchant', { phone, answer: '卡号与持卡人不符' })
  expect(await card()).toMatchObject({ openBank: '招商银行', settleAccountNo: '************1234' })
  expect(lastNews(1002)).toBe('提现将打款至原来的银行卡。原因：卡号与持卡人不符')
  expect((await wallet()).personalStatus).toBe(2)
})

test('handed-over papers are hidden, but nobody can make a picture vanish that others show', async () => {
  const upload = (name: string) => `http://phone.test/bucket/${name}.png`
  // The same stored picture as the address in `front`, written the way the backend keeps it.
  users.existing(1003).face = 'bucket://someonesFace.png'
  const front = { bankCardPhotoFront: upload('someonesFace') }
  // One picture serves as both sides of the identity card, so it is handed in twice.
  const photos = { ...front, lawyerCertPhotoFront: upload('papers1'), lawyerCertPhotoBack: upload('papers1') }
  expect((await seller(registerMerchant, await registration(photos))).code).toBe(0)
  backstage('merchant', { phone, answer: '同意' })
  const [{ id: merchantId }] = (await seller(getMyBankList, undefined)).data
  const card = await account({ merchantId, ...front, bankCardPhotoBack: upload('papers2') })
  expect((await seller(updateMerchantBank, card as never)).code).toBe(0)
  expect(backstage('merchants', {})).toMatchObject([{ bankCardPhotoBack: '/backstage/paper/papers2.png' }])
  const hidden = table<{ id: number; key: string }>('hiddenUploads').rows
  // The picture used twice is listed once, and the one that is another user's face stays visible.
  expect(hidden.map(({ key }) => key)).toEqual(['papers1.png', 'papers2.png'])
})

test('a company needs all its papers; once they have passed, its shop carries its name', async () => {
  users.existing(1002).vipLevel = 1
  const company = {
    merchantType: 2,
    lawyerName: '周明远',
    businessLicenseName: '远方影像有限公司',
    shortName: '远方',
    isCc: 1,
    businessLicenseCode: '91330106MA',
    businessLicenseTo: '长期',
    registeredCapital: '100',
    bankCodeId: 101,
    businessScope: '摄影服务',
    registerAddress: '杭州',
    businessLicensePhoto: photo,
    openingLicenseAccountPhoto: photo,
  }
  const register = async (changes: object) =>
    (await seller(registerMerchant, (await registration({ ...company, ...changes })) as never)).code
  // One missing picture is enough to be refused, and so is an unset `isCc`. Neither attempt stands
  // in the way of the complete one.
  expect(await register({ openingLicenseAccountPhoto: '' })).toBe(1)
  expect(await register({ isCc: 0 })).toBe(1)
  expect(await register({})).toBe(0)
  // Opened while the registration is still waiting, so the agreement has to reach a shop that
  // already exists.
  const shopId = newShop({ userId: 1002, shopName: '远方', logo: photo }).id
  backstage('merchant', { phone, answer: '同意' })
  expect((await other(getShopData, { shopId })).data.company).toBe('远方影像有限公司')
  expect((await other(getIndexShop, { shopId })).data.shopType).toBe(1)
})
