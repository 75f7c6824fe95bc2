/*
 * Answers the calls that list, show, count, protect and delete albums. Reading goes through
 * `visibleAlbum` and changing through `albumFor`, which refuses all but the owner here. Lists and
 * details are built from named fields, so the password hash stays behind. A visitor who tells the
 * right password gets a pass, made from the hash, and sends it along with `getAlbumInfo` to have
 * the video addresses filled in.
 */
import {
  addAlbumTotalBrowseNum,
  checkAlbumPassword,
  delAlbum,
  editPrivacyStatus,
  getAlbumInfo,
  getCameramanUserAlbumList,
  getMyAlbumList,
  getMyAlbumNum,
  getOthersAlbumList,
} from '@/api/album-service'
import type { AlbumListItem } from '@/api/records/album'
import type { Id } from '@/api/records/user'
import { answer, answerUser } from '../call'
import { checked, is } from '../checks'
import { only, page, Refusal, Reply } from '../reply'
import { newOnes } from '../sentBefore'
import { dateTime } from '../time'
import { hashPassword, users } from '../user-service/users'
import { albumPasswords } from '../user-service/wrongPasswords'
import {
  albumFor,
  albumHelpers,
  albums,
  deleteAlbum,
  isOpenTo,
  passFor,
  rolesIn,
  samePassword,
  visibleAlbum,
  type StoredAlbum,
  type HelperRole,
} from './albums'
import { photosOf } from './photos'
import { capacityOf, usedBy } from './space'

/**
 * Picks T, G or M by size, with M for all that is smaller: 1,610,612,736 bytes give "1.5G" and
 * 524,288 give "0.5M". `Number` drops a trailing zero, so 5 GiB read "5G" and not "5.0G".
 */
const shownSize = (bytes: number) => {
  const unit = bytes >= 1024 ** 4 ? 4 : bytes >= 1024 ** 3 ? 3 : 2
  return `${Number((bytes / 1024 ** unit).toFixed(1))}${'MGT'[unit - 2]}`
}

/** Of one day, the one made last. */
const latestFirst = (some: StoredAlbum[]) =>
  some.sort((a, b) => b.activityTime.localeCompare(a.activityTime) || b.id - a.id)

const albumsOf = (owner: Id) => latestFirst(albums.where('userId', Number(owner)))

/** The albums of others in which somebody has one of these roles. */
function helpedBy(userId: number, ...roles: HelperRole[]) {
  const held = albumHelpers.where('userId', userId).filter(({ role }) => roles.includes(role))
  // Somebody may hold two roles in one album, so the set keeps it from being listed twice. An id
  // whose album is gone adds nothing.
  return [...new Set(held.map(({ albumId }) => albumId))].flatMap((id) => albums.get(id) ?? [])
}

answerUser(getMyAlbumList, ({ toPage }, user) => {
  const helped = helpedBy(user.id, 'photographer', 'retoucher', 'shareUser')
  const { data: list, extra } = page(latestFirst([...albumsOf(user.id), ...helped]), toPage, listItem)
  // A function, so that the space is summed up only when the first page asks for it.
  const space = () => ({ maxCapacity: shownSize(capacityOf(user)), usedCapacity: shownSize(usedBy(user)) })
  // On later pages the condition is false, and spreading false adds no fields.
  return new Reply({ list, ...(Number(toPage) === 1 && space()) }, extra)
})

answerUser(getMyAlbumNum, (_, user) => ({ seeUserAlbumNum: albumsOf(user.id).length }))

answer(getOthersAlbumList, ({ beSeeUserId, toPage }, viewer) => {
  // Another's private album keeps its row, with its title, cover and views blanked, so pages hold
  // the same albums for every viewer.
  const { data: list, extra } = page(albumsOf(beSeeUserId), toPage, (album) =>
    album.privacyStatus === 1 && album.userId !== viewer?.id
      ? { ...listItem(album), title: '', coverImg: '', totalBrowseNum: 0 }
      : listItem(album),
  )
  return new Reply({ list }, extra)
})

