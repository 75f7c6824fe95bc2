import type { Yuan } from '@/lib/money'
import type { Id, Switch, VipLevel } from './user'

/** 0 upcoming, 1 running, 2 ended. */
export type ActivityStatus = 0 | 1 | 2

/** 1 recommended, 2 selected, 3 popular, 4 live, 5 training, 6 parties, 7 business, 100 anything else. */
export type ActivityType = 1 | 2 | 3 | 4 | 5 | 6 | 7 | 100

/** 0 unpaid, 1 paid, 3 refund requested, 4 refunded. */
type ActivityOrderStatus = 0 | 1 | 3 | 4

/** 0 shown to visitors, 1 hidden from them. */
type Hidden = 0 | 1

/** What is the same when an activity is written and when it is read. Times are local, as 2024-05-01 09:00:00. */
interface ActivityBasics {
  title: string
  organizer: string
  activityIntroduction: string
  startTime: string
  endTime: string
  endEnrollTime: string
  /** The place on the map. */
  address: string
  longitude: string
  latitude: string
  /** Building, floor and room, written by hand. */
  activityLocation: string
  activityThemeStyleId: Id
  /** Empty: none. */
  activityMusicId: Id
  isSupportRefund: Switch
  /** Shows the organiser's card. */
  isJoinCard: Switch
  /** Empty: no linked community. */
  circleId: Id
}

export interface ActivityForm extends ActivityBasics {
  /** One to five addresses, joined by ","; the first is the cover. */
  posterImg: string
  activityType: ActivityType
  activityInfoContent: ActivityDetailBlock[]
  /** User ids joined by ",", the sender's among them. */
  contactsUserId: string
  userEnrollInfo: EnrollField[]
  /** Empty: no limit. */
  enrollNumberNum: string
  enrollCostInfo: EnrollCostInfo
  goodsJoinJson?: { type: 0; objId: number }[]
}

interface SavedActivity extends ActivityBasics {
  id: number
  /** Addresses joined by ","; the first is the cover. */
  posterImg: string
  activityType: ActivityType
  /** JSON text of `ActivityDetailBlock[]`. */
  activityInfoContent?: string
  contactsUserInfoList: ActivityContact[]
  goodsInfoList: ActivityGoods[]
}

/** An activity as visitors see it. */
export interface Activity extends SavedActivity {
  /** Who created it. */
  userId: number
  releaseUserName: string
  activityCreateUserVipLevel: VipLevel
  /** The viewer: 1 the creator, 2 a contact person, anything else a visitor. */
  userIdentity: number
  status: ActivityStatus
  /** Until enrollment closes, as days:hours:minutes:seconds. Null or empty: `endEnrollTime` counts. */
  countdownTime: string | null
  isEnroll: Switch
  isEnrollNumFull: Switch
  /** How many have enrolled. */
  enrollNumberNum: number
  viewNum: number
  isPay: Switch
  /** JSON text of an `EnrollCostInfo`. */
  enrollCostInfo?: string
  /** What promoters earn, in percent. */
  cashbackRatio: number
  isEnrollNumAndViewNum: Hidden
  isDisplayPrice: Hidden
  isPromotionRanking: Hidden
  /** Perhaps empty where no community is linked. */
  circleInfo?: { circleName?: string; memberNum?: number; userFaceList?: string[] }
}

/** An activity before anybody may enroll. */
export interface ActivityPreview extends ActivityBasics {
  posterImg: string
  activityInfoContent?: string
  isPay: Switch
  enrollCostInfo?: string
}

export interface ActivityListItem extends Pick<
  Activity,
  'title' | 'organizer' | 'status' | 'startTime' | 'endTime' | 'countdownTime' | 'address' | 'viewNum'
> {
  id: Id
}

/** An activity as its form reads it. */
export interface EditableActivity extends SavedActivity {
  /** JSON text of `EnrollField[]`. */
  userEnrollInfo?: string
  /** -1: no limit. */
  enrollNumberNum: number
  currentEnrollCostInfo: EnrollCostInfo
  circleName?: string
  countdownTime?: string | null
}

/**
 * An earlier activity for a new form, which keeps its own fields where this leaves one out. The backend chooses how it
 * tells them: each list and record may be JSON text.
 */
export interface ActivityCopy extends Partial<ActivityBasics> {
  /** As text also addresses joined by ",". */
  posterImg?: string[] | string
  /** The place in the form's list of types, from 0. */
  activityType?: number
  activityInfoContent?: ActivityDetailBlock[] | string
  contactsUserInfoList?: ActivityContact[] | string
  userEnrollInfo?: EnrollField[] | string
  /** Empty or -1: no limit. */
  enrollNumberNum?: number | string
  enrollCostInfo?: EnrollCostInfo | string
  goodsJoinJson?: { id: number; title: string }[] | string
  circleName?: string
}

