/*
 * Brings photos into an album once their files have been uploaded. The app can ask whether a size
 * fits and which names it has sent already; adding then measures the files itself and checks the
 * room again, since other uploads may have come in between. Room is that of the album's owner,
 * whoever uploads. New photos go on to `recognise`, and enough of them from a camera set the
 * album's end.
 */
import { statSync } from 'node:fs'
import { addAlbumPhoto, checkUserAlbumSpace, getGroupAllPhotoName } from '@/api/album-service'
import { answerUser } from '../call'
import { checked, is, type Check } from '../checks'
import { Refusal } from '../reply'
import { pathOf } from '../uploads'
import { users } from '../user-service/users'
import { day, now } from '../world'
import { albumEnds, albumFor, albums, type StoredAlbum } from './albums'
import { albumGroups, albumPhotos, photosOf } from './photos'
import { recognise } from './recognising'
import { noRoom, roomOf } from './space'
import { watermarkFor } from './watermarks'

answerUser(checkUserAlbumSpace, (fields, user) => {
  const { size } = checked(fields, { size: is.whole('文件大小', 0, Number.MAX_SAFE_INTEGER) })
  const album = albumFor(user, fields.albumId, 'photographer')
  refuseIfEnded(album)
  // `roomOf` throws where nothing is left, so `false` means some room, but less than `size`.
  return size <= roomOf(users.existing(album.userId), user)
})

/** Blanks too: the app looks for these texts to see what is up already. */
const untouched: Check<string> = (value) => {
  const text = value ?? ''
  if (typeof text !== 'string' || text.length > 500) throw new Refusal('文件名有误')
  return text
}

const pixels = is.whole('图片尺寸', 1, 100_000)
const uploaded = is.record({
  url: is.file,
  width: pixels,
  height: pixels,
  fileName: untouched,
  captureTime: untouched,
})

answerUser(addAlbumPhoto, (fields, user) => {
  const album = albums.existing(fields.id)
  const { uploadSource, photos } = checked(fields, {
    uploadSource: is.oneOf([1, 2]),
    photos: is.json(is.list(uploaded)),
  })
  const isThere = (url: string) => albumPhotos.where('url', url).some(({ albumId }) => albumId === album.id)
  // Keyed by URL, so a photo listed twice in one call goes in once, with the later entry's
  // details.
  const missing = new Map(photos.flatMap((photo) => (isThere(photo.url) ? [] : [[photo.url, photo]])))
  // Sent again, for want of an answer: whatever has happened since, they are in.
  if (!missing.size) return

  albumFor(user, album.id, 'photographer')
  refuseIfEnded(album)
  // Every file is measured before the first photo is added: one missing file refuses the whole
  // batch.
  const files = [...missing.values()].map((photo) => ({ ...photo, size: sizeOf(photo.url) }))
  const size = files.reduce((sum, file) => sum + file.size, 0)
  const owner = users.existing(album.userId)
  if (size > roomOf(owner, user, uploadSource)) throw noRoom(owner, user)

  const group = albumGroups.get(Number(fields.groupId))
  // An unknown group, or one of another album, becomes 0.
  const groupId = group?.albumId === album.id ? group.id : 0
  const common = {
    albumId: album.id,
    groupId,
    userId: user.id,
    uploadSource,
    watermark: watermarkFor(album),
    // Retouchers see them first.
    isOpen: album.retouchingMode,
    waits: album.retouchingMode,
    createTime: now(),
  }
  for (const file of files) recognise(albumPhotos.add({ ...file, ...common }))
  // Comes after the adding, so that this batch counts: 48 camera photos and 2 new ones make the
  // 50.
  if (uploadSource === 2) countDown(album)
})

function refuseIfEnded({ status }: StoredAlbum) {
  if (status === 1) throw new Refusal('相册已结束！')
}

/**
 * The size comes from the disk, not from the app's word; no path, no entry or a folder all refuse.
 */
function sizeOf(url: string) {
  const path = pathOf(url)
  const file = path && statSync(path, { throwIfNoEntry: false })
  if (!file || !file.isFile()) throw new Refusal('照片未上传成功，请重新上传')
  return file.size
}

/** The 50th photo from a camera shows that the event has begun. */
function countDown(album: StoredAlbum) {
  // An end that is already set stays.
  if (album.endTime || photosOf(album).filter(({ uploadSource }) => uploadSource === 2).length < 50) return
  album.endTime = now() + 10 * day
  albumEnds.set(album, album.endTime)
}

answerUser(getGroupAllPhotoName, ({ albumId, uploadSource }, user) =>
  photosOf(albumFor(user, albumId, 'photographer'))
    .filter((photo) => photo.userId === user.id && photo.uploadSource === Number(uploadSource))
    .map(({ fileName, captureTime }) => ({ originalName: fileName, originalPhotoTime: captureTime })),
)
