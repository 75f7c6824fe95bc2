import { service } from './service'
import type { Paged } from './records/common'
import type { Bank, BankBranch, CertificationStatus, SettlementCard } from './records/merchant'
import type { Id } from './records/user'

interface BankAccount {
  /** The bank's name. */
  openBank: string
  settleAccountNo: string
  /** The phone that the bank knows the holder by. */
  contactPhone: string
  /** The holder's identity number. */
  lawyerCertNo: string
  /** From the SMS. */
  code: string
}

interface BankCardPhotos {
  bankCardPhotoFront: string
  bankCardPhotoBack: string
}

interface Registration extends BankAccount {
  /** The holder's name. */
  certificateName: string
  /** The identity card's first and last day, as 20240501; "长期" where it has no last. */
  certificateFrom: string
  certificateTo: string
  lawyerCertPhotoFront: string
  lawyerCertPhotoBack: string
}

export interface PersonalMerchant extends Registration, BankCardPhotos {
  merchantType: 3
}

export interface EnterpriseMerchant extends Registration {
  merchantType: 2
  /** As `certificateName`. */
  lawyerName: string
  /** The bank's branch. */
  bankCodeId: Id
  /** As on the business licence. */
  businessLicenseName: string
  shortName: string
  businessLicenseCode: string
  /** The last day, as 20240501, or "长期". */
  businessLicenseTo: string
  businessScope: string
  registerAddress: string
  registeredCapital: string
  businessLicensePhoto: string
  openingLicenseAccountPhoto: string
  /** 1: the licence stands for the organisation's certificate as well; with 0 the four fields below are sent. */
  isCc: 0 | 1
  organizationCode?: string
  organizationCodeFrom?: string
  organizationCodeTo?: string
  organizationCodePhoto?: string
}

interface Merchant {
  /** The `SettlementCard`. */
  merchantId: Id
}

type Search = { key: string } & Paged

const pay = service('pay-service/pay')

export const registerMerchant = pay.signed<PersonalMerchant | EnterpriseMerchant>('registerMerchant')
export const updateMerchantBank = pay.signed<Merchant & BankAccount & BankCardPhotos>('updateMerchantBank')
/** `lawyerName`: the card's holder. */
export const getMerchantInfo = pay.signed<Merchant, { lawyerName: string }>('getMerchantInfo')
export const getMyBankList = pay.signed<void, SettlementCard[]>('getMyBankList')
export const getBankList = pay.signed<Search, Bank[]>('getBankList')
export const getBankCodeList = pay.signed<Search, BankBranch[]>('getBankCodeList')
export const getUserRealnameCertificationStatus = pay.signed<void, CertificationStatus>(
  'getUserRealnameCertificationStatus',
)
