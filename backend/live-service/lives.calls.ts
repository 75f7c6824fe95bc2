/*
 * Answers what a viewer's app asks about a live: its full record, likes, and the card of its
 * community. Asking for the record is also what counts as arriving, so that request changes the
 * visits and tells the room. Likes and arrivals may be sent again without counting twice, provided
 * the sender can be recognised by login or key.
 */
import { randomUUID } from 'node:crypto'
import { getLiveInfo, getLiveTipsJoinCircleInfo, userSubmitPraiseNum } from '@/api/live-service'
import type { LiveCircleCard, LiveRoom } from '@/api/records/live'
import { Signal } from '@/api/records/liveRoom'
import { toYuan } from '@/lib/money'
import { answer, answerUser } from '../call'
import { checked, is } from '../checks'
import { circles, facesOf, memberIn } from '../circle-service/circles'
import { expectIn } from '../im-service/groups'
import { only } from '../reply'
import { newOnes } from '../sentBefore'
import { users, type User } from '../user-service/users'
import { lives, liveVisits, runningLive, type StoredLive } from './lives'
import { countersChanged, countersOf, goodsIn, signal } from './room'
import { praise } from './steering'
import { playUrl, streams } from './streams'

const tipsMessage = '欢迎来到直播间！平台倡导文明直播，请勿发布违法违规内容；购买商品请走平台订单，谨防私下交易受骗。'

answer(getLiveInfo, ({ liveId, key }, viewer): LiveRoom => {
  const { liveNoticeId } = lives.existing(liveId)
  // Whoever has booked finds the live also where its anchor has started anew since.
  const live = runningLive(liveNoticeId ? lives.where('liveNoticeId', liveNoticeId).at(-1)!.id : liveId)
  // Comes before the counters are read for the answer, so that they include the newcomer.
  const arrival = welcome(live, viewer, key)
  const anchor = users.existing(live.anchorUserId)
  return {
    ...only(live, 'circleId', 'title', 'cover', 'status', 'isComment', 'isVideotape', 'isMuted'),
    ...only(live, 'isConnectMicrophone', 'connectMicrophoneDesign', 'anchorUserId'),
    ...countersOf(live),
    liveId: live.id,
    playUrl: playUrl(streams.existing(live.streamId)),
    anchorFace: anchor.face,
    anchorName: anchor.name,
    tipsMessage,
    goodsList: JSON.stringify(goodsIn(live)),
    isjoin: memberIn({ id: live.circleId }, viewer) ? 1 : 0,
    arrival,
  }
})

/** Everybody in the room hears who comes, but for those who were hardly gone, or who ask again. */
function welcome(live: StoredLive, viewer?: User, key = '') {
  // Without login or key nobody can be recognised again, so each such request counts as a new
  // visitor.
  const isNameless = !viewer && !key
  // The anchor is never announced, and expectIn holds back those who are already expected in the
  // room.
  if (viewer?.id === live.anchorUserId || !(isNameless || expectIn(live.id, viewer?.id, String(key)))) return
  if (viewer) liveVisits.add(live, viewer)
  else liveVisits.addStrangers(live, 1)
  // The same id goes to the room and back to the caller as arrival, so that the two can be
  // matched.
  const identification = randomUUID()
  const message = { userId: viewer?.id ?? 0, userName: viewer?.name ?? '游客', identification }
  signal(live, { type: Signal.arrival, message })
  countersChanged(live)
  return identification
}

/**
 * Remembers what was counted under a key. If 3 likes are sent and then 5 under the same key, the
 * total is 5; 2 more under another key make 7.
 */
const newLikes = newOnes()

answerUser(userSubmitPraiseNum, (fields, user) => {
  const { liveId, ...likes } = checked(fields, {
    liveId: is.id,
    num: is.whole('点赞数', 1, 10_000),
    key: is.optional(is.text('编号', 50)),
  })
  const live = runningLive(liveId)
  // Likes are remembered per live and user, so equal keys of different people don't collide.
  praise(live, newLikes(`${live.id} ${user.id}`, likes))
})

answer(getLiveTipsJoinCircleInfo, ({ circleId }, viewer): LiveCircleCard => {
  const circle = circles.existing(circleId)
  const { title, joinType, joinMoney } = circle
  return {
    title,
    name: title,
    joinType,
    joinMoney: toYuan(joinMoney),
    headImages: facesOf(circle),
    isjoin: memberIn(circle, viewer) ? 1 : 0,
  }
})
