/*
 * Creates and edits albums from one form, whose checks both calls share. The start page is taken
 * only at creation, and the password is checked apart from the form because only privacy status 2
 * needs one. What is stored is a hash, never the password itself.
 */
import { createAlbum, editAlbum } from '@/api/album-service'
import { answerUser } from '../call'
import { checked, is } from '../checks'
import { refuseSensitive } from '../sensitiveWords'
import { dayOf } from '../time'
import { hashPassword } from '../user-service/users'
import { albumPasswords } from '../user-service/wrongPasswords'
import { now } from '../world'
import { albumFor, albums, samePassword } from './albums'
import { launchStyle } from './launchStyle'
import { addGroup } from './photos'
import { refuseAnotherAlbum } from './space'

const form = {
  title: is.encoded(is.text('相册标题', 100)),
  describes: is.text('相册描述', 1000),
  coverImg: is.file,
  province: is.text('所在位置', 30),
  city: is.text('所在位置', 30),
  area: is.optional(is.text('所在位置', 30)),
  privacyStatus: is.oneOf([0, 1, 2]),
  skinId: is.id,
  // Keeps the day and drops the hour, so 14:30 and 09:00 of one day are stored alike.
  activityTime: (value: unknown) => `${dayOf(is.time('活动时间')(value))} 00:00:00`,
}

/**
 * Called only where a password is really needed, so a form without one passes in the other modes.
 */
const password = is.text('密码', 20)

answerUser(createAlbum, (fields, user) => {
  const album = checked(fields, form)
  const { startPageStatus } = checked(fields, { startPageStatus: is.oneOf([0, 1]) })
  refuseSensitive(album.title, album.describes)
  const own = albums.where('userId', user.id)
  // Sent again, for want of an answer.
  if (own.some(({ title, coverImg }) => title === album.title && coverImg === album.coverImg)) return null

  // Stands after the check for a repeat, so a form sent twice gets its answer even when no further
  // album is allowed.
  refuseAnotherAlbum(user)
  const created = albums.add({
    ...album,
    userId: user.id,
    createTime: now(),
    startPageStatus,
    startPageData: startPageStatus ? launchStyle(fields.startPageData) : null,
    passwordHash: album.privacyStatus === 2 ? hashPassword(password(fields.albumPassword)) : '',
  })
  addGroup(created, '分组一', created.coverImg)
  return null
})

answerUser(editAlbum, (fields, user) => {
  // No roles are named, so helpers are refused and only the owner may edit.
  const album = albumFor(user, fields.id)
  const changes = checked(fields, form)
  refuseSensitive(changes.title, changes.describes)
  Object.assign(album, changes)
  // Leaving status 2 drops the hash. Within it, a missing, empty or `samePassword` field keeps the
  // hash, while other text replaces it. An album that has no hash yet must be given a real
  // password.
  if (changes.privacyStatus !== 2) album.passwordHash = ''
  else if (!album.passwordHash || ![undefined, '', samePassword].includes(fields.albumPassword)) {
    album.passwordHash = hashPassword(password(fields.albumPassword))
    // Wrong tries were made against the old password and shouldn't hold up those who know the new
    // one.
    albumPasswords.forgive(album)
  }
  return null
})
