import type { Recording } from './types'

export type { Recording }

export function record(longest: number): Recording {
  const recorder = uni.getRecorderManager()
  const file = new Promise<string>((resolve, reject) => {
    recorder.onStop(({ tempFilePath }) => resolve(tempFilePath))
    // The runtime keeps the reason to itself.
    const isRefused = () => uni.getAppAuthorizeSetting().microphoneAuthorized === 'denied'
    recorder.onError(() => reject({ isRefused: isRefused(), message: '录音失败，请重试' }))
  })
  recorder.start({ duration: longest * 1000, format: 'mp3' })
  return { stop: () => recorder.stop(), file }
}
