import type { LiveNotice } from '@/api/records/live'
import { marks } from '../marks'
import { dateTime } from '../time'
import { whenClosed } from '../user-service/closing'
import { users, type User } from '../user-service/users'
import { table } from '../world'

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
  notices.rows.find(({ circleId, status }) => circleId === id && status === 0)

whenClosed(({ id }) =>
  notices.rows
    .filter(({ anchorUserId, status }) => anchorUserId === id && status === 0)
    .forEach((notice) => (notice.status = 1)),
)

export function shownNotice(notice: StoredNotice, viewer?: User): LiveNotice {
  const { id, anchorUserId, title, startTime, status } = notice
  const anchor = users.get(anchorUserId)!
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
