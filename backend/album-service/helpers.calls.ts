/*
 * Lets the owner of an album name photographers, retouchers and sharing users, and switch the
 * retouching mode. One loop registers the same calls for each role, taking the calls and the
 * role's name from `helperRoles`. Each answer first gets the album through `albumFor`, then works
 * on the rows of `albumHelpers` that match album and role. Adding and removing also send the
 * person a message.
 */
import { editRetouchingMode } from '@/api/album-service'
import type { Id } from '@/api/records/user'
import { helperRoles } from '@/lib/album/helperRoles'
import { answerUser } from '../call'
import { checked, is } from '../checks'
import { tellUser } from '../common-service/systemMessages'
import { page, Refusal, Reply } from '../reply'
import { helperRow, mostFrequent } from '../user-service/helpers'
import { users, userWithPhone, type User } from '../user-service/users'
import { albumFor, albumHelpers, albums, type HelperRole, type StoredAlbum } from './albums'

const helpersIn = (album: StoredAlbum, role: HelperRole) =>
  albumHelpers.where('albumId', album.id).filter((helper) => helper.role === role)

/** Somebody whom the owner wants to have in this role; refused where that can't be. */
function candidate(person: User | undefined, album: StoredAlbum, role: HelperRole) {
  // An account without a phone number is answered like an unknown one.
  if (!person?.phone) throw new Refusal('没有找到该用户')
  if (person.id === album.userId) throw new Refusal('不能添加自己')
  if (helpersIn(album, role).some(({ userId }) => userId === person.id)) throw new Refusal('该用户已经添加过了')
  return person
}

/** Who has this role in the owner's other albums, and not in this one. */
function frequent(album: StoredAlbum, role: HelperRole) {
  // A person may have several roles in an album; only rows of the asked role count here.
  const idsIn = (some: StoredAlbum) => helpersIn(some, role).map(({ userId }) => userId)
  const here = new Set(idsIn(album))
  // This includes the present album, whose people the filter below takes out again. Somebody in
  // three albums stands here three times, and these repetitions are what `mostFrequent` has to go
  // by.
  const everywhere = albums.where('userId', album.userId).flatMap(idsIn)
  return mostFrequent(everywhere.filter((id) => !here.has(id)))
}

for (const role of ['photographer', 'retoucher', 'shareUser'] as const) {
  const { name, list, find, add, remove, frequent: often } = helperRoles[role]
  // The comparison is strict, so a `userId` sent as text has to become a number first.
  const inRole = (album: StoredAlbum, userId: Id) =>
    helpersIn(album, role).find((helper) => helper.userId === Number(userId))

  answerUser(list, ({ albumId }, user) => {
    const people = helpersIn(albumFor(user, albumId), role).map(({ userId }) => helperRow(users.existing(userId)))
    return new Reply(people, { totalCount: people.length })
  })

  answerUser(find, (fields, user) => {
    const album = albumFor(user, fields.albumId)
    const { phone } = checked(fields, { phone: is.mobile })
    return helperRow(candidate(userWithPhone(phone), album, role))
  })

  answerUser(add, ({ albumId, empowerPersonnelUserId }, user) => {
    const album = albumFor(user, albumId)
    // The first answer may have been lost.
    if (inRole(album, empowerPersonnelUserId)) return
    // Since a repeated call has returned above, what can still be refused here is an unknown
    // person or the owner.
    const { id: userId } = candidate(users.get(empowerPersonnelUserId), album, role)
    albumHelpers.add({ albumId: album.id, userId, role })
    const jumpUrl = `/pages/album/albumIndex?id=${album.id}`
    tellUser(userId, { title: '相册通知', message: `您已成为相册“${album.title}”的${name}`, jumpUrl })
  })

  answerUser(remove, ({ albumId, empowerPersonnelUserId }, user) => {
    const album = albumFor(user, albumId)
    const helper = inRole(album, empowerPersonnelUserId)
    // A repeated removal ends here without a failure and without a second message.
    if (!helper) return
    albumHelpers.remove(helper)
    tellUser(helper.userId, { title: '相册通知', message: `您不再是相册“${album.title}”的${name}` })
  })

  // Roles for which `helperRoles` names no such call go without this list.
  if (often)
    answerUser(often, ({ albumId, toPage }, user) => page(frequent(albumFor(user, albumId), role), toPage, helperRow))
}

answerUser(editRetouchingMode, (fields, user) => {
  const album = albumFor(user, fields.albumId)
  Object.assign(album, checked(fields, { retouchingMode: is.oneOf([0, 1]) }))
})
