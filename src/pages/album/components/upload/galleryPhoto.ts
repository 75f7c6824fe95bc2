import type { Id } from '@/api/records/user'
import type { Upload } from '@/lib/album/uploadQueue'
import { compressSize } from '@/lib/media/compressSize'
import { measured } from '@/lib/media/preparePicture'
import { compressPicture } from '@/platform/compressPicture'
import type { PictureFile } from '@/platform/types'

export interface GalleryPhoto extends Upload {
  id: number
  thumb: string
  width: number
  height: number
  createTime: string
}

/** The album keeps a photo under the name that it has on the phone. */
export const nameOf = ({ path }: PictureFile) => path.split('/').pop()!

let last = 0

/** A picture of the phone's gallery on its way into a group of an album. Chosen twice, it goes up twice. */
export const galleryPhoto = (picture: PictureFile, groupId: Id): GalleryPhoto => ({
  id: ++last,
  fileName: nameOf(picture),
  thumb: picture.path,
  width: picture.width,
  height: picture.height,
  createTime: '',
  groupId: () => groupId,
  compress: async () => measured(await compressPicture(picture.path, { quality: compressSize(picture.size) })),
  state: 'new',
  percent: 0,
})
