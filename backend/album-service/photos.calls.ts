/*
 * Answers the app's calls about the photos of an album: lists for visitors and for those who work
 * in it, single photos, likes, and the owner's changes. Visitors come in through `openAlbum` with
 * an optional pass, owners and helpers through `albumFor`; the photos are then taken from that
 * album alone. Lists are filtered and sorted on the stored rows, and `shownPhoto` turns just the
 * rows of the answer into what the app gets.
 */
import {
  bathUpdatePhotoGroup,
  changeOpenStatus,
  delAlbumPhoto,
  getAlbumHotPhotoList,
  getAlbumPhotoList,
  getCameraUploadPhotoList,
  getPhotoInfo,
  manageGetAlbumPhotoList,
  praisePhoto,
  setAlbumCover,
  topPhoto,
} from '@/api/album-service'
import type { Id, Switch } from '@/api/records/user'
import { answer, answerUser } from '../call'
import { checked, is } from '../checks'
import { page } from '../reply'
import { dateTime, dayOf } from '../time'
import { users, type User } from '../user-service/users'
import { now } from '../world'
import { albumFor, openAlbum, worksIn, type StoredAlbum } from './albums'
import {
  albumGroups,
  albumPhotos,
  photoIn,
  photoLikes,
  photosOf,
  photosPerPage,
  shownPhoto,
  shownUrl,
  type StoredPhoto,
} from './photos'

/**
 * Group 0, an empty value or none at all lets the photos of every group through.
 */
const isIn = (groupId: Id) => (photo: StoredPhoto) => !Number(groupId) || photo.groupId === Number(groupId)

answer(getAlbumPhotoList, ({ id, toPage, type, sort, groupId, time, pass }, viewer) => {
  const photos = photosOf(openAlbum(id, viewer, pass)).filter(
    (photo) => photo.isOpen === 0 && isIn(groupId)(photo) && (!time || dayOf(photo.createTime) === time),
  )
  // `filter` has made a new array, so sorting in place leaves the table as it is. Sort 0 puts the
  // oldest first, any other value the newest.
  photos.sort((a, b) => (Number(sort) === 0 ? a.createTime - b.createTime : b.createTime - a.createTime))
  // The days of the timeline follow the rows.
  const isTimeline = Number(type) === 2
  // Sorting is stable: photos at the top come first, and within both parts the order by time from
  // the line above remains.
  const rows = isTimeline ? photos : photos.sort((a, b) => b.topStatus - a.topStatus)
  return page(rows, toPage, shownPhoto, photosPerPage)
})

answerUser(getCameraUploadPhotoList, ({ albumId, toPage, isOpen, groupId }, user) => {
  // An `isOpen` of -1 asks for open and hidden photos alike.
  const photos = photosOf(albumFor(user, albumId, 'photographer')).filter(
    (photo) =>
      photo.uploadSource === 2 && (Number(isOpen) === -1 || photo.isOpen === Number(isOpen)) && isIn(groupId)(photo),
  )
  return page(photos.reverse(), toPage, shownPhoto, photosPerPage)
})

answer(getAlbumHotPhotoList, ({ id, pass }, viewer) =>
  photosOf(openAlbum(id, viewer, pass))
    .filter(({ isOpen }) => isOpen === 0)
    .map((photo) => ({ photo, likes: photoLikes.count(photo) }))
    .sort((a, b) => b.likes - a.likes)
    .slice(0, photosPerPage)
    .map(({ photo }) => shownPhoto(photo)),
)

/** When each user has last opened which photo. */
const looks = new Map<string, number>()

/** Whether this look is one more view of the album: a second one within a minute isn't. */
function countView(album: StoredAlbum, photo: StoredPhoto, viewer?: User): Switch {
  // Viewers who aren't logged in have no id to remember, so each of their looks counts.
  if (viewer) {
    const look = `${viewer.id}-${photo.id}`
    // A tester may have set the clock back.
    const isNew = Math.abs(now() - (looks.get(look) ?? 0)) >= 60_000
    // A look that doesn't count leaves the stored time alone, so the minute runs from the last
    // counted one: of looks at 0, 40 and 70 seconds, the first and the third count.
    if (!isNew) return 0
    // Keeps the map from growing without end. The price is that a look within the minute may count
    // again after clearing.
    if (looks.size > 10_000) looks.clear()
    looks.set(look, now())
  }
  album.totalBrowseNum++
  return 1
}

answer(getPhotoInfo, ({ albumId, id, pass }, viewer) => {
  const album = openAlbum(albumId, viewer, pass)
  const photo = photoIn(album, id, viewer)
  return {
    ...shownPhoto(photo),
    praiseStatus: photoLikes.has(photo, viewer),
    faceList: photo.faces.map((userId) => ({ id: userId, url: users.get(userId)?.face ?? '' })),
    thisAddBrowseNumStatus: countView(album, photo, viewer),
  }
})

