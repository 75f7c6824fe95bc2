import { checkAlbumPassword, editPrivacyStatus, getMyAlbumList, getOthersAlbumList } from '@/api/album-service'
import type { AlbumListItem } from '@/api/records/album'
import type { Id } from '@/api/records/user'
import { answer, answerUser } from '../call'
import { checked, is } from '../checks'
import { page, Refusal, Reply } from '../reply'
import { hashPassword } from '../user-service/users'
import { albumPasswords } from '../user-service/wrongPasswords'
import { albums, type StoredAlbum } from './albums'

/** In MB, by the owner's membership. */
const capacity = [500, 10 * 1024, 100 * 1024, 1024 * 1024]

const shownSize = (size: number) => {
  const unit = size >= 1024 * 1024 ? 2 : size >= 1024 ? 1 : 0
  return `${Number((size / 1024 ** unit).toFixed(1))}${'MGT'[unit]}`
}

const albumsOf = (owner: Id) =>
  albums.rows
    .filter(({ userId }) => userId === Number(owner))
    .sort((a, b) => b.activityTime.localeCompare(a.activityTime))

answerUser(getMyAlbumList, ({ toPage }, user) => {
  const own = albumsOf(user.id)
  const { data: list, extra } = page(own, toPage, listItem)
  const used = own.reduce((sum, { size }) => sum + size, 0)
  const space = { maxCapacity: shownSize(capacity[user.vipLevel]), usedCapacity: shownSize(used) }
  return new Reply({ list, ...(Number(toPage) === 1 && space) }, extra)
})

answer(getOthersAlbumList, ({ beSeeUserId, toPage }, viewer) => {
  const { data: list, extra } = page(albumsOf(beSeeUserId), toPage, (album) =>
    album.privacyStatus === 1 && album.userId !== viewer?.id
      ? { ...listItem(album), title: '', coverImg: '', totalBrowseNum: 0 }
      : listItem(album),
  )
  return new Reply({ list }, extra)
})

answerUser(editPrivacyStatus, (fields, user) => {
  const { privacyStatus, albumPassword } = checked(fields, {
    privacyStatus: is.oneOf([0, 1, 2]),
    albumPassword: is.optional(is.text('密码', 20)),
  })
  const album = albums.existing(fields.id)
  if (album.userId !== user.id) throw new Refusal('只能设置自己的相册')
  if (privacyStatus === 2 && albumPassword.length < 6) throw new Refusal('密码至少6位')
  album.privacyStatus = privacyStatus
  album.passwordHash = privacyStatus === 2 ? hashPassword(albumPassword) : ''
  albumPasswords.forgive(album)
})

answer(checkAlbumPassword, (fields) => {
  const { albumPassword } = checked(fields, { albumPassword: is.text('密码', 20) })
  const album = albums.existing(fields.albumId)
  const isRight = Boolean(album.passwordHash) && albumPasswords.isRight(albumPassword, album)
  if (!isRight) albumPasswords.countWrong(album)
  return isRight
})

function listItem({ passwordHash: _, size: __, ...item }: StoredAlbum): AlbumListItem {
  return item
}
