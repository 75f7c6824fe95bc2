import { untilLoaded } from '@/lib/loadLater'
import type { Recording } from './types'

/** The browser records in a format of its own; phones play MP3 alone. */
async function mp3(recorded: Blob) {
  const { Mp3Encoder } = await untilLoaded(() => import('@breezystack/lamejs'))
  const sampleRate = 22_050
  const sound = await new OfflineAudioContext(1, 1, sampleRate).decodeAudioData(await recorded.arrayBuffer())
  const samples = Int16Array.from(sound.getChannelData(0), (sample) => Math.max(-1, Math.min(1, sample)) * 32_767)
  const encoder = new Mp3Encoder(1, sampleRate, 48)
  return new Blob(
    [encoder.encodeBuffer(samples), encoder.flush()].map((part) => new Uint8Array(part)),
    {
      type: 'audio/mpeg',
    },
  )
}

/** Records the microphone until it is stopped, or `longest` seconds have passed. */
export function record(longest: number): Recording {
  let stop = () => {}
  const isStopped = new Promise<void>((resolve) => (stop = resolve))

  async function sound() {
    const microphone = await navigator.mediaDevices?.getUserMedia({ audio: true }).catch(() => undefined)
    if (!microphone) throw { isRefused: true }
    const recorder = new MediaRecorder(microphone)
    const parts: Blob[] = []
    recorder.ondataavailable = ({ data }) => parts.push(data)
    const hasEnded = new Promise((resolve) => (recorder.onstop = resolve))
    recorder.start()
    const since = Date.now()
    const limit = setTimeout(stop, longest * 1000)
    await isStopped
    clearTimeout(limit)
    const seconds = (Date.now() - since) / 1000
    recorder.stop()
    await hasEnded
    microphone.getTracks().forEach((track) => track.stop())
    // Who lets go to answer the browser's question about the microphone has said nothing yet, and that can't be read.
    if (seconds < 0.5) return { file: '', seconds }
    // An upload tells by the address what kind of file it has.
    return { file: `${URL.createObjectURL(await mp3(new Blob(parts)))}#.mp3`, seconds }
  }
  return { stop, sound: sound() }
}
