import type { CoHost } from '@/api/records/live'
import type { Signal, SignalContents } from '@/api/records/liveRoom'

/** Who co-hosts after a signal. It needn't repeat what it has told of each, nor name anybody but who has left. */
export const coHostsAfter = (before: CoHost[], { outUserId, commonMixStreamList }: SignalContents[Signal.coHosts]) =>
  commonMixStreamList?.map((one) => ({ ...before.find(({ userId }) => userId === one.userId), ...one })) ??
  before.filter(({ userId }) => userId !== outUserId)
