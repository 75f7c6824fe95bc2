import { randomUUID } from 'node:crypto'
import { afterwards } from '../changes'
import { table } from '../world'
import { Relay } from './relay'

interface Stream {
  id: number
  liveId: number
  /** Whose picture and sound it is. */
  userId: number
  /** Known to the phone alone that sends. */
  key: string
}

/** What phones send into a live: the anchor's stream, and one for each co-host. */
export const streams = table<Stream>('liveStreams', '直播已结束')

const relays = new Map<number, Relay>()

export const openStream = (liveId: number, userId: number) => streams.add({ liveId, userId, key: randomUUID() })

/** The addresses of a stream. They are paths: each phone knows this server by another host. */
export const pushUrl = ({ id, key }: Stream) => `/streams/${id}/${key}`
export const playUrl = ({ id }: Stream) => `/streams/${id}`

const isSending = ({ id }: Stream) => Boolean(relays.get(id)?.isSending)
export const isFlowing = ({ id }: Stream) => Boolean(relays.get(id)?.isFlowing)

/** Whoever sends again within so many seconds was never gone. */
export const shortBreak = 6
const silence = new Map<number, number>()

/** Nothing tells that a phone has died: only a look each second shows it. Answers how many have found nobody. */
export function countSilence(stream: Stream, isThere = true) {
  const seconds = isThere && isSending(stream) ? 0 : (silence.get(stream.id) ?? 0) + 1
  silence.set(stream.id, seconds)
  return seconds
}

/** Cuts a connection; the phone may send anew. */
export function cutStream({ id }: { id: number }) {
  silence.delete(id)
  relays.get(id)?.close()
  relays.delete(id)
}

/** Nobody sends or watches it any more. */
export function endStream(stream: Stream) {
  streams.remove(stream)
  afterwards(() => cutStream(stream))
}

export const cutAllStreams = () => relays.forEach((_, id) => cutStream({ id }))

/** Takes a phone's offer, to send with the stream's key or else to watch; answers this end's side, if it may. */
export async function connectStream(id: string, key: string | undefined, offer: string) {
  const stream = streams.get(id)
  if (!stream || (key !== undefined && key !== stream.key)) return undefined
  const relay = relays.get(stream.id) ?? new Relay()
  relays.set(stream.id, relay)
  return key === undefined ? relay.send(offer) : relay.receive(offer)
}
