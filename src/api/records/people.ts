import type { Yuan } from '@/lib/money'
import type { RegisterEntrance, StaffLevel, Switch, UserInfo, VipLevel, VipState } from './user'
import type { MerchantStatus, MerchantType } from './merchant'

/** Between the viewer and the card's owner: -1 none, 0 requested, 1 exchanged. */
export type CardExchangeState = -1 | 0 | 1

type OwnEyesOnly =
  'registerState' | 'vipExpireLevel' | 'personalUrl' | 'otherConnection' | 'isMobileNetworkPlay' | 'logViewRange'

/** Another user's card, as the viewer sees it. */
export interface UserCard extends Omit<UserInfo, OwnEyesOnly> {
  isPraise: Switch
  isCollection: Switch
  isCardExchangeState: CardExchangeState
  /** The badge of the card's message button. */
  seeUserMessageReadNum: number
  /** The community that the owner recommends. */
  cardIndexCircleInfoVo?: CardCircle
}

export interface CardCircle {
  id: number
  title: string
  circleIntroduce?: string
  /** Faces of members. */
  headList: string[]
  memberNum: number
  demandNum: number
}

export interface CardDetails {
  name: string
  phone: string
  job?: string
  company?: string
  personalSignature?: string
  otherConnection?: string
  address?: string
  addressDetail?: string
  email?: string
  personalUrl?: string
}

/** Whom a row of a list is about. */
export interface Person {
  userId: number
  face: string
  name: string
}

/** A row of the lists of contacts, cards and people nearby. */
export interface PersonRow extends Person {
  job?: string
  personalSignature?: string
  phone: string
  cardExchangeStatus: CardExchangeState
  collectionStatus: Switch
  /** In kilometres; people nearby only. */
  distance?: number
  /** Contacts only. */
  registerEntranceType?: RegisterEntrance
}

export interface PhotographerCard {
  id: number
  name: string
  face: string
  job: string
  company: string
  phone: string
  email: string
  personalSignature: string
  cardBackgroundId: number
  cardBackgroundUrl: string
  vipLevel: VipLevel
  seeStatus: number
  orderToken: string
}

/** The figures of the "me" tab. */
export interface PersonalCenter {
  id: number
  face: string
  name?: string
  company?: string
  job?: string
  vipLevel: VipLevel
  staffLevel: StaffLevel
  subjectionShopId: number
  shopId?: number
  myContactsListNum: number
  myInvitaitionVipUserNum: number
  /** The points balance. */
  integral: number
  /** What can be withdrawn. */
  totalAmount: Yuan

  toBePaidNum: number
  /** Group buys that wait for a partner. */
  waitingGroupNum: number
  toBeDeliveredNum: number
  toBeReceivedNum: number
  withEvaluationNum: number
  /** Orders to handle as a seller. */
  salesOrderNum: number
  refundAfterSaleNum: number

  /** 0: none. */
  shopTeamId: number
  /** 0 until a shop manager has created a team. */
  staffCreateStatus: 0 | 1
  staffWaitReviewNum: number
  userWaitAssembleVoList: WaitingAssemble[]
}

export interface WaitingAssemble {
  coverImage: string
  /** Partners still missing. */
  differenceAssembleNum: number
  /** Time left, as 01:02:03. */
  assembleCountDownTime: string
  orderNum: string
}

export interface MemberSetInfo {
  name: string
  face: string
  vipLevel: VipLevel
  shopId: number
  openTime: string
  endTime: string
  personalStatus: MerchantStatus
  companyStatus: MerchantStatus
  receivablesAccount: MerchantType
  salesOrderNum: number
  isExpire: VipState
}

export interface VipOpenRecord {
  vipLevel: VipLevel
  createTime: string
  endTime: string
  /** 0 opened, 1 upgraded, 2 renewed. */
  type: 0 | 1 | 2
}

/** What a user earns by inviting. */
export interface AgentSystemData {
  /** The balance. */
  invitationRegisterAmount: Yuan
  /** All income so far. */
  invitationRegisterTotalAmount: Yuan
  dayInvitationRegisterNum: number
  /** The texts of the notice bar. */
  agentSystemRotationAdvert: string[]
}

export interface WalletInfo {
  /** What can be withdrawn. */
  totalAmount: Yuan
  invitationRegisterAmount: Yuan
  shopAmount: Yuan
  employeeCommissionAmount: Yuan
  toBeSettledAmount: Yuan
  bankNum: number
  personalStatus: MerchantStatus
  companyStatus: MerchantStatus
  vipLevel: VipLevel
  /** The withdrawal that was asked about has arrived. Not every backend knows. */
  isWithdrawn?: boolean
}

export interface WalletRecord {
  /** The title. */
  mark: string
  /** Begins with "GA" for a group buy. */
  identity: string
  /** 0 and 2 pending, 1 credited, 3 refunded. */
  freeze: 0 | 1 | 2 | 3
  createTime: string
  transactionBalance: Yuan
  /** 1 and 15 are neither pending nor credited. */
  type: number
}

export interface IntegralInfo {
  /** The points balance. */
  integral: number
  /** Whether today's sign-in is done. */
  isSignIn: Switch
  /** The tasks that earn points once; 1: done. */
  userIntegralTaskComplete: {
    perfectBusinessCard: Switch
    createCircle: Switch
    perfectShop: Switch
    perfectMerchant: Switch
  }
}

/** A video in the user's collection, from which the card's own is chosen. */
export interface UploadedVideo {
  id: number
  url: string
  /** Its length, as 00:01:15. */
  time: string
  cover: string
  createTime: string
}

export interface InterestLabel {
  id: number
  url: string
  title: string
}

export interface CardBackground {
  id: number
  url: string
}
