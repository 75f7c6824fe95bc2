/**
 * Picture and sound of a live. Runs where the page is drawn, which is a browser on phones, too. An address takes this
 * side's offer in one POST and answers the other side's, as WHIP and WHEP do.
 */

const longestWait = 5000

interface Listeners {
  /** Each time that it stands. */
  connected?: () => void
  /** It doesn't work out, or not any more: what has stood once comes back by itself. */
  failed?: (hasStood: boolean) => void
}

/** Keeps up a connection until it is closed: a lost one is taken up again. */
function keepConnected(
  address: string,
  prepare: (peer: RTCPeerConnection) => void,
  { connected, failed }: Listeners = {},
) {
  let peer: RTCPeerConnection | undefined
  let attempts = 0
  let hasStood = false
  let nextAttempt: ReturnType<typeof setTimeout> | undefined

  async function connect() {
    const own = (peer = new RTCPeerConnection())
    own.onconnectionstatechange = () => {
      if (own.connectionState === 'connected') {
        attempts = 0
        hasStood = true
        connected?.()
      } else if (own.connectionState !== 'connecting') lost(own)
    }
    try {
      prepare(own)
      await own.setLocalDescription()
      const { sdp } = own.localDescription!
      const answer = await fetch(address, { method: 'POST', headers: { 'content-type': 'application/sdp' }, body: sdp })
      if (!answer.ok) throw new Error(String(answer.status))
      await own.setRemoteDescription({ type: 'answer', sdp: await answer.text() })
    } catch {
      lost(own)
    }
  }

  function lost(gone: RTCPeerConnection) {
    gone.close()
    if (gone !== peer) return
    peer = undefined
    nextAttempt = setTimeout(connect, Math.min(longestWait, 300 * 2 ** attempts++))
    if (attempts === 4) failed?.(hasStood)
  }

  /** A phone that has changed its network isn't told that the line is dead. */
  function renew() {
    attempts = 0
    if (peer) return lost(peer)
    clearTimeout(nextAttempt)
    void connect()
  }
  addEventListener('online', renew)
  void connect()

  return function close() {
    removeEventListener('online', renew)
    clearTimeout(nextAttempt)
    const last = peer
    peer = undefined
    last?.close()
  }
}

const kinds = ['video', 'audio'] as const

/** Sends to an address what `put` hands in, each time in the place of the last picture or sound, or of none. */
export function sender(address: string, listeners?: Listeners) {
  const tracks: { [kind in (typeof kinds)[number]]?: MediaStreamTrack } = {}
  let ports: RTCRtpSender[] = []
  const close = keepConnected(
    address,
    (peer) => {
      const open = (kind: keyof typeof tracks) => peer.addTransceiver(tracks[kind] ?? kind, { direction: 'sendonly' })
      ports = kinds.map((kind) => open(kind).sender)
    },
    listeners,
  )
  return {
    put(kind: keyof typeof tracks, track?: MediaStreamTrack) {
      tracks[kind] = track
      // A connection that is just closing takes nothing any more; the next one begins with it.
      ports[kinds.indexOf(kind)].replaceTrack(track ?? null).catch(() => {})
    },
    close,
  }
}

/** Sends picture and sound to an address; answers how to end that. */
export function sendStream(media: MediaStream, address: string) {
  const { put, close } = sender(address)
  media.getTracks().forEach((track) => put(track.kind as (typeof kinds)[number], track))
  return close
}

/** Hands over what comes from an address as soon as there is a picture; answers how to end that. */
const receiveStream = (address: string, arrived: (media: MediaStream) => void) =>
  keepConnected(address, (peer) => {
    const media = new MediaStream()
    peer.addTransceiver('video', { direction: 'recvonly' })
    peer.addTransceiver('audio', { direction: 'recvonly' })
    peer.ontrack = ({ track }) => {
      media.addTrack(track)
      // The last picture stays until the next one is there; where none comes, there may still be a voice.
      const wait = track.kind === 'video' ? 0 : 1500
      track.onunmute = () => setTimeout(() => peer.connectionState !== 'closed' && arrived(media), wait)
    }
  })

/** A player that goes on under other pages: browsers stop what leaves the document, as a covered page does. */
export function livePlayer(settings: Partial<HTMLVideoElement> = {}) {
  const video = Object.assign(document.createElement('video'), { playsInline: true, ...settings })
  video.onpause = () => void (video.srcObject && video.play().catch(() => {}))
  return video
}

/**
 * A live's picture in a box of the page. `set` changes what it plays and whether it may be heard. Where a browser wants
 * a tap first, it begins silently, and any tap turns the sound on.
 */
export function liveScreen(box: HTMLElement) {
  const video = livePlayer()
  video.style.cssText = 'width:100%;height:100%;object-fit:cover;display:block'
  box.append(video)
  let playing = ''
  let isSilent = false
  let wantsTap = false
  let stop = () => {}

  const setSound = () => (video.muted = isSilent || wantsTap)
  function tapped() {
    wantsTap = false
    setSound()
  }
  const taps = ['touchend', 'click']
  taps.forEach((tap) => addEventListener(tap, tapped, true))

  async function show(media: MediaStream) {
    if (video.srcObject !== media) video.srcObject = media
    try {
      await video.play()
    } catch {
      wantsTap = true
      setSound()
      await video.play().catch(() => {})
    }
  }

  return {
    set(address: string, silent: boolean) {
      isSilent = silent
      setSound()
      if (address === playing) return
      stop()
      playing = address
      stop = address ? receiveStream(address, show) : () => {}
    },
    close() {
      stop()
      taps.forEach((tap) => removeEventListener(tap, tapped, true))
      video.srcObject = null
      video.remove()
    },
  }
}
