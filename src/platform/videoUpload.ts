import { cosUploader } from '@/lib/cos'

interface Video {
  signature: string
  videoPath: string
  fileName: string
}

/** In a browser, videos lie in the bucket, beside the pictures. */
export async function publishVideo({ videoPath, fileName }: Video) {
  return { videoUrl: await cosUploader.uploadImgFix('mp4', videoPath), videoId: fileName }
}
