import type { CoHost, CoHostLayout, LiveGoodsItem, NextLive } from './live'
import type { Switch } from './user'

/** What the backend tells the rooms of a live. */
export enum Signal {
  counters,
  comments,
  /** Somebody has joined the live's community. */
  joined = 3,
  /** The anchor is back. */
  back,
  camera,
  /** The anchor has stepped away, or their phone is cut off. */
  away,
  sound,
  arrival,
  /** The anchor's next live. */
  notice,
  title,
  goods,
  explained,
  banned,
  /** Whether viewers may ask to co-host. */
  coHosting,
  coHostRequest,
  /** For the viewer whose request was accepted; others may hear it, too. */
  coHostAccepted,
  coHosts,
  /** For the co-host whom the anchor mutes; others may hear it, too. */
  coHostMuted,
  coHostLayout,
  ended = 100,
}

interface LiveCounters {
  /** Everybody who has watched, once each, without the anchor. */
  totalAudienceNum: number
  /** Who is there now, the anchor included. */
  onlineMemberNum: number
  praiseNum: number
}

/** What each signal brings, as it stands after the change. */
export interface SignalContents {
  [Signal.counters]: { message: LiveCounters }
  /** 1: viewers may not comment. */
  [Signal.comments]: { message: 0 | 1 }
  [Signal.joined]: { message: { userId: number } }
  [Signal.back]: { playUrl?: string }
  /** 0: on. */
  [Signal.camera]: { message: 0 | 1 }
  [Signal.away]: object
  /** 0: on. */
  [Signal.sound]: { message: 0 | 1 }
  /** `identification` tells one arrival from another. */
  [Signal.arrival]: { message: { userId: number; userName: string; identification: string } }
  [Signal.notice]: { message: NextLive }
  [Signal.title]: { message: string }
  [Signal.goods]: { message: LiveGoodsItem[] }
  /** The goods' id; 0: none. */
  [Signal.explained]: { message: number }
  [Signal.banned]: object
  [Signal.coHosting]: { message: Switch }
  [Signal.coHostRequest]: { userId: number; face: string; userName: string }
  [Signal.coHostAccepted]: { messageReceiveUserId: number; streamId: string; pushUrl: string; anchorPlayUrl: string }
  /** All who co-host now, or only who has just left. */
  [Signal.coHosts]: { outUserId?: number; commonMixStreamList?: CoHost[] }
  [Signal.coHostMuted]: { messageReceiveUserId: number; status: Switch }
  [Signal.coHostLayout]: { connectMicrophoneDesign: CoHostLayout }
  [Signal.ended]: object
}

export type LiveSignal = { [Type in keyof SignalContents]: { type: Type } & SignalContents[Type] }[keyof SignalContents]

export interface LiveChatLine {
  /** Tells lines apart that say the same. */
  random: number
  /** Nobody's: the room itself speaks. */
  id: number | null
  face: string | null
  name: string
  content: string
  /** 0 the system, 1 somebody's arrival, 2 chat. */
  type: 0 | 1 | 2
}

/** What travels to everybody in a live's group of the chat service. */
export type RoomMessage = { line: LiveChatLine } | { signal: LiveSignal }