/** What a photographer shows of their work: no private albums, and none that has closed with its owner's membership. */
answer(getCameramanUserAlbumList, ({ cameramanUserId, toPage }) => {
  const work = [...albumsOf(cameramanUserId), ...helpedBy(Number(cameramanUserId), 'photographer', 'retoucher')]
  // Albums with a password stay in the list, as only status 1 is private.
  const shown = work.filter(({ privacyStatus, userId }) => privacyStatus !== 1 && users.get(userId)?.isVipExpire !== 1)
  return page(latestFirst(shown), toPage, listItem)
})

answer(getAlbumInfo, ({ id, pass }, viewer) => {
  const album = visibleAlbum(id, viewer)
  const { createTime, playUrl, videoUrl, cover, coverImg } = album
  // True without a pass unless the status is 2; then it takes a matching pass or a role in the
  // album.
  const isOpen = isOpenTo(album, viewer, pass)
  const owner = users.existing(album.userId)
  // Somebody may have several roles, and photographer wins over the others. A retoucher or share
  // user gets 0, like a visitor.
  const roles = rolesIn(album, viewer)
  // An owner whose album has a password gets `samePassword` in its place, and `editAlbum` takes
  // that text back as "unchanged".
  return {
    ...only(album, 'id', 'userId', 'title', 'describes', 'coverImg', 'province', 'city', 'area', 'activityTime'),
    ...only(album, 'privacyStatus', 'status', 'totalBrowseNum', 'liveStatus', 'streamName', 'videoId', 'skinId'),
    ...only(album, 'defaultPhotoLayout', 'startPageStatus', 'startPageData', 'photoInfoAdvertsStatus'),
    ...only(album, 'bottomSuspensionStatus', 'bottomSuspensionText', 'retouchingMode'),
    ...(album.passwordHash && roles.includes('owner') && { albumPassword: samePassword }),
    createTime: dateTime(createTime),
    playUrl: isOpen ? playUrl : '',
    videoUrl: isOpen ? videoUrl : '',
    cover: cover || coverImg,
    userName: owner.name,
    userFace: owner.face,
    openNum: photosOf(album).filter(({ isOpen }) => isOpen === 0).length,
    identity: roles.includes('owner') ? 1 : roles.includes('photographer') ? 2 : 0,
  }
})

answerUser(delAlbum, ({ id }, user) => deleteAlbum(albumFor(user, id)))

/**
 * Remembers what was counted under each key, so a retry adds only the difference: 250 and then 300
 * with one key add 250 and 50.
 */
const newViews = newOnes()

answerUser(addAlbumTotalBrowseNum, (fields, user) => {
  const added = checked(fields, { num: is.whole('浏览量', 1, 100_000), key: is.optional(is.text('编号', 50)) })
  const album = albumFor(user, fields.albumId)
  album.totalBrowseNum += newViews(album.id, added)
})

answerUser(editPrivacyStatus, (fields, user) => {
  const { privacyStatus, albumPassword } = checked(fields, {
    privacyStatus: is.oneOf([0, 1, 2]),
    albumPassword: is.optional(is.text('密码', 20)),
  })
  const album = albumFor(user, fields.id)
  // Comes before any change, so a refused password leaves the album as it was. The other modes
  // ignore the field.
  if (privacyStatus === 2 && albumPassword.length < 6) throw new Refusal('密码至少6位')
  album.privacyStatus = privacyStatus
  // A new hash also ends the passes given out for the old one, as they are made from it.
  album.passwordHash = privacyStatus === 2 ? hashPassword(albumPassword) : ''
  albumPasswords.forgive(album)
})

answer(checkAlbumPassword, (fields, viewer, address) => {
  const { albumPassword } = checked(fields, { albumPassword: is.text('密码', 20) })
  const album = visibleAlbum(fields.albumId, viewer)
  // The hash is looked at first, so an album without a password has no right answer and gives out
  // no pass.
  const isRight = Boolean(album.passwordHash) && albumPasswords.isRight(albumPassword, album, address)
  if (isRight) return new Reply(true, { pass: passFor(album) })
  // Reached only after a wrong answer. The count goes by album and address, so it works for
  // guests, who have no account.
  albumPasswords.countWrong(album, address)
  return false
})

function listItem(album: StoredAlbum): AlbumListItem {
  return only(album, 'id', 'userId', 'title', 'coverImg', 'activityTime', 'totalBrowseNum', 'privacyStatus')
}
