import type {
  Activity,
  ActivityDetailBlock,
  ActivityForm,
  ActivityStatus,
  EnrollCostInfo,
  PromotionSetInfo,
} from '@/api/records/activity'
import type { Id, Switch } from '@/api/records/user'
import { toYuan, type Cents } from '@/lib/money'
import { Refusal } from '../reply'
import { timeOf } from '../time'
import { users, type User } from '../user-service/users'
import { day, now, table } from '../world'

/** What its creator has typed. A free activity may still hold prices. */
export interface Fee {
  type: 0 | 1
  costTitle: string
  price: Cents
  isDiscount: Switch
  discountPrice: Cents
  /** The last day of the discount, as 2026-06-01 00:00:00. */
  discountEndTime: string
}

export const free: Fee = {
  type: 0,
  costTitle: '免费',
  price: 0,
  isDiscount: 0,
  discountPrice: 0,
  discountEndTime: '',
}

type Settings = Pick<Activity, 'isEnrollNumAndViewNum' | 'isDisplayPrice' | 'isPromotionRanking'>
type Written =
  'title' | 'organizer' | 'activityType' | 'activityIntroduction' | 'startTime' | 'endTime' | 'endEnrollTime'
type Place = 'address' | 'longitude' | 'latitude' | 'activityLocation'

export interface StoredActivity
  extends Settings, Pick<ActivityForm, Written | Place | 'isSupportRefund' | 'isJoinCard'> {
  id: number
  /** Who created it. */
  userId: number
  /** The first is the cover. */
  posterImg: string[]
  activityInfoContent: ActivityDetailBlock[]
  /** Contact persons, its creator among them. */
  contacts: number[]
  themeId: number
  /** 0: none. */
  musicId: number
  /** The version of its questions that participants answer now. */
  questionsId: number
  /** How many may enroll; 0: everybody. */
  limit: number
  fee: Fee
  /** 0: none. */
  circleId: number
  goodsIds: number[]
  viewNum: number
  shareNum: number
  rewards: PromotionSetInfo
}

type Told = 'userId' | 'title' | 'organizer' | 'address' | 'startTime' | 'endTime' | 'endEnrollTime'

export const activities = table<StoredActivity, Told>('activities', '该活动已被删除', {
  posterImg: [],
  activityType: 1,
  activityIntroduction: '',
  activityInfoContent: [],
  longitude: '',
  latitude: '',
  activityLocation: '',
  contacts: [],
  themeId: 1,
  musicId: 0,
  questionsId: 0,
  limit: 0,
  fee: free,
  isSupportRefund: 0,
  isJoinCard: 0,
  circleId: 0,
  goodsIds: [],
  viewNum: 0,
  shareNum: 0,
  isEnrollNumAndViewNum: 0,
  isDisplayPrice: 0,
  isPromotionRanking: 0,
  rewards: {
    viewFreeStatus: 0,
    viewFreeNum: 0,
    inviteEnrollStatus: 0,
    inviteEnrollNum: 0,
    cashbackStatus: 0,
    cashbackRatio: 0,
  },
})

/** 1 its creator, 2 a contact person, 0 everybody else. */
export function roleIn({ userId, contacts }: StoredActivity, viewer?: { id: number }) {
  if (!viewer) return 0
  if (userId === viewer.id) return 1
  return contacts.includes(viewer.id) ? 2 : 0
}

/** The activity, for those who may do what they ask for. Everybody else is told why not. */
export function activityFor(user: User, activityId: Id, who: 'organisers' | 'creator' = 'organisers') {
  const activity = activities.existing(activityId)
  const role = roleIn(activity, user)
  if (!role) throw new Refusal('只有活动创建者和联系人可以操作')
  if (who === 'creator' && role !== 1) throw new Refusal('只有活动创建者可以操作')
  return activity
}

/** The activity for its organisers, as long as its creator is a member; `tool` is what the user calls it. */
export function activityForMembers(user: User, activityId: Id, tool: string) {
  const activity = activityFor(user, activityId)
  if (users.existing(activity.userId).vipLevel) return activity
  throw activity.userId === user.id
    ? new Refusal(`开通黄金及以上会员即可使用${tool}`, 2222)
    : new Refusal(`需活动创建者开通黄金及以上会员即可使用${tool}`, 3333)
}

/** Visitors don't get what the display settings hide. */
export const isHidden = (activity: StoredActivity, setting: keyof Settings, viewer?: User) =>
  activity[setting] === 1 && !roleIn(activity, viewer)

export function statusOf({ startTime, endTime }: Pick<StoredActivity, 'startTime' | 'endTime'>): ActivityStatus {
  if (now() < timeOf(startTime)) return 0
  return now() < timeOf(endTime) ? 1 : 2
}

/** Whether nobody can enroll any more, or change what people enroll in. */
export const isClosed = ({ endEnrollTime }: StoredActivity) => now() >= timeOf(endEnrollTime)

/** A fee that costs something. */
export const isPaidFee = ({ type, price }: Fee) => type === 1 && price > 0
const isDiscounted = (fee: Fee) => isPaidFee(fee) && fee.isDiscount === 1 && now() < timeOf(fee.discountEndTime) + day

export const isPay = ({ fee }: StoredActivity): Switch => (isPaidFee(fee) ? 1 : 0)

/** What enrolling costs right now. */
export function priceOf({ fee }: StoredActivity): Cents {
  if (!isPaidFee(fee)) return 0
  return isDiscounted(fee) ? fee.discountPrice : fee.price
}

/** A fee as it was typed, for its form. */
export const typedFee = (fee: Fee): EnrollCostInfo => ({
  ...fee,
  price: toYuan(fee.price),
  discountPrice: fee.discountPrice ? String(toYuan(fee.discountPrice)) : '',
})

/** A fee as it is charged: without a discount that is over. */
export const chargedFee = (fee: Fee): EnrollCostInfo => ({
  ...typedFee(fee),
  type: isPaidFee(fee) ? 1 : 0,
  isDiscount: isDiscounted(fee) ? 1 : 0,
})
