/*
 * Connects lives with the chat groups that carry them: a live's id is also its group's id. Changes
 * go out at once through `signal`, counters wait for the room's next list, and `standing` rebuilds
 * the whole state for those who have missed signals. `hostGroups` registers what the groups ask of
 * a live, and `whenEntered` what happens when somebody joins a circle.
 */
import { Signal, type LiveSignal, type RoomMessage } from '@/api/records/liveRoom'
import type { LiveGoodsItem } from '@/api/records/live'
import { plain } from '../changes'
import { whenEntered } from '../circle-service/circles'
import { goods, pricesOf } from '../goods-service/goods'
import { hostGroups, peopleIn, recount, tellGroup } from '../im-service/groups'
import { Refusal } from '../reply'
import { coHostsIn } from './coHosts'
import { liveJoins } from './figures'
import { liveIn, lives, liveVisits, type StoredLive } from './lives'
import { notices, shownNotice } from './notices'
import { playUrl, streams } from './streams'

/** Tells both rooms of a live what has changed; `only` one user, if it is meant for nobody else. */
export const signal = ({ id }: StoredLive, signal: LiveSignal, only?: number) => tellGroup(id, { signal }, { only })

/** Somebody has come, gone or liked: the counters go along with the room's next list. */
export const countersChanged = ({ id }: StoredLive) => recount(id)

export const countersOf = (live: StoredLive) => {
  // Holds user ids as strings, hence the conversion below. Three people without the anchor make 4
  // online; if the anchor is one of the three, it stays 3.
  const people = peopleIn(live.id)
  return {
    totalAudienceNum: liveVisits.count(live),
    // The anchor is there, whether their room listens or not.
    onlineMemberNum: people.size + (people.has(String(live.anchorUserId)) ? 0 : 1),
    praiseNum: live.praiseNum,
  }
}

/** The live's goods that are still on sale. */
export const goodsIn = ({ goodsIds, explainedGoodsId }: StoredLive): LiveGoodsItem[] =>
  goodsIds.flatMap((goodsId) => {
    // Goods that are gone or no longer on sale drop out here, while their ids stay in the live and
    // count again once they are back on sale.
    const item = goods.get(goodsId)
    if (!item?.isOnSale) return []
    const { id, title, coverImage } = item
    // Sold out only if no variant has stock left: 0 and 0 give 1, but 0 and 2 give 0.
    const sellOut = plain(item.skus).some(({ stock }) => stock > 0) ? 0 : 1
    return { id, title, coverImage, ...pricesOf(item), explainStatus: id === explainedGoodsId ? 1 : 0, sellOut }
  })

/** All signals that a room needs which has heard nothing so far, or has missed some. */
function standing(live?: StoredLive): LiveSignal[] {
  // An unknown live looks like an ended one. In either case this single signal is all, since the
  // rest describes a running live.
  if (!live || live.endTime) return [{ type: live?.isBanned ? Signal.banned : Signal.ended }]
  const { isComment, isVideotape, isMuted, isConnectMicrophone, connectMicrophoneDesign, title } = live
  // Sent below only while it is pending, so latecomers don't hear of a live that has begun or been
  // called off.
  const next = notices.get(live.nextNoticeId)
  return [
    live.status ? { type: Signal.away } : { type: Signal.back, playUrl: playUrl(streams.existing(live.streamId)) },
    { type: Signal.comments, message: isComment },
    { type: Signal.camera, message: isVideotape },
    { type: Signal.sound, message: isMuted },
    { type: Signal.coHosting, message: isConnectMicrophone },
    { type: Signal.coHostLayout, connectMicrophoneDesign },
    { type: Signal.coHosts, commonMixStreamList: coHostsIn(live) },
    { type: Signal.title, message: title },
    { type: Signal.goods, message: goodsIn(live) },
    { type: Signal.explained, message: live.explainedGoodsId },
    ...(next?.status === 0 ? [{ type: Signal.notice as const, message: shownNotice(next) }] : []),
  ]
}

hostGroups({
  standing: (id) => standing(lives.get(id)).map((signal): RoomMessage => ({ signal })),
  counters(id) {
    const live = lives.get(id)
    return !live || live.endTime ? [] : [{ signal: { type: Signal.counters, message: countersOf(live) } }]
  },
  maySpeak(id, userId) {
    // The end is tested first and silences the anchor, too. `isComment` is 1 when speaking is
    // forbidden, and that spares the anchor.
    const { endTime, isComment, anchorUserId } = lives.existing(id)
    if (endTime) throw new Refusal('直播已结束')
    if (isComment && userId !== anchorUserId) throw new Refusal('播主已经禁止发言！')
  },
})

whenEntered((circle, { userId, importUserId: inviterId }, liveId) => {
  const live = liveIn(circle)
  if (live) signal(live, { type: Signal.joined, message: { userId } })
  // The signal above goes to the circle's present live, but the join counts for the live named on
  // entering, provided that it belongs to this circle.
  if (lives.get(liveId)?.circleId !== circle.id) return
  // Whoever leaves and joins again by the same live is counted once, and the first inviter keeps
  // the credit.
  if (!liveJoins.where('liveId', liveId).some((join) => join.userId === userId))
    liveJoins.add({ liveId, userId, inviterId })
})
