import type { LiveNotice } from '@/api/records/live'
import { JumpType } from '@/api/records/push'
import { deadline } from '../deadlines'
import { marks } from '../marks'
import { pushToUser } from '../pushes'
import { dateTime } from '../time'
import { users, type User } from '../user-service/users'
import { day, table } from '../world'

interface StoredNotice {
  id: number
  circleId: number
  anchorUserId: number
  title: string
  startTime: number
  status: LiveNotice['status']
}

export const notices = table<StoredNotice>('liveNotices', '该直播预告已取消')
export const subscriptions = marks('liveNoticeSubscriptions')

export const pendingNotice = ({ id }: { id: number }) =>
  notices.where('circleId', id).find(({ status }) => status === 0)

/** Owners may be late, but not by a day. */
const expires = deadline('liveNoticeExpires', notices, (notice) => void (notice.status = 3))

export function announce(notice: Omit<StoredNotice, 'id' | 'status'>) {
  const added = notices.add({ ...notice, status: 0 })
  expires.set(added, notice.startTime + day)
  return added
}

function tellBookers(notice: StoredNotice, message: { jumpType: JumpType; title: string; liveId?: number }) {
  const { id: liveNoticeId, circleId, anchorUserId, title } = notice
  const payload = { ...message, body: `${users.existing(anchorUserId).name}：${title}`, liveNoticeId, circleId }
  subscriptions.who(notice).forEach(({ userId }) => pushToUser(userId, payload))
}

/** Nothing comes of it, and whoever has booked is told. */
export function callOff(notice: StoredNotice) {
  notice.status = 3
  expires.callOff(notice)
  tellBookers(notice, { jumpType: JumpType.liveNotice, title: '你预约的直播已取消' })
}

/** The announced live has begun: whoever has booked finds the way into it. */
export function fulfil(notice: StoredNotice, liveId: number) {
  notice.status = 1
  expires.callOff(notice)
  tellBookers(notice, { jumpType: JumpType.live, title: '你预约的直播开始了', liveId })
}

export function shownNotice(notice: StoredNotice, viewer?: User): LiveNotice {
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
