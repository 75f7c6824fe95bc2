/*
 * Takes registrations of merchants, changes of their bank card and the choice of an account for
 * payouts, and lets staff decide on what is waiting. A registration is stored with status 1, and
 * the staff's answer makes it 2 or 3. A new card is written into the merchant at once, with the
 * old one kept in `former` until staff agree or put it back. Texts, photos and the code from the
 * text message are checked before anything is stored.
 */
import {
  getBankCodeList,
  getBankList,
  getMerchantInfo,
  getMyBankList,
  getUserRealnameCertificationStatus,
  registerMerchant,
  updateMerchantBank,
  type EnterpriseMerchant,
  type PersonalMerchant,
} from '@/api/pay-service'
import { JumpType } from '@/api/records/push'
import { setUserReceivablesAccount } from '@/api/user-service'
import { answer, answerUser } from '../call'
import { checked, is } from '../checks'
import { tellUser } from '../common-service/systemMessages'
import { backstage } from '../backstage'
import { redeemCode } from '../push-service/smsCodes'
import { page, Refusal } from '../reply'
import { shops } from '../shop-service/shops'
import { dateTime } from '../time'
import { hideUploads, uploadedAs } from '../uploads'
import { finishTasks } from '../user-service/points'
import { existingUser, users } from '../user-service/users'
import { now } from '../world'
import { banks, branches } from './banks'
import {
  certificationOf,
  merchantOf,
  merchants,
  merchantStatuses,
  receivables,
  settlementsOf,
  type Merchant,
} from './merchants'

// The list is the same for everybody, so the handler takes no user. Without a `key` it is
// complete, since every name includes ''.
answer(getBankList, ({ key = '', toPage }) =>
  page(
    banks.filter(({ bankName }) => bankName.includes(key)),
    toPage,
    (bank) => bank,
  ),
)
answer(getBankCodeList, ({ key = '', toPage }) =>
  page(
    branches.filter(({ bank }) => bank.includes(key)),
    toPage,
    (branch) => branch,
  ),
)

/**
 * Shared by registration and change of card. Both take `code` and `lawyerCertNo` out and spread
 * the rest into the merchant, so a field added here is stored there too.
 */
const account = {
  openBank: is.text('银行名称', 50),
  settleAccountNo: is.text('银行卡号', 25),
  contactPhone: is.mobile,
  lawyerCertNo: is.text('身份证号码', 18),
  code: is.text('验证码', 10),
}

/**
 * Keyed by `merchantType`, in the words that staff and users read.
 */
const kinds = { 3: '个人', 2: '企业' }

const cardPhotos = { bankCardPhotoFront: is.file, bankCardPhotoBack: is.file }
const day = (name: string) => is.text(name, 10)
const holder = {
  certificateName: is.text('姓名', 15),
  certificateFrom: day('身份证有效期'),
  certificateTo: day('身份证有效期'),
  lawyerCertPhotoFront: is.file,
  lawyerCertPhotoBack: is.file,
}
const company = {
  businessLicenseName: is.text('对公账户名', 100),
  shortName: is.text('公司简称', 100),
  bankCodeId: is.id,
  businessLicenseCode: is.text('营业执照号', 18),
  businessLicenseTo: day('营业执照有效期'),
  registeredCapital: is.text('注册资金', 15),
  businessScope: is.text('经营范围', 1000),
  registerAddress: is.text('注册地址', 200),
  isCc: is.oneOf([0, 1]),
  businessLicensePhoto: is.file,
  openingLicenseAccountPhoto: is.file,
}
/**
 * Asked of companies whose `isCc` is 0.
 */
const organization = {
  organizationCode: is.text('组织机构代码', 18),
  organizationCodePhoto: is.file,
  organizationCodeFrom: day('组织机构代码有效期'),
  organizationCodeTo: day('组织机构代码有效期'),
}

/**
 * A person sends identity papers and photos of the card; a company sends identity and company
 * papers, and those of `organization` unless `isCc` is 1.
 */
