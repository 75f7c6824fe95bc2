import type { CoHostLayout, LiveSetup } from '@/api/records/live'
import { Signal } from '@/api/records/liveRoom'
import { everySecond } from '../clock'
import { deadline } from '../deadlines'
import { goods } from '../goods-service/goods'
import { Refusal } from '../reply'
import type { User } from '../user-service/users'
import { now } from '../world'
import { coHosts } from './coHosts'
import { lives, type StoredLive } from './lives'
import { fulfil, notices, shownNotice } from './notices'
import { countersChanged, goodsIn, signal } from './room'
import { countSilence, cutStream, endStream, isFlowing, openStream, playUrl, shortBreak, streams } from './streams'

/**
 * How a live is steered, whoever does it: the anchor's calls and the form behind the scenes use the same functions.
 * Each changes the record, and the rooms hear what stands then. Whether the caller may do so is for the caller to ask.
 */

/** So long may an anchor be away, and a moment more. */
const patience = 5 * 60_000 + 10_000

const givenUp = deadline('liveGivenUp', lives, (live) => live.endTime || endLive(live))

type Setup = Pick<StoredLive, 'circleId' | 'title' | 'cover'> &
  Partial<Pick<LiveSetup, 'isComment' | 'isVideotape' | 'isMuted' | 'isRecordVideo'>> & {
    id?: number
    goodsIds?: number[]
    liveNoticeId?: number
  }

/** An anchor gives one live at a time: after a crash, or a lost answer, they simply start anew, for the same notice. */
export function startLive(anchor: User, setup: Setup) {
  const isReplaced = (live: StoredLive) => live.anchorUserId === anchor.id || live.circleId === setup.circleId
  const former = lives.where('endTime', 0).filter(isReplaced)
  former.forEach(endLive)
  const before = former.find(({ circleId }) => circleId === setup.circleId)
  const liveNoticeId = setup.liveNoticeId || before?.liveNoticeId || 0
  const live = lives.add({ ...setup, liveNoticeId, anchorUserId: anchor.id, createTime: now(), endTime: 0 })
  live.streamId = openStream(live.id, anchor.id).id
  const notice = notices.get(live.liveNoticeId)
  if (notice) fulfil(notice, live.id)
  return live
}

/** The anchor steps away for a while, however often the phone says so. */
export const pauseLive = (live: StoredLive) => live.status === 2 || stepAway(live, 2)

function stepAway(live: StoredLive, status: 2 | 3) {
  live.status = status
  givenUp.set(live, now() + patience)
  signal(live, { type: Signal.away })
}

export function resumeLive(live: StoredLive) {
  live.status = 0
  givenUp.callOff(live)
  signal(live, { type: Signal.back, playUrl: playUrl(streams.existing(live.streamId)) })
}

/** Whoever ends it; the second time nothing happens. */
export function endLive(live: StoredLive) {
  if (live.endTime) return
  live.endTime = now()
  givenUp.callOff(live)
  coHosts.where('liveId', live.id).forEach(coHosts.remove)
  streams.where('liveId', live.id).forEach(endStream)
  live.streamId = 0
  const notice = notices.get(live.liveNoticeId)
  if (notice) notice.status = 2
  signal(live, { type: live.isBanned ? Signal.banned : Signal.ended })
}

/** The company's staff stops it: the picture is gone at once, whatever the anchor's phone does. */
export function banLive(live: StoredLive) {
  live.isBanned = true
  endLive(live)
}

export function allowComments(live: StoredLive, isAllowed: boolean) {
  live.isComment = isAllowed ? 0 : 1
  signal(live, { type: Signal.comments, message: live.isComment })
}

export function switchCamera(live: StoredLive, isOn: boolean) {
  live.isVideotape = isOn ? 0 : 1
  signal(live, { type: Signal.camera, message: live.isVideotape })
}

export function switchSound(live: StoredLive, isOn: boolean) {
  live.isMuted = isOn ? 0 : 1
  signal(live, { type: Signal.sound, message: live.isMuted })
}

export function allowCoHosting(live: StoredLive, isAllowed: boolean) {
  live.isConnectMicrophone = isAllowed ? 1 : 0
  signal(live, { type: Signal.coHosting, message: live.isConnectMicrophone })
}

export function arrangeCoHosts(live: StoredLive, layout: CoHostLayout) {
  live.connectMicrophoneDesign = layout
  signal(live, { type: Signal.coHostLayout, connectMicrophoneDesign: layout })
}

export function renameLive(live: StoredLive, title: string) {
  live.title = title
  signal(live, { type: Signal.title, message: title })
}

/** Each once; the rooms hear of the new ones. */
export function addGoods(live: StoredLive, goodsIds: number[]) {
  const added = [...new Set(goodsIds)].filter((id) => goods.get(id) && !live.goodsIds.includes(id))
  live.goodsIds.push(...added)
  signal(live, { type: Signal.goods, message: goodsIn(live).filter(({ id }) => added.includes(id)) })
}

/** The anchor speaks of these goods from now on. */
export function explainGoods(live: StoredLive, goodsId: number) {
  if (!live.goodsIds.includes(goodsId)) throw new Refusal('该商品不在直播间')
  live.explainedGoodsId = goodsId
  signal(live, { type: Signal.explained, message: goodsId })
}

/** Tells the viewers of the next live; whoever comes later hears of it, too. */
export function announceNext(live: StoredLive, notice: Parameters<typeof shownNotice>[0]) {
  live.nextNoticeId = notice.id
  signal(live, { type: Signal.notice, message: shownNotice(notice) })
}

export function praise(live: StoredLive, num: number) {
  live.praiseNum += num
  countersChanged(live)
}

/** Cuts the anchor's connection, as a tunnel does. */
export const cutPush = (live: StoredLive) => cutStream(streams.existing(live.streamId))

/** The anchor's phone may die, too, and after a restart nobody is connected. */
export function watchPushes() {
  for (const live of lives.where('endTime', 0)) {
    const stream = streams.get(live.streamId)
    if (!stream || live.status === 2) continue
    const hasNothingToSend = live.isVideotape === 1 && live.isMuted === 1
    const seconds = countSilence(stream, hasNothingToSend || isFlowing(stream))
    if (live.status === 0 && seconds > shortBreak) stepAway(live, 3)
    if (live.status === 3 && !seconds) resumeLive(live)
  }
}
everySecond(watchPushes)
