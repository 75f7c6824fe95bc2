/*
 * Uploads a video through a native plugin and turns the listener's final event into a promise. The
 * listener is set before publishing starts, so that no event can come too early for it.
 */
import type { Video } from './types'

interface VideoEvent {
  /** Comes once, after the progress. `retCode` 0: uploaded. */
  result?: { retCode: number; descMsg?: string; videoUrl: string; videoId: string }
}

interface Uploader {
  init(options: { userId: string; signature: string }): void
  setVideoListener(options: object, listener: (event: VideoEvent) => void): void
  publishVideo(video: Video): void
}

export const publishVideo = ({ signature, videoPath, fileName }: Video) =>
  new Promise<{ videoUrl: string; videoId: string }>((resolve, reject) => {
    const uploader = uni.requireNativePlugin('RY-TencentUGCUpload') as Uploader
    uploader.init({ userId: import.meta.env.VITE_VIDEO_USER_ID, signature })
    uploader.setVideoListener({}, ({ result }) => {
      // Progress events have no `result` and pass both branches; the final one resolves on code 0
      // and rejects on any other.
      if (result?.retCode === 0) resolve({ videoUrl: result.videoUrl, videoId: result.videoId })
      else if (result) reject({ message: '视频上传失败' })
    })
    // The plugin is given the platform's absolute path instead of the runtime's own.
    uploader.publishVideo({ signature, videoPath: plus.io.convertLocalFileSystemURL(videoPath), fileName })
  })
