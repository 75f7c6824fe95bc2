import { Signal } from '@/api/records/liveRoom'
import { everySecond } from '../clock'
import { peopleIn, whenJoined } from '../im-service/groups'
import { Refusal } from '../reply'
import { whenClosed } from '../user-service/closing'
import { users, type User } from '../user-service/users'
import { now } from '../world'
import { coHosts, coHostsIn } from './coHosts'
import { lives, type StoredLive } from './lives'
import { signal } from './room'
import { countSilence, endStream, openStream, playUrl, pushUrl, shortBreak, streams } from './streams'

/** How viewers come on the screen: they ask, the anchor accepts, their phone sends, and all rooms show them. */

/** So long a request stands, and so long an accepted phone may take until it sends. */
const patience = 15_000
/** With the anchor they fill the grid. */
const mostCoHosts = 8

const coHostIn = (live: StoredLive, userId: number) =>
  coHosts.where('liveId', live.id).find((one) => one.userId === userId)

const tellAll = (live: StoredLive, outUserId?: number) =>
  signal(live, { type: Signal.coHosts, outUserId, commonMixStreamList: coHostsIn(live) })

function tellRequest(live: StoredLive, { id: userId, name, face }: User) {
  signal(live, { type: Signal.coHostRequest, userId, userName: name, face }, live.anchorUserId)
}

function tellAccepted(live: StoredLive, userId: number, streamId: number) {
  const addresses = {
    pushUrl: pushUrl(streams.existing(streamId)),
    anchorPlayUrl: playUrl(streams.existing(live.streamId)),
  }
  const accepted = { messageReceiveUserId: userId, streamId: String(streamId), ...addresses }
  signal(live, { type: Signal.coHostAccepted, ...accepted }, userId)
}

/** What was told while a phone was cut off is told again, as long as it counts. */
whenJoined((liveId, userId) => {
  const live = lives.get(liveId)
  if (!live || live.endTime) return
  for (const one of coHosts.where('liveId', liveId)) {
    if (one.isOnScreen || now() > one.time + patience) continue
    if (one.streamId && one.userId === userId) tellAccepted(live, userId, one.streamId)
    if (!one.streamId && live.anchorUserId === userId) tellRequest(live, users.existing(one.userId))
  }
})

export function askToCoHost(live: StoredLive, user: User) {
  const { id: userId } = user
  if (!live.isConnectMicrophone) throw new Refusal('抱歉！主播未开启语音连麦')
  if (userId === live.anchorUserId) throw new Refusal('主播无需申请连麦')
  // Whoever asks isn't on the screen, as far as their phone knows.
  endCoHosting(live, userId)
  coHosts.add({ liveId: live.id, userId, time: now() })
  tellRequest(live, user)
}

export function acceptCoHost(live: StoredLive, userId: number) {
  const coHost = coHostIn(live, userId)
  if (coHost?.streamId) return
  if (!coHost || now() > coHost.time + patience) throw new Refusal('该用户的连麦申请已失效', 2222)
  if (coHosts.where('liveId', live.id).filter(({ streamId }) => streamId).length >= mostCoHosts)
    throw new Refusal(`最多${mostCoHosts}人同时连麦`, 2222)
  const stream = openStream(live.id, userId)
  Object.assign(coHost, { streamId: stream.id, time: now() })
  tellAccepted(live, userId, stream.id)
}

/** Their phone sends: from now on they are in the picture. */
export function showCoHost(live: StoredLive, userId: number, streamId: number) {
  const coHost = coHostIn(live, userId)
  if (!coHost?.streamId || coHost.streamId !== streamId) throw new Refusal('连麦已结束，请重新申请')
  coHost.isOnScreen = true
  tellAll(live)
}

export function muteCoHost(live: StoredLive, userId: number, isMuted: boolean) {
  const coHost = coHostIn(live, userId)
  if (!coHost?.isOnScreen) throw new Refusal('该用户已结束连麦')
  coHost.isMuted = isMuted
  signal(live, { type: Signal.coHostMuted, messageReceiveUserId: userId, status: isMuted ? 1 : 0 }, userId)
}

/** Whoever ends it, and whatever the phone does then; the second time nothing happens. */
export function endCoHosting(live: StoredLive, userId: number) {
  const coHost = coHostIn(live, userId)
  if (!coHost) return
  coHosts.remove(coHost)
  if (!coHost.streamId) return
  endStream(streams.existing(coHost.streamId))
  tellAll(live, userId)
}

/** Nobody says goodbye whose phone has died. */
export function watchCoHosts() {
  for (const { liveId, userId, streamId, isOnScreen, time } of [...coHosts.rows]) {
    const isThere = peopleIn(liveId).has(String(userId))
    const isGone = isOnScreen ? countSilence(streams.existing(streamId), isThere) > shortBreak : now() > time + patience
    if (isGone) endCoHosting(lives.existing(liveId), userId)
  }
}
everySecond(watchCoHosts)

whenClosed(({ id }) => coHosts.where('userId', id).forEach(({ liveId }) => endCoHosting(lives.existing(liveId), id)))
