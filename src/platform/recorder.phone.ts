import type { Recording } from './types'

export function record(longest: number): Recording {
  const recorder = uni.getRecorderManager()
  const since = Date.now()
  const sound = new Promise<Awaited<Recording['sound']>>((resolve, reject) => {
    recorder.onStop(({ tempFilePath: file }) => resolve({ file, seconds: (Date.now() - since) / 1000 }))
    // The runtime keeps the reason to itself.
    const isRefused = () => uni.getAppAuthorizeSetting().microphoneAuthorized === 'denied'
    recorder.onError(() => {
      reject({ isRefused: isRefused(), message: '录音失败，请重试' })
      // The runtime takes a recorder that has failed for a running one, and would not start the next.
      recorder.stop()
    })
  })
  recorder.start({ duration: longest * 1000, format: 'mp3' })
  return { stop: () => recorder.stop(), sound }
}
