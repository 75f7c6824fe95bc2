import { accepted } from '@/api/accepted'
import { getSignature } from '@/api/common-service'
import { publishVideo } from '@/platform/videoUpload'
import { objectName } from './cos'

/** Uploads a video to the video service, which knows it by its `videoId`. */
export async function uploadVideo(path: string) {
  const { sign } = await accepted(getSignature())
  return publishVideo({ signature: sign, videoPath: path, fileName: objectName() })
}
