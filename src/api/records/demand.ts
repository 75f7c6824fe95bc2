import type { JournalComment, JournalJoin } from './journal'
import type { Switch, VipLevel } from './user'

/** What a member offers or looks for in a community. */
export interface Demand {
  id: number
  circleId: number
  circleName: string

  userId: number
  name: string
  face: string
  vip: VipLevel
  cardCollectionStatus: Switch

  /** 2: written on the computer, with `cover` and `articleContent`. */
  demandType: number
  /** May be empty. */
  title: string
  content: string
  /** HTML. */
  articleContent?: string
  cover?: string
  images: string[]
  fileVoList?: DemandFile[]
  journalJoinVos: JournalJoin[]
  /** As shown. */
  time: string

  /** Above 0 while on top. */
  sort: number
  /** Above 0 while lastingly on top. */
  isFixedTop: number
  /** Shown to outsiders on the community's join page. */
  joinOvertStatus: Switch

  isPraise: Switch
  praiseNum: number
  commentNum: number
}

export interface ListedDemand extends Demand {
  /** Whether the viewer is a member. */
  isJoin: Switch
}

export interface DemandFile {
  url: string
  /** Without its ending. */
  fileName: string
  /** The ending, without the dot. */
  fileFormat: string
}

export type DemandComment = Omit<JournalComment, 'commentNum' | 'commentReplys'>
