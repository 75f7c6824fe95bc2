import type { CoHost } from '@/api/records/live'
import type { Signal, SignalContents } from '@/api/records/liveRoom'

/** Who co-hosts after a signal. It needn't repeat what it has told of each, nor name anybody but who has left. */
export const coHostsAfter = (before: CoHost[], { outUserId, commonMixStreamList }: SignalContents[Signal.coHosts]) =>
  commonMixStreamList?.map((one) => {
    const known = before.find(({ userId }) => userId === one.userId)
    return { ...known, ...one, muted: one.muted ?? known?.muted }
  }) ?? before.filter(({ userId }) => userId !== outUserId)
