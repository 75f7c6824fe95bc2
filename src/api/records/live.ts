import type { Yuan } from '@/lib/money'
import type { CircleJoinType } from './circle'
import type { Id, Switch, VipLevel } from './user'

/** How the co-hosts are shown: 0 floating tiles, 1 grid. */
export type CoHostLayout = 0 | 1

interface LiveBasics {
  title: string
  cover: string
  /** 0: viewers may comment; 1: they may not. */
  isComment: 0 | 1
  /** 0: the anchor's camera is on; 1: it is off. */
  isVideotape: 0 | 1
  /** 0: the anchor is heard; 1: muted. */
  isMuted: 0 | 1
  /** Whether viewers may ask to co-host. */
  isConnectMicrophone: Switch
  /** The JSON text of a list of `LiveGoodsItem`. */
  goodsList?: string
}

/** What a live is started with. */
export interface LiveSetup extends LiveBasics {
  circleId: Id
  isRecording: Switch
  /** Whether it is kept for replay. */
  isRecordVideo: Switch
  /** The notice that this live fulfils. */
  liveNoticeId?: Id
}

/** What the anchor's phone needs to broadcast. */
export interface LiveStart {
  liveId: number
  pushUrl: string
  playUrl: string
  /** Opens the co-hosts' streams to the anchor. */
  userSign: string
}

export interface LiveRoom extends LiveBasics {
  liveId: number
  circleId: number
  /** 2 and 3: the anchor is away; otherwise on air. */
  status: 0 | 1 | 2 | 3
  playUrl: string
  connectMicrophoneDesign: CoHostLayout
  anchorUserId: number
  anchorFace: string
  anchorName: string
  /** The first line of the room's chat. */
  tipsMessage: string
  praiseNum: number
  onlineMemberNum: number
  totalAudienceNum: number
  /** Whether the viewer is a member of the live's community. */
  isjoin: Switch
  /** The `identification` under which the room hears that this viewer has come. */
  arrival?: string
}

export interface LiveGoodsItem {
  id: number
  title: string
  coverImage: string
  originalPrice: Yuan
  preferentialPrice: Yuan
  /** 1 while the anchor explains it; one item at a time. */
  explainStatus: Switch
  /** 1: nothing is left to buy. What is still being chosen for a live doesn't tell. */
  sellOut?: Switch
}

export interface CoHost {
  userId: number
  userName: string
  face: string
  /** For the anchor and the co-hosts; `${userId}` and `${usersig}` in it stand for whoever plays it. */
  playStreamUrl: string
  /** For everybody else. */
  cdnPlayStreamUrl: string
  /** Opens the others' streams; in the receiver's own entry, where the streaming service wants one. */
  userSign?: string
  /** True: the anchor has muted them. Left out, it is as it was. */
  muted?: boolean
}

/** A community's next live. */
export interface NextLive {
  id: number
  /** As 2024-05-01 20:00:00, in local time. */
  startTime: string
  title: string
}

/** Its announcement in the community. */
export interface LiveNotice extends NextLive {
  subscribeStatus: Switch
  subscribeNum: number
}

/** Its announcement on a page of its own. */
export interface AnchoredLiveNotice extends LiveNotice {
  anchorUserId: number
  anchorFace: string
  anchorUserName?: string
  /** 0 pending, 1 and 3 no longer valid, 2 ended. */
  status: 0 | 1 | 2 | 3
}

/** What an account needs before it may broadcast. */
export interface LiveConditions {
  /** 1: it may. */
  liveStatus: Switch
  vipLevel: VipLevel
  contactsNum: number
  perfectBusinessCard: Switch
  perfectMerchant: Switch
}

/** Nobody knows what is left out. */
export interface LiveFigures {
  totalAudience?: number
  joinCircleNum?: number
  praiseNum?: number
  goodsSaleAmount?: Yuan
}

export interface InviteRankRow {
  face: string
  userName: string
  inviteNum: number
}

/** Shown to the anchor when the live has ended. */
export interface LiveEndSummary extends LiveFigures {
  /** How long it lasted, ready to show. */
  time: string
  inviteJoinCircleRankingList: InviteRankRow[]
}

/** Shown to the community afterwards. */
export interface LiveStatistics {
  title: string
  /** Ready to show. */
  liveDuration: string
  /** For the community's owner alone. */
  liveSettlement?: LiveFigures
  inviteJoinCircleRankingList: InviteRankRow[]
}

/** The card that invites a viewer into the live's community. */
export interface LiveCircleCard {
  headImages: string[]
  title: string
  /** Goes before `title` where there is one. */
  name?: string
  joinType: CircleJoinType
  joinMoney: Yuan
  isjoin: Switch
}
