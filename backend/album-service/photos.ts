import type { AlbumPhoto, UploadSource } from '@/api/records/album'
import type { Id, Switch } from '@/api/records/user'
import { marks } from '../marks'
import { Refusal } from '../reply'
import { dateTime } from '../time'
import type { User } from '../user-service/users'
import { table } from '../world'
import { worksIn, type StoredAlbum } from './albums'

interface StoredGroup {
  id: number
  albumId: number
  name: string
  cover: string
  sorts: number
}

export const albumGroups = table<StoredGroup>('albumGroups', '该分组已被删除')

/** An album's groups, in their owner's order. */
export const groupsOf = ({ id }: StoredAlbum) => albumGroups.where('albumId', id).sort((a, b) => a.sorts - b.sorts)

/** The last one. Without any, nothing could be uploaded. */
export function addGroup(album: StoredAlbum, name: string, cover: string) {
  const last = groupsOf(album).at(-1)?.sorts ?? 0
  return albumGroups.add({ albumId: album.id, name, cover, sorts: last + 1 })
}

export interface StoredPhoto extends Pick<
  AlbumPhoto,
  'id' | 'albumId' | 'width' | 'height' | 'isOpen' | 'topStatus' | 'isRetouching'
> {
  /** As it was uploaded, by which the album knows it again. */
  url: string
  /** 0: in none, as when its group has been deleted. */
  groupId: number
  /** Who uploaded it. */
  userId: number
  createTime: number
  /** As phone or camera have told them. */
  fileName: string
  captureTime: string
  uploadSource: UploadSource
  /** In bytes. */
  size: number
  /** Who is on it, by their user ids. */
  faces: number[]
  /** Hidden until it is retouched, and not because its owner wants it so. */
  waits: Switch
  /** What the bucket draws over it, as `watermarkFor` tells; `url` is the photo alone. */
  watermark: string
}

export const albumPhotos = table<
  StoredPhoto,
  'albumId' | 'groupId' | 'userId' | 'url' | 'width' | 'height' | 'createTime' | 'size'
>('albumPhotos', '该照片已被删除', {
  isOpen: 0,
  topStatus: 0,
  isRetouching: 0,
  waits: 0,
  fileName: '',
  captureTime: '',
  uploadSource: 1,
  faces: [],
  watermark: '',
})

export const photoLikes = marks('albumPhotoLikes')

/** The app's lists of photos are longer than others. */
export const photosPerPage = 50

/** In the order in which they came. */
export const photosOf = ({ id }: StoredAlbum) => albumPhotos.where('albumId', id)

/** Strangers can't get at a hidden photo by its id either. */
export function photoIn(album: StoredAlbum, photoId: Id, viewer?: User) {
  const photo = albumPhotos.existing(photoId)
  const isHidden = photo.isOpen === 1 && !worksIn(album, viewer)
  if (photo.albumId !== album.id || isHidden) throw new Refusal('该照片已被删除')
  return photo
}

const shownSize = (bytes: number) =>
  bytes < 1024 * 1024 ? `${Math.ceil(bytes / 1024)}KB` : `${(bytes / 1024 / 1024).toFixed(1)}M`

/** The photo with its watermarks. */
export const shownUrl = ({ url, watermark }: StoredPhoto) => (watermark ? `${url}?${watermark}` : url)

/** A photo as the app gets it. */
export function shownPhoto(photo: StoredPhoto): AlbumPhoto {
  const { id, albumId, width, height, isOpen, topStatus, isRetouching, createTime, fileName, size } = photo
  const url = shownUrl(photo)
  return {
    id,
    albumId,
    url,
    bizUrl: url,
    width,
    height,
    isOpen,
    topStatus,
    isRetouching,
    createTime: dateTime(createTime),
    originalName: fileName,
    imgSize: shownSize(size),
    praiseNum: photoLikes.count(photo),
  }
}
