/*
 * Keeps the announced lives and who has booked them, and leads a notice through its states.
 * `announce` stores it with status 0 and sets its deadline, `fulfil` makes it 1 when the live
 * starts, and `callOff` makes it 3, by the owner's wish or when the deadline passes. `endLive`
 * sets the 2 that follows a 1. Whoever has booked is told when the state leaves 0 by `fulfil` or
 * `callOff`.
 */
import type { AnchoredLiveNotice } from '@/api/records/live'
import { JumpType, type PushPayload } from '@/api/records/push'
import { tellUser } from '../common-service/systemMessages'
import { deadline } from '../deadlines'
import { marks } from '../marks'
import { dateTime } from '../time'
import { users, type User } from '../user-service/users'
import { day, table } from '../world'

interface StoredNotice {
  id: number
  circleId: number
  anchorUserId: number
  title: string
  startTime: number
  status: AnchoredLiveNotice['status']
}

export const notices = table<StoredNotice>('liveNotices', '该直播预告已取消')
export const subscriptions = marks('liveNoticeSubscriptions')

/**
 * One result is enough, since `createLiveNotice` refuses a second notice while the circle has a
 * pending one.
 */
export const pendingNotice = ({ id }: { id: number }) =>
  notices.where('circleId', id).find(({ status }) => status === 0)

/** Owners may be late, but not by a day. */
const expires = deadline('liveNoticeExpires', notices, callOff)

export function announce(notice: Omit<StoredNotice, 'id' | 'status'>) {
  const added = notices.add({ ...notice, status: 0 })
  expires.set(added, notice.startTime + day)
  return added
}

function tellBookers(notice: StoredNotice, title: string, jumpUrl: string, push: PushPayload) {
  const message = `${users.existing(notice.anchorUserId).name}：${notice.title}`
  subscriptions.who(notice).forEach(({ userId }) => tellUser(userId, { title, message, jumpUrl }, push))
}

/** Nothing comes of it, also where its day has passed, and whoever has booked is told. */
export function callOff(notice: StoredNotice) {
  // The former status isn't looked at here, so callers must ask first: a second run would tell the
  // bookers again.
  notice.status = 3
  expires.callOff(notice)
  const { id: liveNoticeId, circleId } = notice
  const page = `/pages/livePlayer/liveOrder?liveNoticeId=${liveNoticeId}&circleId=${circleId}`
  tellBookers(notice, '你预约的直播已取消', page, { jumpType: JumpType.liveNotice, liveNoticeId, circleId })
}

/** The announced live has begun: whoever has booked finds the way into it. An anchor who starts anew is no news. */
export function fulfil(notice: StoredNotice, liveId: number) {
  // Must be read before the next line overwrites it. When an anchor starts anew, `endLive` has
  // just set the notice to 2; it returns to 1, and nobody is told a second time.
  const isKnown = notice.status > 0
  notice.status = 1
  if (isKnown) return
  expires.callOff(notice)
  const page = `/pages/livePlayer/wxLivePlayer?liveId=${liveId}`
  tellBookers(notice, '你预约的直播开始了', page, { jumpType: JumpType.live, liveId })
}

/**
 * Without a viewer, as in a signal to a whole room, `subscribeStatus` speaks for nobody in
 * particular.
 */
export function shownNotice(notice: StoredNotice, viewer?: User): AnchoredLiveNotice {
  const { id, anchorUserId, title, startTime, status } = notice
  const anchor = users.existing(anchorUserId)
  return {
    id,
    anchorUserId,
    title,
    status,
    startTime: dateTime(startTime),
    anchorFace: anchor.face,
    anchorUserName: anchor.name,
    subscribeStatus: subscriptions.has(notice, viewer),
    subscribeNum: subscriptions.count(notice),
  }
}
