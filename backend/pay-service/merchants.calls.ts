import {
  getBankCodeList,
  getBankList,
  getMerchantInfo,
  getMyBankList,
  getUserRealnameCertificationStatus,
  registerMerchant,
  updateMerchantBank,
} from '@/api/pay-service'
import { setUserReceivablesAccount } from '@/api/user-service'
import { answer, answerUser } from '../call'
import { checked, is } from '../checks'
import { backstage } from '../backstage'
import { redeemCode } from '../push-service/smsCodes'
import { pushToUser } from '../pushes'
import { page, Refusal } from '../reply'
import { shops } from '../shop-service/shops'
import { dateTime } from '../time'
import { hideUploads } from '../uploads'
import { userWithPhone } from '../user-service/users'
import { now } from '../world'
import {
  banks,
  branches,
  certificationOf,
  merchantOf,
  merchants,
  merchantStatuses,
  receivables,
  type Merchant,
} from './merchants'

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

const account = {
  openBank: is.text('银行名称', 50),
  settleAccountNo: is.text('银行卡号', 25),
  contactPhone: is.mobile,
  lawyerCertNo: is.text('身份证号码', 18),
  code: is.text('验证码', 10),
}

const kinds = { 3: '个人', 2: '企业' }

/** Papers that were handed over are for the staff alone. */
const photosIn = (papers: Record<string, string>) =>
  Object.entries(papers).flatMap(([name, value]) => (name.includes('Photo') ? value : []))

answerUser(registerMerchant, (fields, user) => {
  const { merchantType } = checked(fields, { merchantType: is.oneOf([2, 3]) })
  if (merchantType === 2 && !user.vipLevel) throw new Refusal('黄金会员才能注册企业商户')
  const known = merchantStatuses(user)[merchantType === 3 ? 'personalStatus' : 'companyStatus']
  if (known === 1) throw new Refusal('上次提交的信息正在审核中')
  if (known === 2) throw new Refusal('您已通过认证')
  const { code, lawyerCertNo, ...bank } = checked(fields, account)
  const { certificateName, certificateFrom, certificateTo } = checked(fields, {
    certificateName: is.text('姓名', 15),
    certificateFrom: is.text('身份证有效期', 10),
    certificateTo: is.text('身份证有效期', 10),
  })
  if (![15, 18].includes(lawyerCertNo.length)) throw new Refusal('请输入正确的身份证号码')
  const given = fields as unknown as Record<string, unknown>
  const papers = Object.fromEntries(
    Object.entries(given).flatMap(([name, value]) =>
      ['token', 'code', 'timestamp', 'sign'].includes(name) ? [] : [[name, String(value).slice(0, 500)]],
    ),
  )
  const needed = ['lawyerCertPhotoFront', 'lawyerCertPhotoBack']
  needed.push(...(merchantType === 3 ? ['bankCardPhotoFront', 'bankCardPhotoBack'] : ['businessLicensePhoto']))
  needed.forEach((name) => is.file(papers[name] ?? ''))
  // Last, so that a refusal leaves the code good for the next try.
  redeemCode(bank.contactPhone, 2, code)
  merchants.add({
    ...{ ...bank, userId: user.id, merchantType, status: 1, holder: certificateName, certNo: lawyerCertNo },
    ...{ company: papers.businessLicenseName ?? '', papers: { ...papers, certificateFrom, certificateTo } },
    openTime: now(),
  })
  hideUploads(photosIn(papers))
})

const ownMerchant = (userId: number, id: unknown) => {
  const merchant = merchants.existing(Number(id))
  if (merchant.userId !== userId) throw new Refusal('该商户不存在')
  return merchant
}

answerUser(getMerchantInfo, ({ merchantId }, user) => ({ lawyerName: ownMerchant(user.id, merchantId).holder }))

/** Only its end is shown. */
const masked = (accountNo: string) => '*'.repeat(Math.max(0, accountNo.length - 4)) + accountNo.slice(-4)

answerUser(getMyBankList, (_, user) =>
  ([3, 2] as const)
    .flatMap((type) => merchantOf(user, type) ?? [])
    .filter(({ status }) => status === 2)
    .map(({ id, merchantType, openBank, settleAccountNo, openTime }) => ({
      ...{ id, merchantType, openBank, settleAccountNo: masked(settleAccountNo), openTime: dateTime(openTime) },
    })),
)

answerUser(updateMerchantBank, (fields, user) => {
  const merchant = ownMerchant(user.id, fields.merchantId)
  if (merchant.merchantType !== 3 || merchant.status !== 2) throw new Refusal('请先完成个人商户认证')
  if (merchant.former) throw new Refusal('上次更换的银行卡正在审核中')
  const { code, lawyerCertNo, ...bank } = checked(fields, account)
  const photos = checked(fields, { bankCardPhotoFront: is.file, bankCardPhotoBack: is.file })
  if (lawyerCertNo !== merchant.certNo) throw new Refusal('身份证号与认证信息不一致')
  redeemCode(bank.contactPhone, 2, code)
  const { openBank, settleAccountNo, contactPhone } = merchant
  Object.assign(merchant, { ...bank, former: { openBank, settleAccountNo, contactPhone }, openTime: now() })
  hideUploads(Object.values(photos))
})

answerUser(getUserRealnameCertificationStatus, (_, user) => certificationOf(user))

answerUser(setUserReceivablesAccount, (fields, user) => {
  const { receivablesAccount } = checked(fields, { receivablesAccount: is.oneOf([2, 3]) })
  if (merchantOf(user, receivablesAccount)?.status !== 2)
    throw new Refusal('请先完成商户认证', receivablesAccount === 3 ? 5555 : 7777)
  const known = receivables.get(user.id)
  if (known) known.account = receivablesAccount
  else receivables.add({ id: user.id, account: receivablesAccount })
})

const waits = (merchant: Merchant) => merchant.status === 1 || Boolean(merchant.former)

backstage('merchants', '待审核的商户', {}, () =>
  merchants.rows.filter(waits).map(({ userId, merchantType, papers, former, openBank, settleAccountNo }) => ({
    ...{ userId, kind: kinds[merchantType], isNewCard: Boolean(former), openBank, settleAccountNo },
    ...Object.fromEntries(
      Object.entries(papers).map(([name, value]) => [
        name,
        name.includes('Photo') ? value.replace(/^.*\//, '/backstage/paper/') : value,
      ]),
    ),
  })),
)

backstage('merchant', '审核商户', { phone: '手机号', answer: '同意，或驳回的原因' }, ({ phone, answer }) => {
  const user = userWithPhone(phone)!
  const merchant = merchants.rows.find((row) => row.userId === user.id && waits(row))
  if (!merchant) throw new Refusal('没有待审核的商户信息')
  const isAgreed = answer === '同意'
  if (merchant.former) {
    if (!isAgreed) Object.assign(merchant, merchant.former)
    merchant.former = undefined
  } else merchant.status = isAgreed ? 2 : 3
  const shop = shops.get(user.shopId)
  if (isAgreed && merchant.merchantType === 2 && shop) shop.shopType = 1
  const title = `${kinds[merchant.merchantType]}商户审核${isAgreed ? '已通过' : '未通过'}`
  pushToUser(user.id, { jumpType: 14, title, body: isAgreed ? '现在可以提现了' : answer })
})