function papersIn(fields: PersonalMerchant | EnterpriseMerchant): Merchant['papers'] {
  if (Number(fields.merchantType) === 3) return checked(fields as PersonalMerchant, { ...holder, ...cardPhotos })
  const papers = checked(fields as EnterpriseMerchant, { ...holder, ...company })
  return papers.isCc ? papers : { ...papers, ...checked(fields as EnterpriseMerchant, organization) }
}

/**
 * Photos are told by their field's name: one without `Photo` in it would never reach
 * `hideUploads`.
 */
const photosIn = (papers: Merchant['papers']) =>
  Object.entries(papers).flatMap(([name, value]) => (name.includes('Photo') ? String(value) : []))

answerUser(registerMerchant, (fields, user) => {
  const { merchantType } = checked(fields, { merchantType: is.oneOf([2, 3]) })
  if (merchantType === 2 && !user.vipLevel) throw new Refusal('黄金会员才能注册企业商户')
  // A passed merchant with a new card under review counts as 1 here. After a rejection, 3, the way
  // is free: another row is added, and `merchantOf` takes the latest.
  const known = merchantStatuses(user)[merchantType === 3 ? 'personalStatus' : 'companyStatus']
  if (known === 1) throw new Refusal('上次提交的信息正在审核中')
  if (known === 2) throw new Refusal('您已通过认证')
  const { code, lawyerCertNo, ...bank } = checked(fields, account)
  // Identity numbers have 18 characters, or 15 in the old form; `account` sets only the upper
  // limit.
  if (![15, 18].includes(lawyerCertNo.length)) throw new Refusal('请输入正确的身份证号码')
  const papers = papersIn(fields)
  // Last, so that a refusal leaves the code good for the next try.
  redeemCode(bank.contactPhone, 2, code)
  // After the code, so that a refused try hides no pictures.
  hideUploads(photosIn(papers))
  merchants.add({
    ...bank,
    userId: user.id,
    merchantType,
    status: 1,
    certNo: lawyerCertNo,
    papers,
    openTime: now(),
    holder: String(papers.certificateName),
    company: String(papers.businessLicenseName ?? ''),
  })
})

/**
 * Somebody else's merchant is refused in the words that the table has for a missing one, so the
 * answer doesn't tell that it exists.
 */
const ownMerchant = (userId: number, id: unknown) => {
  const merchant = merchants.existing(Number(id))
  if (merchant.userId !== userId) throw new Refusal('该商户不存在')
  return merchant
}

answerUser(getMerchantInfo, ({ merchantId }, user) => ({ lawyerName: ownMerchant(user.id, merchantId).holder }))

/** Only its end is shown. */
const masked = (accountNo: string) => '*'.repeat(Math.max(0, accountNo.length - 4)) + accountNo.slice(-4)

answerUser(getMyBankList, (_, user) =>
  settlementsOf(user).map(({ id, merchantType, openBank, settleAccountNo, openTime }) => ({
    id,
    merchantType,
    openBank,
    settleAccountNo: masked(settleAccountNo),
    openTime: dateTime(openTime),
  })),
)

// Only a person who has passed can change the card, one change at a time. `status` stays 2
// meanwhile; it is `former` that marks the review.
answerUser(updateMerchantBank, (fields, user) => {
  const merchant = ownMerchant(user.id, fields.merchantId)
  if (merchant.merchantType !== 3 || merchant.status !== 2) throw new Refusal('请先完成个人商户认证')
  if (merchant.former) throw new Refusal('上次更换的银行卡正在审核中')
  const { code, lawyerCertNo, ...bank } = checked(fields, account)
  const photos = checked(fields, cardPhotos)
  // Compared before the code is redeemed, so that a mistyped number doesn't use it up.
  if (lawyerCertNo !== merchant.certNo) throw new Refusal('身份证号与认证信息不一致')
  redeemCode(bank.contactPhone, 2, code)
  hideUploads(Object.values(photos))
  // Read before the assignment below overwrites them: `former` must hold the old account for a
  // rejection to restore it.
  const { openBank, settleAccountNo, contactPhone, openTime } = merchant
  const papers = { ...merchant.papers }
  Object.assign(merchant, {
    ...bank,
    papers: { ...papers, ...photos },
    openTime: now(),
    former: { openBank, settleAccountNo, contactPhone, openTime, papers },
  })
})

