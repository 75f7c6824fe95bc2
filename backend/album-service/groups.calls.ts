/*
 * Lists, creates, edits, deletes and reorders the groups of an album. Reading takes an album that
 * the viewer may see, while each change goes through `albumFor` with the logged-in user. Changes
 * to an existing group also pass `ownGroup`, which ties the group to that album. Creating and
 * exchanging may be repeated without a second effect.
 */
import { createAlbumGroup, delGroup, editGroupInfo, exchangeSortsGroup, getAlbumGroup } from '@/api/album-service'
import type { Id } from '@/api/records/user'
import { answer, answerUser } from '../call'
import { checked, is } from '../checks'
import { Refusal } from '../reply'
import type { User } from '../user-service/users'
import { albumFor, isOpenTo, visibleAlbum } from './albums'
import { addGroup, albumGroups, albumPhotos, groupsOf } from './photos'

answer(getAlbumGroup, ({ albumId, pass }, viewer) => {
  const album = visibleAlbum(albumId, viewer)
  const isOpen = isOpenTo(album, viewer, pass)
  // Whoever may see the album but hasn't opened it gets the names and order of its groups, with
  // empty covers.
  return groupsOf(album).map(({ id, name, cover, sorts }) => ({ id, name, cover: isOpen ? cover : '', sorts }))
})

const form = { name: is.text('分组名称', 30), cover: is.file }

/**
 * The right to the album says nothing about `id`, which could be a group of another album; hence
 * the comparison.
 */
function ownGroup(user: User, albumId: Id, id: Id) {
  const album = albumFor(user, albumId)
  const group = albumGroups.existing(id)
  if (group.albumId !== album.id) throw new Refusal('该分组已被删除')
  return group
}

answerUser(createAlbumGroup, (fields, user) => {
  const album = albumFor(user, fields.albumId)
  const { name, cover } = checked(fields, form)
  // Sent again, for want of an answer.
  if (groupsOf(album).some((group) => group.name === name && group.cover === cover)) return
  addGroup(album, name, cover)
})

answerUser(editGroupInfo, (fields, user) => {
  Object.assign(ownGroup(user, fields.albumId, fields.id), checked(fields, form))
})

answerUser(delGroup, ({ albumId, id }, user) => {
  const group = ownGroup(user, albumId, id)
  // The photos move to group 0 before their group goes, so none is left pointing to a removed row.
  for (const photo of albumPhotos.where('groupId', group.id)) photo.groupId = 0
  albumGroups.remove(group)
})

answerUser(exchangeSortsGroup, (fields, user) => {
  const place = is.record({ id: is.id, sorts: is.id })
  const { groupList } = checked(fields, { groupList: is.json(is.list(place, 2)) })
  const groups = groupList.map(({ id }) => ownGroup(user, fields.albumId, id))
  // Sent again, for want of an answer.
  if (groups.length === 2 && groupList.every(({ sorts }, place) => sorts === groups[place].sorts)) return
  // Their own keys, the other way round: anything else comes from a list that has changed since.
  const isExchange = groups.length === 2 && groupList.every(({ sorts }, place) => sorts === groups[1 - place].sorts)
  if (!isExchange) throw new Refusal('分组顺序已变化，请刷新后重试')
  groupList.forEach(({ sorts }, place) => (groups[place].sorts = sorts))
})