answerUser(praisePhoto, ({ id, pass }, user) => {
  // The call names no album, so it is found through the photo. `openAlbum` and `photoIn` then
  // decide whether this user may see it at all.
  const { albumId } = albumPhotos.existing(id)
  const photo = photoIn(openAlbum(albumId, user, pass), id, user)
  photoLikes[photoLikes.has(photo, user) ? 'remove' : 'add'](photo, user)
})

/**
 * What the `type` of the managed list selects. A number without an entry, such as -1, selects
 * everything.
 */
const states = new Map<number, (photo: StoredPhoto) => boolean>([
  [0, ({ isOpen }) => isOpen === 0],
  [1, ({ isOpen }) => isOpen === 1],
  [2, ({ topStatus }) => topStatus === 1],
  [3, ({ isRetouching }) => isRetouching === 0],
  [4, ({ isRetouching }) => isRetouching === 1],
])

const uploadedAt = ({ createTime }: StoredPhoto) => dateTime(createTime)
/** Some cameras write 2026:09:01. */
const shotAt = (photo: StoredPhoto) => photo.captureTime.replace(/^(\d+):(\d+):/, '$1-$2-') || uploadedAt(photo)

answer(manageGetAlbumPhotoList, ({ albumId, groupId, sort, type, key, toPage, pass }, viewer) => {
  const album = openAlbum(albumId, viewer, pass)
  const seesHidden = worksIn(album, viewer)
  const isChosen = states.get(Number(type)) ?? (() => true)
  // Without a key this is the empty string, which every file name includes, so nothing is filtered
  // out.
  const searched = String(key ?? '')
    .trim()
    .toLowerCase()
  const photos = photosOf(album).filter(
    (photo) =>
      (photo.isOpen === 0 || seesHidden) &&
      isIn(groupId)(photo) &&
      isChosen(photo) &&
      (String(photo.id) === searched || photo.fileName.toLowerCase().includes(searched)),
  )
  // Sort holds two choices: above 1 it goes by the time of the shot, else by upload, and even
  // numbers put the newest first. So 0 is newest upload, 1 oldest upload, 2 newest shot, 3 oldest
  // shot.
  const timeOf = Number(sort) > 1 ? shotAt : uploadedAt
  const rows = photos
    .map((photo) => ({ photo, time: timeOf(photo) }))
    .sort((a, b) => a.time.localeCompare(b.time) || a.photo.id - b.photo.id)
  // Reverses the ids within equal times too, so the order stays definite from page to page.
  if (Number(sort) % 2 === 0) rows.reverse()
  return page(rows, toPage, ({ photo }) => shownPhoto(photo), photosPerPage)
})

/** The chosen photos of an album, for its owner; those that are gone already are left out. */
function chosen(user: User, { albumId, ids }: { albumId: Id; ids: string }) {
  const album = albumFor(user, albumId)
  return is
    .joined(
      is.id,
      10_000,
    )(ids)
    .flatMap((id) => {
      // An id from another album is dropped in silence like a deleted one, so the ids sent can't
      // reach beyond the album that was checked.
      const photo = albumPhotos.get(id)
      return photo?.albumId === album.id ? photo : []
    })
}

answerUser(changeOpenStatus, (fields, user) => {
  const { isOpen } = checked(fields, { isOpen: is.oneOf([0, 1]) })
  // Clearing `waits` makes this choice final: the backstage action `retouch` opens photos that
  // still wait, and would otherwise show one that the owner has just hidden.
  for (const photo of chosen(user, fields)) Object.assign(photo, { isOpen, waits: 0 })
})

answerUser(bathUpdatePhotoGroup, (fields, user) => {
  const photos = chosen(user, fields)
  const group = albumGroups.existing(fields.groupId)
  // A group of another album changes nothing, since a photo must not point to a group outside its
  // own album.
  for (const photo of photos) if (photo.albumId === group.albumId) photo.groupId = group.id
})

answerUser(delAlbumPhoto, (fields, user) => chosen(user, fields).forEach(albumPhotos.remove))

answerUser(topPhoto, (fields, user) => {
  const { topStatus } = checked(fields, { topStatus: is.oneOf([0, 1]) })
  photoIn(albumFor(user, fields.albumId), fields.id, user).topStatus = topStatus
})

answerUser(setAlbumCover, ({ albumId, id }, user) => {
  const album = albumFor(user, albumId)
  // The cover is kept as an address with the watermark in it, not as a reference to the photo.
  album.coverImg = shownUrl(photoIn(album, id, user))
})
