import type { Yuan } from '@/lib/money'
import type { Switch } from './user'

/** 0 text, 1 pictures, 2 video, 3 text and pictures, 4 text and video. */
export type JournalType = 0 | 1 | 2 | 3 | 4

export interface Journal {
  id: number
  userId: number
  name: string
  /** The author's face. */
  cover: string
  content: string
  imagesList: string[]
  /** Empty without a video. */
  videoMap?: { url?: string } | null
  addressName: string
  /** Ready to show. */
  releaseTime: string
  praiseNum: number
  isPraise: Switch
  commentNum: number
  journalJoinVos: JournalJoin[]
}

/** A goods item linked to a post. */
export interface JournalJoin {
  /** The goods item's id. */
  objId: number
  shopId: number
  title: string
  cover: string
  preferentialPrice: Yuan
  originalPrice: Yuan
}

export interface JournalComment {
  id: number
  userId: number
  name: string
  face: string
  content: string
  /** Ready to show. */
  createTime: string
  isPraise: Switch
  praiseNum: number
  /** The number beside the reply mark. */
  commentNum: number
  commentReplyNum: number
  commentReplys: FirstReply[]
}

/** Not every backend tells whose it is. */
export interface FirstReply {
  id?: number
  userId?: number
  name: string
  content: string
  callUserName?: string
}

export interface JournalReply {
  id: number
  userId: number
  name: string
  face: string
  content: string
  /** Whom the reply addresses; 0: nobody. */
  callUserId: number
  callUserName?: string
  /** Ready to show. */
  releaseTime: string
  isPraise: Switch
  praiseNum: number
}
