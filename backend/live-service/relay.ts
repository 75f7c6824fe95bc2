import {
  Audio,
  PeerConnection,
  RtcpNackResponder,
  RtcpReceivingSession,
  Video,
  type Direction,
  type Track,
} from 'node-datachannel'

/** What every phone can send and play. Each sender numbers its packets anew; those that leave here go on counting. */
const kinds = {
  video: { codec: 'VP8', clock: 90, ssrc: 1 },
  audio: { codec: 'opus', clock: 48, ssrc: 2 },
}
type Kind = keyof typeof kinds

interface Port {
  kind: Kind
  track: Track
  /** What this phone calls the codec. */
  format: number
}

/** An error that gets out of what this library calls would end the server: a phone can hang up at any moment. */
const guarded =
  <Words extends unknown[]>(react: (...words: Words) => unknown) =>
  (...words: Words) => {
    try {
      react(...words)
    } catch (failure) {
      if (!/not open|closed/i.test(String(failure))) console.error('live', failure)
    }
  }

/** Takes up a phone's offer: `prepare` gets its tracks before anything flows. Answers this end's side of it. */
async function accept(offer: string, direction: Direction, prepare: (peer: PeerConnection, ports: Port[]) => void) {
  const peer = new PeerConnection('live', { iceServers: [] })
  const ports = offer.split(/^m=/m).flatMap((section): Port[] => {
    const kind = section.split(' ')[0] as Kind
    const mid = /^a=mid:(\S+)/m.exec(section)?.[1]
    const format = Number(new RegExp(`^a=rtpmap:(\\d+) ${kinds[kind]?.codec}/`, 'mi').exec(section)?.[1])
    if (!mid || !format) return []
    const media = kind === 'video' ? new Video(mid, direction) : new Audio(mid, direction)
    if ('addVP8Codec' in media) media.addVP8Codec(format)
    else media.addOpusCodec(format)
    if (direction === 'SendOnly') media.addSSRC(kinds[kind].ssrc, 'live', 'live', kind)
    return [{ kind, track: peer.addTrack(media), format }]
  })
  const isReady = new Promise<void>((resolve) =>
    peer.onGatheringStateChange((state) => void (state === 'complete' && resolve())),
  )
  prepare(peer, ports)
  try {
    peer.setRemoteDescription(offer, 'offer')
  } catch (failure) {
    peer.close()
    throw failure
  }
  await isReady
  return peer.localDescription()!.sdp
}

/** Asks the sender for a whole picture: a crowd at the door gets one together. */
const pictureInterval = 1000

/** Takes one phone's picture and sound, and passes them on to everybody who watches, without decoding them. */
export class Relay {
  private sender?: PeerConnection
  private picture?: Track
  private readonly viewers = new Map<PeerConnection, Port[]>()
  private readonly last = { video: { number: 0, time: 0, at: 0 }, audio: { number: 0, time: 0, at: 0 } }
  private nextPicture?: NodeJS.Timeout
  private lastPicture = 0

  get isSending() {
    return this.sender?.state() === 'connected'
  }

  /** A phone that has died stays connected for half a minute more, but nothing comes from it. */
  get isFlowing() {
    return performance.now() - Math.max(this.last.video.at, this.last.audio.at) < 2000
  }

  /** Whoever sends anew takes the place of the former connection. */
  receive(offer: string) {
    return accept(offer, 'RecvOnly', (peer, ports) => {
      this.sender?.close()
      this.sender = peer
      for (const { kind, track } of ports) {
        track.setMediaHandler(new RtcpReceivingSession())
        const pass = this.passOn(kind)
        track.onMessage(guarded((packet: Buffer) => peer === this.sender && pass(packet)))
        if (kind === 'video') {
          this.picture = track
          track.onOpen(guarded(() => track.requestBitrate(2_500_000)))
        }
      }
    })
  }

  /** Rewrites each packet once, so that viewers don't notice when its sender has changed. */
  private passOn(kind: Kind) {
    const { ssrc, clock } = kinds[kind]
    const last = this.last[kind]
    const hand = guarded(({ track }: Port, packet: Buffer) => track.isOpen() && track.sendMessageBinary(packet))
    let shift: { number: number; time: number } | undefined
    return (packet: Buffer) => {
      const number = packet.readUInt16BE(2)
      const time = packet.readUInt32BE(4)
      const passed = last.at ? Math.round((performance.now() - last.at) * clock) : 0
      shift ??= { number: last.number + 1 - number, time: last.time + passed - time }
      last.number = (number + shift.number) & 0xffff
      last.time = (time + shift.time) >>> 0
      last.at = performance.now()
      packet.writeUInt16BE(last.number, 2)
      packet.writeUInt32BE(last.time, 4)
      packet.writeUInt32BE(ssrc, 8)
      const marker = packet[1] & 0x80
      for (const ports of this.viewers.values())
        for (const port of ports) {
          if (port.kind !== kind) continue
          packet[1] = marker | port.format
          hand(port, packet)
        }
    }
  }

  send(offer: string) {
    return accept(offer, 'SendOnly', (peer, ports) => {
      this.viewers.set(peer, ports)
      const watch = (state: string) => {
        if (!['disconnected', 'failed', 'closed'].includes(state)) return
        this.viewers.delete(peer)
        peer.close()
      }
      peer.onStateChange(guarded(watch))
      for (const { kind, track } of ports) {
        track.setMediaHandler(new RtcpNackResponder())
        if (kind !== 'video') continue
        track.onOpen(guarded(() => this.askForPicture()))
        // Whoever has missed too much says so: a report of the kind 206, with the format 1.
        track.onMessage(
          guarded((report: Buffer) => report[1] === 206 && (report[0] & 31) === 1 && this.askForPicture()),
        )
      }
    })
  }

  private askForPicture() {
    this.nextPicture ??= setTimeout(
      () => {
        this.nextPicture = undefined
        this.lastPicture = performance.now()
        guarded(() => this.picture?.isOpen() && this.picture.requestKeyframe())()
      },
      Math.max(0, this.lastPicture + pictureInterval - performance.now()),
    )
  }

  /** Nobody sends or watches any more. */
  close() {
    clearTimeout(this.nextPicture)
    this.sender?.close()
    this.viewers.forEach((_, peer) => peer.close())
    this.viewers.clear()
  }
}
