import { cosUploader } from '@/lib/media/cos'
import type { Video } from './types'

/** In a browser, videos lie in the bucket, beside the pictures. */
export async function publishVideo({ videoPath, fileName }: Video) {
  return { videoUrl: await cosUploader.uploadImgFix('mp4', videoPath), videoId: fileName }
}