export interface ActivityDetailBlock {
  type: 'text' | 'image' | 'video'
  text: string
  url: string
  /** Of a picture, in pixels. */
  width?: number
  height?: number
}

export interface ActivityContact {
  contactsUserId: number
  contactsUserName: string
  contactsUserFace: string
}

export interface ActivityGoods {
  id: number
  cover: string
  title: string
  /** Struck through. */
  originalPrice: Yuan
  preferentialPrice: Yuan
}

/** Amounts in yuan, as they were typed. */
export interface EnrollCostInfo {
  /** 0 free, 1 paid. A free record may still hold prices. */
  type: 0 | 1
  costTitle: string
  price?: number | string
  isDiscount?: Switch
  discountPrice?: string
  /** The last day of the discount, with 00:00:00 behind it. */
  discountEndTime?: string
}

/** One question to participants, together with the answer. */
export interface EnrollField {
  title: string
  /** 0 name, 1 text, 2 pictures, 3 one option, 4 several options, 5 phone number. */
  type: '0' | '1' | '2' | '3' | '4' | '5'
  required: boolean
  /** Name and phone number: always asked for. */
  disabled: boolean
  checkArr: { title: string; checked?: boolean }[]
  /** How many pictures are taken, 1 to 3. */
  photoNum: number

  value: string
  radioValue: string
  checkValue: string[]
  url: string[]
}

/** What a participant is asked for, and what for. */
export interface ActivityEnrollForm {
  startTime: string
  endTime: string
  address: string
  activityLocation: string
  /** JSON text of `EnrollField[]`. */
  userEnrollInfo?: string
  /** None where enrolling is free. */
  enrollCostInfoVo?: EnrollCostInfo
  isSupportRefund: Switch
  /** Whoever brings so many views or participants enrolls for free. */
  viewFreeNum: number
  inviteEnrollNum: number
  isMeetViewFreeNum: Switch
  isMeetInviteEnrollNum: Switch
}

type Style = Record<string, string>

/** An entry of the bucket's `activityStyle.json`. */
export interface ActivityThemeStyle {
  id: number
  smallStyleUrl: string
  navigation: { textColor: string; background: string }
  background: Style
  className: string
  classChildName: string
  titleStyle: Style
  timeStyle: { fatherStyle: Style; childStyle: Style }
  introStyle: { fatherStyle: Style; childStyle: Style }
  detailStyle: {
    fatherStyle: Style
    childStyle: Style
    /** The `position` of the introduction. */
    setPosition?: string
    seePhotoStyle?: Style
    detailPaddingTop?: Style
  }
}

export interface ActivityOrder {
  orderNum?: string
  activityId: number
  title: string
  price: Yuan
  /** What was paid. */
  orderAmount: Yuan
  orderStatus: ActivityOrderStatus
  status: ActivityStatus
  isInspectTicket: Switch
  isSupportRefund: Switch
}

export interface ActivityTicket {
  enrollId: number
  /** The ticket's holder. */
  userId: number
  userName: string
  title: string
  organizer: string
  address: string
  startTime: string
  orderAmount: Yuan
  /** Empty: none. */
  seatNumber: number | string
  isInspectTicket: Switch
  /** 1: the viewer may mark the ticket used. */
  isDisplayInspectTicket: Switch
}

export interface ActivityEnrollment {
  id: number
  userId: number
  /** JSON text of the filled `EnrollField[]`. */
  enroll: string
  enrollTime: string
  notes: string
  seatNumber: number | string
  isInspectTicket: Switch
}

/** What one fee brought in. */
export interface EnrollProjectStat {
  costTitle: string
  enrollNum: number
  projectTotalAmount: Yuan
}

/** Ratios in percent. */
export interface EnrollAnalysisInfo {
  totalEnrollNum: number
  totalIncomeAmount: Yuan
  chargeProjectNum: number
  enrollProjectAnalysisDataList?: EnrollProjectStat[]
  totalShareNum?: number
  viewNum?: number
  averageConsumptionAmount?: Yuan
  enrollRatio?: number
  effectiveShareRatio?: number
}

/** What promoters get: free enrollment for views or for participants, and a share of the fees in percent. */
export interface PromotionSetInfo {
  viewFreeStatus: Switch
  viewFreeNum: number
  inviteEnrollStatus: Switch
  inviteEnrollNum: number
  cashbackStatus: Switch
  cashbackRatio: number
}

export interface Promoter {
  userId: number
  userName: string
  phone: string
  job: string
  company: string
  enrollTime: string
  inviteEnrollNum: number
  /** In percent. */
  inviteRatio: number | string
}

export interface Invitee {
  userName: string
  phone: string
  orderAmount: Yuan
  createTime: string
  orderStatus?: ActivityOrderStatus
}
