import type { AlbumWatermark } from '@/api/records/album'
import { watermarkInstruction } from '@/lib/album/watermark'
import { table } from '../world'
import type { StoredAlbum } from './albums'
import { albumPhotos } from './photos'

interface StoredWatermark extends AlbumWatermark {
  albumId: number
}

export const watermarks = table<StoredWatermark, Exclude<keyof StoredWatermark, 'disableStatus'>>(
  'albumWatermarks',
  '该水印已被删除',
  { disableStatus: 0 },
)

export const watermarksOf = ({ id }: StoredAlbum) => watermarks.where('albumId', id)

/** What a photo that comes into the album now keeps as its `watermark`; empty: nothing is drawn over it. */
export const watermarkFor = (album: StoredAlbum) =>
  watermarksOf(album)
    .filter(({ disableStatus }) => disableStatus === 0)
    .map((mark) => watermarkInstruction(mark, Buffer.from(mark.url).toString('base64url')))
    .join('|')

/** Whether photos of an album are shown with just these. */
export const isOnPhotos = (watermark: string) => albumPhotos.where('watermark', watermark).length > 0
