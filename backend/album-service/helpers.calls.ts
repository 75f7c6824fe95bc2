import {
  addEmpowerPersonnel,
  addRetouchingPersonnel,
  addShareAlbumPersonnel,
  delEmpowerPersonnel,
  delRetouchingPersonnel,
  delShareAlbumPersonnel,
  editRetouchingMode,
  getEmpowerPersonnelList,
  getEmpowerSharePersonnelList,
  getOftenRetouchingUserList,
  getOftenUserList,
  getRetouchingPersonnelList,
  phoneSearchUser,
  retouchingPhoneSearchUser,
  shareAlbumPhoneSearchUser,
} from '@/api/album-service'
import type { PersonnelUser } from '@/api/records/album'
import type { Id } from '@/api/records/user'
import { answerUser } from '../call'
import { checked, is } from '../checks'
import { page, Refusal, Reply } from '../reply'
import { users, userWithPhone, type User } from '../user-service/users'
import { albumFor, albumHelpers, albums, type HelperRole, type StoredAlbum } from './albums'

const helpersIn = (album: StoredAlbum, role: HelperRole) =>
  albumHelpers.where('albumId', album.id).filter((helper) => helper.role === role)

const shown = ({ id: userId, face, name: userName }: User): PersonnelUser => ({ userId, face, userName })

/** Somebody whom the owner wants to have in this role; refused where that can't be. */
function candidate(person: User | undefined, album: StoredAlbum, role: HelperRole) {
  if (!person?.phone) throw new Refusal('没有找到该用户')
  if (person.id === album.userId) throw new Refusal('不能添加自己')
  if (helpersIn(album, role).some(({ userId }) => userId === person.id)) throw new Refusal('该用户已经添加过了')
  return person
}

/** Who has this role in the owner's other albums, whoever has it in most of them first. */
function frequent(album: StoredAlbum, role: HelperRole) {
  const counts = new Map<number, number>()
  for (const other of albums.where('userId', album.userId))
    for (const { userId } of helpersIn(other, role)) counts.set(userId, (counts.get(userId) ?? 0) + 1)
  for (const { userId } of helpersIn(album, role)) counts.delete(userId)
  return [...counts].sort(([, a], [, b]) => b - a).map(([userId]) => users.existing(userId))
}

const roles: {
  role: HelperRole
  list: typeof getEmpowerPersonnelList
  find: typeof phoneSearchUser
  add: typeof addEmpowerPersonnel
  remove: typeof delEmpowerPersonnel
  often?: typeof getOftenUserList
}[] = [
  {
    role: 'photographer',
    list: getEmpowerPersonnelList,
    find: phoneSearchUser,
    add: addEmpowerPersonnel,
    remove: delEmpowerPersonnel,
    often: getOftenUserList,
  },
  {
    role: 'retoucher',
    list: getRetouchingPersonnelList,
    find: retouchingPhoneSearchUser,
    add: addRetouchingPersonnel,
    remove: delRetouchingPersonnel,
    often: getOftenRetouchingUserList,
  },
  {
    role: 'shareUser',
    list: getEmpowerSharePersonnelList,
    find: shareAlbumPhoneSearchUser,
    add: addShareAlbumPersonnel,
    remove: delShareAlbumPersonnel,
  },
]

for (const { role, list, find, add, remove, often } of roles) {
  const inRole = (album: StoredAlbum, userId: Id) =>
    helpersIn(album, role).find((helper) => helper.userId === Number(userId))

  answerUser(list, ({ albumId }, user) => {
    const people = helpersIn(albumFor(user, albumId), role).map(({ userId }) => shown(users.existing(userId)))
    return new Reply(people, { totalCount: people.length })
  })

  answerUser(find, (fields, user) => {
    const album = albumFor(user, fields.albumId)
    const { phone } = checked(fields, { phone: is.mobile })
    return shown(candidate(userWithPhone(phone), album, role))
  })

  answerUser(add, ({ albumId, empowerPersonnelUserId }, user) => {
    const album = albumFor(user, albumId)
    // The first answer may have been lost.
    if (inRole(album, empowerPersonnelUserId)) return
    const { id: userId } = candidate(users.get(empowerPersonnelUserId), album, role)
    albumHelpers.add({ albumId: album.id, userId, role })
  })

  answerUser(remove, ({ albumId, empowerPersonnelUserId }, user) => {
    const helper = inRole(albumFor(user, albumId), empowerPersonnelUserId)
    if (helper) albumHelpers.remove(helper)
  })

  if (often)
    answerUser(often, ({ albumId, toPage }, user) => page(frequent(albumFor(user, albumId), role), toPage, shown))
}

answerUser(editRetouchingMode, (fields, user) => {
  const album = albumFor(user, fields.albumId)
  Object.assign(album, checked(fields, { retouchingMode: is.oneOf([0, 1]) }))
})
