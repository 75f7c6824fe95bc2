import { livePlayer, sender } from './liveStream'
import { testPicture } from './testPicture'

/** What the own phone films. Runs where the page is drawn, as the live's pictures do. */
export interface CameraWish {
  /** Where picture and sound go; without one they only show here. */
  address: string
  isFilming: boolean
  isHeard: boolean
  isFront: boolean
  /** It shows as a tile among others. */
  isSmall: boolean
  /** 0 to 10, as `whiteness`. */
  beauty: number
  whiteness: number
}

export interface CameraTrouble {
  /** A line that has stood once and is lost comes back by itself. */
  what: 'camera' | 'microphone' | 'push' | 'line'
  /** Whoever holds the phone doesn't want it. */
  isRefused?: boolean
}

const isRefusal = (failure: unknown) => (failure as Error).name === 'NotAllowedError'

/** A camera or a microphone, open only as long as it is wanted: its light on the phone tells the truth. */
function device(
  open: (wish: MediaTrackConstraints) => Promise<MediaStreamTrack>,
  changed: (track?: MediaStreamTrack) => void,
  failed: (why: unknown) => void,
) {
  let wish: MediaTrackConstraints | undefined
  let track: MediaStreamTrack | undefined
  let turn = 0
  let last = Promise.resolve()

  function take(next?: MediaStreamTrack) {
    track?.stop()
    track = next
    changed(track)
  }

  /** One after the other: a phone opens its camera once. What was overtaken doesn't happen. */
  function want(next?: MediaTrackConstraints) {
    wish = next
    const own = ++turn
    last = last.then(async () => {
      // The page before may still hold it.
      for (let tries = 10; own === turn; tries--) {
        take()
        if (!next) return
        try {
          const opened = await open(next)
          if (own === turn) take(opened)
          else opened.stop()
          return
        } catch (failure) {
          if (own !== turn) return
          if (isRefusal(failure) || !tries) return failed(failure)
          await new Promise((resolve) => setTimeout(resolve, 500))
        }
      }
    })
  }

  return {
    want,
    /** A phone in a pocket has stopped it. */
    renew: () => wish && (!track || track.muted || track.readyState === 'ended') && want(wish),
  }
}

const interval = 50
const longestSide = 960

/** The picture of a video, softer and lighter: a small copy lies over it, and a light layer. */
function softener(video: HTMLVideoElement) {
  const canvas = document.createElement('canvas')
  const small = document.createElement('canvas')
  const pen = canvas.getContext('2d')!
  let levels = { beauty: 0, whiteness: 0 }
  let drawing: ReturnType<typeof setInterval> | undefined
  let track: MediaStreamTrack | undefined

  function draw() {
    const { videoWidth, videoHeight } = video
    if (!videoWidth) return
    const scale = Math.min(1, longestSide / Math.max(videoWidth, videoHeight))
    const width = Math.round(videoWidth * scale)
    const height = Math.round(videoHeight * scale)
    if (canvas.width !== width || canvas.height !== height) Object.assign(canvas, { width, height })
    if (small.width !== width >> 3) Object.assign(small, { width: width >> 3, height: height >> 3 })
    pen.globalAlpha = 1
    pen.drawImage(video, 0, 0, width, height)
    if (levels.beauty) {
      small.getContext('2d')!.drawImage(canvas, 0, 0, small.width, small.height)
      pen.globalAlpha = levels.beauty * 0.06
      pen.drawImage(small, 0, 0, width, height)
    }
    pen.globalAlpha = levels.whiteness * 0.025
    pen.fillStyle = '#fff6f0'
    pen.fillRect(0, 0, width, height)
  }

  return {
    canvas,
    /** The changed picture, or none where nothing is to be changed. */
    set(next: typeof levels) {
      levels = next
      const isWanted = levels.beauty + levels.whiteness > 0
      if (isWanted && !drawing) {
        draw()
        drawing = setInterval(draw, interval)
        // With a pace of its own it would leave pictures out.
        track = canvas.captureStream().getVideoTracks()[0]
      }
      if (!isWanted) this.end()
      return track
    },
    end() {
      clearInterval(drawing)
      track?.stop()
      drawing = track = undefined
    },
  }
}

