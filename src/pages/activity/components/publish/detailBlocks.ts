import type { ActivityDetailBlock } from '@/api/records/activity'
import { choosePictures } from '@/lib/media/pickPictures'
import { pickVideo } from '@/lib/media/pickVideo'
import { measured } from '@/lib/media/preparePicture'
import { uploadImage } from '@/lib/media/uploadImage'
import { albumPermission } from '@/lib/phone/permissionTexts'
import { withLoading } from '@/lib/tips'

/** A picture out of the album as it is: posters and prints need all of it. */
export async function newPicture(): Promise<ActivityDetailBlock | undefined> {
  const permission = albumPermission('相册中选择相片，用于活动相片的上传！')
  const [chosen] = await choosePictures({ from: ['album'], sizeType: ['original'], permission })
  if (!chosen) return
  const upload = async () => {
    const { width, height } = await measured(chosen.path)
    const url = await uploadImage(chosen.path, { limit: 100 })
    return url ? ({ type: 'image', text: '', url, width, height } as const) : undefined
  }
  return withLoading(upload(), '上传中')
}

export async function newVideo(): Promise<ActivityDetailBlock | undefined> {
  const video = await pickVideo({ permission: albumPermission('相册中选择视频，用于活动视频的上传！') })
  return video?.url ? { type: 'video', text: '', url: video.url } : undefined
}
