import { whole, type Usual } from '@/api/service'
import { Signal, type LiveSignal, type SignalContents } from '@/api/records/liveRoom'

/** The numbers and lists in signals: they may come as text. */
const numbers: { [Type in Signal]?: Usual<SignalContents[Type]> } = {
  [Signal.counters]: { message: { totalAudienceNum: 0, onlineMemberNum: 0, praiseNum: 0 } },
  [Signal.comments]: { message: 0 },
  [Signal.camera]: { message: 0 },
  [Signal.sound]: { message: 0 },
  [Signal.goods]: { message: [] },
  [Signal.explained]: { message: 0 },
  [Signal.coHosting]: { message: 0 },
  [Signal.coHostRequest]: { userId: 0 },
  [Signal.coHosts]: { outUserId: 0, commonMixStreamList: [{ userId: 0 }] },
  [Signal.coHostMuted]: { status: 0 },
  [Signal.coHostLayout]: { connectMicrophoneDesign: 0 },
}

/** A signal as the rooms understand it. What it leaves out stays out, also where that is null. */
export function heard(signal: LiveSignal) {
  // The counters have two numbers.
  const type: Signal = Number(signal.type) === 2 ? Signal.counters : Number(signal.type)
  const told = Object.entries(numbers[type] ?? {}).filter(([name]) => (signal as Record<string, unknown>)[name] != null)
  return { ...(whole(signal, Object.fromEntries(told)) as object), type } as LiveSignal
}
