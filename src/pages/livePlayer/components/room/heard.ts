import { Signal, type LiveSignal } from '@/api/records/liveRoom'
import { parsed } from '@/lib/outside'

/** The numbers and lists in signals, which may come as text. Only a title's `message` is meant as one. */
const numbers = [
  ...['message', 'userId', 'outUserId', 'status', 'connectMicrophoneDesign', 'commonMixStreamList'],
  ...['totalAudienceNum', 'onlineMemberNum', 'praiseNum'],
]

/** A signal as the rooms understand it. */
export function heard(signal: LiveSignal) {
  // The counters have two numbers.
  const type: Signal = Number(signal.type) === 2 ? Signal.counters : Number(signal.type)
  if (type === Signal.title) return { ...signal, type } as LiveSignal
  const read = (name: string, told: unknown) =>
    numbers.includes(name) && typeof told === 'string' ? parsed(told) : told
  return { ...JSON.parse(JSON.stringify(signal, read)), type } as LiveSignal
}
