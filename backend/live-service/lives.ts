import type { CoHostLayout } from '@/api/records/live'
import type { Id, Switch } from '@/api/records/user'
import { marks } from '../marks'
import { Refusal } from '../reply'
import type { User } from '../user-service/users'
import { table } from '../world'

export interface StoredLive {
  id: number
  circleId: number
  /** 0: unknown, of a live from before anybody noted it. */
  anchorUserId: number
  title: string
  cover: string
  createTime: number
  /** 0 while it runs. */
  endTime: number
  /** 0 on air, 2 paused by the anchor, 3 while their phone is cut off. */
  status: 0 | 2 | 3
  isBanned: boolean
  /** 1: viewers may not comment. */
  isComment: 0 | 1
  /** 1: the camera is off. */
  isVideotape: 0 | 1
  /** 1: the sound is off. */
  isMuted: 0 | 1
  isConnectMicrophone: Switch
  connectMicrophoneDesign: CoHostLayout
  isRecordVideo: Switch
  /** In the order in which they were added. */
  goodsIds: number[]
  /** 0: none. */
  explainedGoodsId: number
  praiseNum: number
  /** The anchor's stream; 0 once the live is over. */
  streamId: number
  /** The notice that it fulfils. */
  liveNoticeId: number
  /** The next live, as the anchor has announced it here. */
  nextNoticeId: number
}

export const lives = table<StoredLive, 'circleId' | 'title' | 'cover' | 'createTime' | 'endTime'>(
  'lives',
  '直播不存在',
  {
    anchorUserId: 0,
    status: 0,
    isBanned: false,
    isComment: 0,
    isVideotape: 0,
    isMuted: 0,
    isConnectMicrophone: 0,
    connectMicrophoneDesign: 0,
    isRecordVideo: 0,
    goodsIds: [],
    explainedGoodsId: 0,
    praiseNum: 0,
    streamId: 0,
    liveNoticeId: 0,
    nextNoticeId: 0,
  },
)

/** Who has watched which live; guests only count. */
export const liveVisits = marks('liveVisits')

/** The live that the community's owner gives right now. */
export const liveIn = ({ id }: { id: number }) => lives.where('circleId', id).find(({ endTime }) => !endTime)

export const isLive = (circle: { id: number }) => Boolean(liveIn(circle))

/** A live that isn't over; whatever people do in it goes through here. */
export function runningLive(liveId: Id) {
  const live = lives.existing(liveId)
  if (live.endTime) throw new Refusal('直播已结束')
  return live
}

/** A live for its anchor: nobody else steers it. */
export function liveOf(anchor: User, live: StoredLive) {
  if (live.anchorUserId !== anchor.id) throw new Refusal('只有主播可以操作')
  return live
}
