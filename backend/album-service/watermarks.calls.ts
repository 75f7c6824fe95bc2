/*
 * Keeps an album's watermarks and puts them on its photos. Saving, switching off or deleting one
 * touches the list alone: a photo carries its own `watermark` text, and the photos already there
 * change when `newGenerateWatermark` rewrites it. Where a call names a single watermark,
 * `watermarkIn` finds it.
 */
import {
  delAlbumWatermark,
  editDisableStatus,
  getAlbumWatermarkList,
  newGenerateWatermark,
  saveAlbumWatermarkInfo,
} from '@/api/album-service'
import type { AlbumWatermark } from '@/api/records/album'
import type { Id } from '@/api/records/user'
import { answerUser } from '../call'
import { checked, is } from '../checks'
import { Refusal } from '../reply'
import { readsLike } from '../sentBefore'
import type { User } from '../user-service/users'
import { albumFor } from './albums'
import { photosOf } from './photos'
import { watermarkFor, watermarks, watermarksOf } from './watermarks'

answerUser(getAlbumWatermarkList, ({ albumId }, user) =>
  watermarksOf(albumFor(user, albumId)).map(({ albumId: _, ...shown }) => shown),
)

/**
 * `albumFor` covers only the album named in the call, so the watermark must also prove to be from
 * that album.
 */
function watermarkIn({ albumId, id }: { albumId: Id; id: Id }, user: User) {
  const album = albumFor(user, albumId)
  const watermark = watermarks.existing(id)
  if (watermark.albumId !== album.id) throw new Refusal('该水印已被删除')
  return watermark
}

const places: AlbumWatermark['gravity'][] = [
  'northwest',
  'north',
  'northeast',
  'center',
  'southwest',
  'south',
  'southeast',
]

answerUser(saveAlbumWatermarkInfo, (fields, user) => {
  const look = checked(fields, {
    url: is.file,
    gravity: is.oneOf(places),
    dx: is.whole('边距', 0, 100),
    dy: is.whole('边距', 0, 100),
    spcent: is.whole('大小', 1, 100),
    dissolve: is.whole('透明度', 0, 100),
    batch: is.oneOf([0, 1]),
    degree: is.whole('旋转度', 0, 100),
  })
  const { albumId, id } = fields
  if (id) {
    // `look` holds just the checked fields, so the mark keeps its album and its `disableStatus`.
    Object.assign(watermarkIn({ albumId, id }, user), look)
    return
  }
  const album = albumFor(user, albumId)
  const known = watermarksOf(album)
  // Sent again, for want of an answer.
  if (known.some((mark) => readsLike(mark, look))) return
  // Asked after the repeat, or the fifth watermark sent twice would be refused.
  if (known.length >= 5) throw new Refusal('最多添加5个水印')
  watermarks.add({ ...look, albumId: album.id })
})

answerUser(editDisableStatus, (fields, user) => {
  const { status } = checked(fields, { status: is.oneOf([0, 1]) })
  watermarkIn(fields, user).disableStatus = status
})

answerUser(delAlbumWatermark, (fields, user) => watermarks.remove(watermarkIn(fields, user)))

answerUser(newGenerateWatermark, ({ albumId }, user) => {
  const album = albumFor(user, albumId)
  if (user.vipLevel < 2) throw new Refusal('铂金及以上会员才能批量替换水印')
  // Built once for the whole album; with all marks switched off it is empty and clears the photos.
  const watermark = watermarkFor(album)
  for (const photo of photosOf(album)) photo.watermark = watermark
})
