import { askPermission, type PermissionRequest } from '@/lib/phone/permission'
import { permissions } from '@/lib/phone/permissionTexts'
import { isTooLarge } from '@/lib/media/isTooLarge'
import { uploadVideo } from '@/lib/media/uploadVideo'
import { withLoading } from '@/lib/tips'
import { chooseVideo } from '@/platform/chooseVideo'

interface Options {
  from?: ('album' | 'camera')[]
  /** What the phone is asked for first, in a `Page`. Null: the page has asked already. */
  permission?: PermissionRequest | null
  /** The largest size in MB. */
  limit?: number
}

/** Lets the user choose a video and uploads it. Answers its address, its length in seconds and the video service's id. */
export async function pickVideo({
  from = ['album', 'camera'],
  permission = permissions.film,
  limit = Infinity,
}: Options = {}) {
  if (permission && !(await askPermission(permission))) return
  const video = await chooseVideo(from).catch((failure: { message?: string }) => {
    // Without a message the user has changed his mind.
    if (failure.message) throw failure
  })
  if (!video || isTooLarge(video.size, limit, '视频')) return
  const { videoUrl, videoId } = await withLoading(uploadVideo(video.tempFilePath), '上传中')
  return { url: videoUrl, duration: video.duration, videoId }
}
