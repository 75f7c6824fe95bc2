/*
 * Uploads the video first, then a JPEG of an early frame named after `fileName`, which also serves
 * as the video's id. A cover that can't be made or stored is left out without failing the upload.
 */
import { cosUploader } from '@/lib/media/cos'
import type { Video } from './types'

/** In a browser, videos lie in the bucket, beside the pictures, each with a picture of itself under its id. */
export async function publishVideo({ videoPath, fileName }: Video) {
  const videoUrl = await cosUploader.uploadImgFix('mp4', videoPath)
  const cover = await firstPicture(videoPath).catch(() => undefined)
  if (cover) await cosUploader.uploadAs(`${fileName}.jpg`, cover).catch(() => {})
  return { videoUrl, videoId: fileName }
}

const firstPicture = (path: string) =>
  new Promise<string | undefined>((resolve, reject) => {
    const video = document.createElement('video')
    // Ends the wait for a video that never loads; after a picture is resolved it has no effect.
    setTimeout(reject, 5000)
    video.onerror = reject
    video.muted = true
    video.preload = 'auto'
    // Seeking triggers `onseeked`: a ten-second video goes to 0.5 s, one of 0.6 s to 0.3 s.
    video.onloadeddata = () => (video.currentTime = Math.min(0.5, video.duration / 2))
    video.onseeked = () => {
      const canvas = document.createElement('canvas')
      canvas.width = Math.min(720, video.videoWidth)
      // Keeps the proportions: 1080 by 1920 becomes 720 by 1280.
      canvas.height = (canvas.width * video.videoHeight) / video.videoWidth
      canvas.getContext('2d')!.drawImage(video, 0, 0, canvas.width, canvas.height)
      canvas.toBlob((picture) => resolve(picture ? URL.createObjectURL(picture) : undefined), 'image/jpeg', 0.8)
    }
    video.src = path
  })
