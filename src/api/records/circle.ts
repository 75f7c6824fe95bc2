import type { Yuan } from '@/lib/money'
import type { CourseChargeType } from './course'
import type { CircleMessageType } from './circleMessage'
import type { Id, Switch } from './user'

/** How people get in: 1 freely, 2 after a review, 3 on a member's invitation, 4 for a price. */
export type CircleJoinType = 1 | 2 | 3 | 4

/** 1 owner, 2 member, 3 manager. */
export type CircleMemberType = 1 | 2 | 3

/** 0 never promoted, 1 running, 2 ended. */
export type CircleExtensionStatus = 0 | 1 | 2

export interface CircleSwitches {
  /** Shown on the owner's card. */
  isCardHome: Switch
  /** Members may open each other's cards. */
  isPermitSeeUser: Switch
  /** 1: only the owner may write in the chat room. */
  isShutupStatus: Switch
  /** 1: members may not publish demands; owner and managers may. */
  isDisableDemand: Switch
  isSignin: Switch
  isInvitationRanking: Switch
  /** Joining includes following the official account. */
  isWechatSubscription: Switch
  /** 0: the demands are open, 1: closed. */
  isDemandStatus: Switch
  /** 0: the chat room is open, 1: closed. */
  isMessageStatus: Switch
  /** Whoever joins answers the join form. */
  isJoinCircleInfo: Switch
}

/** A community as one of its members sees it. */
export interface Circle extends CircleSwitches {
  id: Id
  title: string
  circleIntroduce: string | null
  /** The picture of its posters. */
  cover: string
  headImages: string[]
  memberList: { headImg: string; userName: string; job: string }[]
  memberNum: number
  demandNum: number
  courseNum: number
  /** Applications that wait for an answer. */
  applyNum: number

  /** The viewer's role. */
  memberType: CircleMemberType
  /** When the viewer joined. */
  joinCircleTime: string
  /** 0 while the viewer's own card is incomplete. */
  mproveDataStatus: 0 | 1

  groupLeaderUserId: Id
  lordUserName: string
  /** The owner's; 0: none. */
  shopId: number
  /** 0 while the owner is live, 1 otherwise. */
  liveStatus: 0 | 1
  liveId: Id

  joinType: CircleJoinType
  joinMoney: Yuan
  /** What the inviter of a paying member earns. */
  percentMoney: Yuan
  /** For how many hours after joining a paid join can be refunded. */
  sureRefundPrescription: number

  extensionStatus: CircleExtensionStatus
  extensionExpireTime: string
  /** The last promotion's order, to repeat it. */
  extensionOrderId: Id
  /** Who saw the promotion, and who joined through it. */
  seeNum: number
  joinNum: number
}

/** A community as outsiders see it, with what they need to join and to buy its course. */
export interface JoinCardCircleInfo {
  title: string
  circleIntroduce: string
  headImgs: string[]
  memberNum: number
  demandNum: number
  memberList: { userId: number; headImg: string; userName: string; job: string; personalSignature: string }[]
  /** The demands that the owner shows to outsiders. */
  joinOvertIds: number[]

  lordUserId: number
  lordUserName: string
  lordHeadImg: string
  lordJob: string

  isJoin: Switch
  joinType: CircleJoinType
  joinMoney: Yuan
  sureRefundPrescription: number
  /** Pays for joining. */
  orderToken: string
  isJoinCircleInfo: Switch
  /** The join form has fields to fill in. */
  hadJoinInfo: Switch
  isWechatSubscription: Switch
  /** Points that this look at the community has cost. */
  deductionIntegral: number

  courseId: number
  chargeType: CourseChargeType
  courseChargeMoney: Yuan
  isPurchaseCourse: Switch
  /** Pays for the course. */
  videoOrderToken: string
  /** Shown before those of `courseList`. */
  freeCourseList: { title: string; cover: string; video: string; time: string }[]
  courseList: { title: string; cover: string; video: string; time: string }[]
}

/** A row of a list of communities, with the last line of its chat. */
export interface CircleListItem {
  id: Id
  title: string
  circleIntroduce?: string
  headImgs: string[]
  memberNum: number
  joinType: CircleJoinType
  joinMoney: Yuan
  /** 0: the chat room is open, 1: closed, and the last line stays hidden. */
  isMessageStatus: Switch
  type: CircleMessageType
  message: string
  /** Who wrote it; may be empty. */
  userName: string
  messageTime?: string

  /** These are told to outsiders. */
  demandNum?: number
  /** 0 while the owner is live, 1 otherwise. */
  liveStatus?: 0 | 1
  extensionStatus?: CircleExtensionStatus
}

export type CircleAdvert = {
  dataType: 1
  advertId: number
  advertContent: string
} & (
  | { advertType: 0; advertImgs: string }
  | {
      advertType: 2
      coverImage: string
      goodsTitle: string
      preferentialPrice: Yuan
      goodsId: number
      shopId: number
    }
)

export type CircleFeedItem = (CircleListItem & { dataType: 0 }) | CircleAdvert

/** A community that the user owns. */
export interface LedCircleRow {
  circleId: number
  title: string
  headImgs: string[]
  memberNum: number
  extensionStatus: CircleExtensionStatus
  extensionOrderId: number
}

/** One promotion of a community, bought with points. */
export interface CirclePromotion {
  circleId: number
  orderId: number
  title: string
  headImgs: string[]
  /** 0 running, 1 ended: not the codes of a community's own `extensionStatus`. */
  extensionStatus: 0 | 1
  extensionRegion: string
  extensionExpireTime: string
  seeNum: number
  joinNum: number
}

/** What an earlier promotion bought. */
export interface CirclePromotionOrder {
  /** 0: a duration of one's own. */
  packageId: number
  /** That duration, in minutes. */
  extensionTime: number
  extensionRegion: string
}

/** A field of the join form. */
export interface JoinAttribute {
  /** 1 name, 2 phone, 3 company or school, 4 job, 5 e-mail, 6 signature; above 6: the owner's own. */
  id: number
  attributeName: string
}

export interface CircleAppreciateInfo {
  appreciateTops: {
    userId: number
    face: string
    userName: string
    company: string
    job: string
    amount: Yuan
  }[]
  /** What the viewer has tipped in all. */
  myAppreciateAmount: Yuan
  /** Pays for a tip to the owner. */
  orderToken: string
}

export interface CircleAppreciateRecord {
  userName: string
  amount: Yuan
  createTime: string
}

export interface CircleDayFigures {
  addCircleUserNum: number
  quitCircleUserNum: number
  interactionUserNum: number
  activeUserNum: number
  addCircleDemandNum: number
}

export interface CircleChart {
  /** The labels of the time axis. */
  categories: string[]
  series: { name: string; data: number[] }[]
}
