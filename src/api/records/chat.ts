import type { Yuan } from '@/lib/money'
import type { Person } from './people'

/** 0 text, emoji or goods, 1 picture, 2 video, 4 voice. */
type ChatMessageType = 0 | 1 | 2 | 4

export interface ChatMessage {
  receiveUserId: number
  sendUserId: number
  messageType: ChatMessageType
  /** A `ChatContent` as JSON; the backend's copy is URI-encoded on top. */
  content: string
  /** In seconds. */
  createTime: number
}

export interface ChatContent {
  type: ChatMessageType
  /** A file's address; for type 0 the `ChatSegment`s, as URI-encoded JSON. */
  txt: string
  /** In seconds: a whole number for voice, a text with two decimals for video. */
  duration?: number | string
  /** Travels as false. */
  isPlaying?: boolean
}

export type ChatSegment =
  | { type: 'text' | 'card'; msg: string }
  /** An emoji's file name. */
  | { type: 'img'; msg: string }
  | { type: 'goods'; msg: ChatGoods }

export interface ChatGoods {
  goodsId: number
  goodsCover: string
  goodsPrice: Yuan
  goodsSaleNum: number
  goodsTitle: string
  /** The shop's owner. */
  goodsUserId: number
  /** Group buys only. */
  assembleMetaId?: number
}

export interface Conversation extends Person {
  /** The last message's `ChatContent`, as JSON. */
  content: string
  /** In seconds. */
  createTime: number
  unreadCount: number
  /** "C2C" and the partner's id. */
  conversationID: string
  /** The last message, as the chat service knows it. */
  messageId?: number
}

export interface QuickReply {
  id: number
  content: string
}

export interface VisitorTrack {
  face: string
  content: string
  time: string
  /** The visitor. */
  seeUserId: number
}
