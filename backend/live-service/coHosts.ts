import type { CoHost } from '@/api/records/live'
import { users } from '../user-service/users'
import { table } from '../world'
import { playUrl, streams } from './streams'

interface StoredCoHost {
  id: number
  liveId: number
  userId: number
  /** When they asked, and then when they were accepted. */
  time: number
  /** What they send on; 0 until the anchor has accepted. */
  streamId: number
  /** Their picture is there: all rooms show them. */
  isOnScreen: boolean
  isMuted: boolean
}

/** Viewers who have asked to come on the screen, and those who are there. */
export const coHosts = table<StoredCoHost, 'liveId' | 'userId' | 'time'>('coHosts', '连麦已结束', {
  streamId: 0,
  isOnScreen: false,
  isMuted: false,
})

export const coHostsIn = ({ id }: { id: number }): CoHost[] =>
  coHosts
    .where('liveId', id)
    .filter(({ isOnScreen }) => isOnScreen)
    .map(({ userId, streamId, isMuted }) => {
      const { name, face } = users.existing(userId)
      const address = playUrl(streams.existing(streamId))
      return { userId, userName: name, face, playStreamUrl: address, cdnPlayStreamUrl: address, muted: isMuted }
    })