answerUser(getUserRealnameCertificationStatus, (_, user) => certificationOf(user))

answerUser(setUserReceivablesAccount, (fields, user) => {
  const { receivablesAccount } = checked(fields, { receivablesAccount: is.oneOf([2, 3]) })
  // The latest registration of the chosen kind must have passed. The refusal's number tells the
  // page which kind is lacking.
  if (merchantOf(user, receivablesAccount)?.status !== 2)
    throw new Refusal('请先完成商户认证', receivablesAccount === 3 ? 5555 : 7777)
  // The row's id is the user's, so there is one choice for each user, and a later one replaces it.
  const known = receivables.get(user.id)
  if (known) known.account = receivablesAccount
  else receivables.add({ id: user.id, account: receivablesAccount })
})

/**
 * Either a first review or a new card; the staff's list and their decision both go by this.
 */
const waits = (merchant: Merchant) => merchant.status === 1 || Boolean(merchant.former)

/**
 * An uploaded picture becomes an address that staff can open; names, dates and numbers pass
 * unchanged.
 */
function forStaff(paper: string | number) {
  const key = uploadedAs(String(paper))
  return key ? `/backstage/paper/${key}` : paper
}

backstage('merchants', '待审核的商户', {}, () =>
  merchants.rows.filter(waits).map(({ userId, merchantType, papers, former, certNo, ...bank }) => ({
    phone: users.existing(userId).phone,
    kind: kinds[merchantType],
    isNewCard: Boolean(former),
    certNo,
    openBank: bank.openBank,
    settleAccountNo: bank.settleAccountNo,
    contactPhone: bank.contactPhone,
    ...Object.fromEntries(Object.entries(papers).map(([name, value]) => [name, forStaff(value)])),
  })),
)

backstage('identity', '商户登记的身份证号，更换银行卡时要填', { phone: '手机号' }, ({ phone }) =>
  merchants.where('userId', existingUser(phone).id).map(({ certNo }) => certNo),
)

// Exactly “同意” agrees; any other text rejects and is sent to the user as the reason. If a personal
// and a company registration both wait, one answer settles the first found, and the other needs
// its own.
backstage('merchant', '审核商户', { phone: '手机号', answer: '同意，或驳回的原因' }, ({ phone, answer }) => {
  if (!answer) throw new Refusal('请填写“同意”或驳回的原因')
  const user = existingUser(phone)
  const merchant = merchants.where('userId', user.id).find(waits)
  if (!merchant) throw new Refusal('没有待审核的商户信息')
  const isAgreed = answer === '同意'
  // Read before `former` is cleared below, since the message still depends on it.
  const isNewCard = Boolean(merchant.former)
  if (merchant.former) {
    // Puts back bank, number, phone, time and papers together. On agreement the new ones are
    // already in place, and clearing `former` is enough.
    if (!isAgreed) Object.assign(merchant, merchant.former)
    merchant.former = undefined
  } else merchant.status = isAgreed ? 2 : 3
  const shop = shops.get(user.shopId)
  // Once its owner's company has passed, the shop itself changes type; a personal merchant leaves
  // it alone.
  if (isAgreed && merchant.merchantType === 2 && shop) shop.shopType = 1
  finishTasks(user)
  const title = `${kinds[merchant.merchantType]}商户${isNewCard ? '更换银行卡' : ''}审核${isAgreed ? '已通过' : '未通过'}`
  const message = outcomeOf(isAgreed, isNewCard) + (isAgreed ? '' : `原因：${answer}`)
  tellUser(user.id, { title, message, jumpUrl: '/pages/wallet/wallet' }, { jumpType: JumpType.wallet })
})

/**
 * The first half of the message. A rejected new card gives “提现将打款至原来的银行卡。”, and the caller appends
 * the reason.
 */
function outcomeOf(isAgreed: boolean, isNewCard: boolean) {
  if (isNewCard) return `提现将打款至${isAgreed ? '新的' : '原来的'}银行卡。`
  return isAgreed ? '现在可以提现了。' : '请修改后重新提交。'
}