const voice = { echoCancellation: true, noiseSuppression: true, autoGainControl: true }
/** No larger than phones show it: each further point costs every phone in the room. */
const picture = ({ isFront, isSmall }: CameraWish) => ({
  facingMode: isFront ? 'user' : 'environment',
  width: { ideal: isSmall ? 480 : longestSide },
  height: { ideal: isSmall ? 360 : 540 },
  frameRate: { ideal: isSmall ? 15 : 20, max: 30 },
})

/** The own picture in a box of the page, silent, and on its way to whoever watches: `sent` hears when it gets there. */
export function liveCamera(box: HTMLElement, tell: (trouble: CameraTrouble) => void, sent: () => void) {
  const video = livePlayer({ muted: true, autoplay: true })
  const soft = softener(video)
  for (const element of [video, soft.canvas]) {
    element.style.cssText = 'position:absolute;inset:0;width:100%;height:100%;object-fit:cover'
    box.append(element)
  }

  let wish: CameraWish | undefined
  let push: ReturnType<typeof sender> | undefined
  let filmed: MediaStreamTrack | undefined
  let isNewlyConnected = false
  let heard: MediaStreamTrack | undefined
  /** A browser without a camera, or on an address without https, plays a moving picture and a tone. */
  let standIn: ReturnType<typeof testPicture> | undefined

  const open = (kind: 'video' | 'audio') => async (constraints: MediaTrackConstraints) => {
    try {
      const media = await navigator.mediaDevices.getUserMedia({ [kind]: constraints })
      return media.getTracks()[0]
    } catch (failure) {
      if (navigator.mediaDevices && (failure as Error).name !== 'NotFoundError') throw failure
      standIn ??= testPicture()
      return standIn.media
        .getTracks()
        .find((track) => track.kind === kind)!
        .clone()
    }
  }

  /** What goes out now. */
  function send() {
    const changed = filmed && soft.set({ beauty: wish!.beauty, whiteness: wish!.whiteness })
    if (!filmed) soft.end()
    soft.canvas.hidden = !changed
    push?.put('video', changed ?? filmed)
    push?.put('audio', heard)
    if (!isNewlyConnected || !filmed) return
    isNewlyConnected = false
    sent()
  }

  const camera = device(
    open('video'),
    (track) => {
      filmed = track
      video.srcObject = track ? new MediaStream([track]) : null
      // People know themselves from mirrors.
      box.style.transform = wish?.isFront && !standIn ? 'scaleX(-1)' : ''
      send()
    },
    (failure) => tell({ what: 'camera', isRefused: isRefusal(failure) }),
  )
  const microphone = device(
    open('audio'),
    (track) => {
      heard = track
      send()
    },
    (failure) => tell({ what: 'microphone', isRefused: isRefusal(failure) }),
  )

  function renew() {
    if (document.hidden) return
    camera.renew()
    microphone.renew()
  }
  document.addEventListener('visibilitychange', renew)

  return {
    set(next: CameraWish) {
      const last = wish
      wish = next
      if (next.address !== last?.address) {
        push?.close()
        isNewlyConnected = false
        const connected = () => {
          isNewlyConnected = true
          send()
        }
        const failed = (hasStood: boolean) => tell({ what: hasStood ? 'line' : 'push' })
        push = next.address ? sender(next.address, { connected, failed }) : undefined
      }
      if (next.isFilming !== last?.isFilming || next.isFront !== last.isFront)
        camera.want(next.isFilming ? picture(next) : undefined)
      if (next.isHeard !== last?.isHeard) microphone.want(next.isHeard ? voice : undefined)
      send()
    },
    close() {
      document.removeEventListener('visibilitychange', renew)
      push?.close()
      push = undefined
      camera.want()
      microphone.want()
      soft.end()
      standIn?.end()
      video.remove()
      soft.canvas.remove()
    },
  }
}
