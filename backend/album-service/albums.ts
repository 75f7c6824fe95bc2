import { createHash } from 'node:crypto'
import type { Album } from '@/api/records/album'
import type { Id } from '@/api/records/user'
import { tellUser } from '../common-service/systemMessages'
import { deadline } from '../deadlines'
import { Refusal } from '../reply'
import { whenClosed } from '../user-service/closing'
import { users, type User } from '../user-service/users'
import { table } from '../world'

/** Worked out for whoever looks, or told by the owner's record. */
type Told = 'albumPassword' | 'identity' | 'openNum' | 'userName' | 'userFace' | 'createTime'

export interface StoredAlbum extends Omit<Album, Told> {
  createTime: number
  /** Set while the album is for those alone who know the password. */
  passwordHash: string
  /** Set once enough photos have come from a camera. */
  endTime: number
}

/** The app says "相册已关闭" and starts anew. */
const closed = 2222

export const albums = table<
  StoredAlbum,
  'userId' | 'title' | 'coverImg' | 'activityTime' | 'privacyStatus' | 'passwordHash'
>(
  'albums',
  '相册已关闭',
  {
    createTime: 0,
    describes: '',
    province: '',
    city: '',
    area: '',
    status: 0,
    totalBrowseNum: 0,
    liveStatus: -1,
    streamName: '',
    playUrl: '',
    videoUrl: '',
    videoId: 0,
    cover: '',
    defaultPhotoLayout: 0,
    skinId: 1,
    startPageStatus: 0,
    startPageData: null,
    photoInfoAdvertsStatus: 1,
    bottomSuspensionStatus: 1,
    bottomSuspensionText: '',
    retouchingMode: 0,
    endTime: 0,
  },
  closed,
)

/** Photographers upload, retouchers see what is hidden, share users have the album among their own. */
export type HelperRole = 'photographer' | 'retoucher' | 'shareUser'

interface Helper {
  id: number
  albumId: number
  userId: number
  role: HelperRole
}

export const albumHelpers = table<Helper>('albumHelpers')

/** Whoever has helped there, or had it among their own, hears why it is gone. */
export function deleteAlbum(album: StoredAlbum) {
  const helpers = albumHelpers.where('albumId', album.id)
  for (const userId of new Set(helpers.map(({ userId }) => userId)))
    tellUser(userId, { title: '相册通知', message: `相册“${album.title}”已被删除` })
  helpers.forEach(albumHelpers.remove)
  albums.remove(album)
}

/** Nobody could look after them any more, or take a guest's photo out. */
whenClosed(({ id }) => {
  albums.where('userId', id).forEach(deleteAlbum)
  albumHelpers.where('userId', id).forEach(albumHelpers.remove)
})

/** What somebody is to an album; nothing for all who only look. */
export function rolesIn(album: StoredAlbum, user?: User): ('owner' | HelperRole)[] {
  if (!user) return []
  if (album.userId === user.id) return ['owner']
  return albumHelpers.where('albumId', album.id).flatMap(({ userId, role }) => (userId === user.id ? role : []))
}

/** Whether hidden photos are there for somebody, too. Share users see what all visitors see. */
export const worksIn = (album: StoredAlbum, user?: User) => rolesIn(album, user).some((role) => role !== 'shareUser')

/** The album, for whoever works there in one of these roles; its owner always does. */
export function albumFor(user: User, albumId: Id, ...roles: HelperRole[]) {
  const album = albums.existing(albumId)
  if (!rolesIn(album, user).some((role) => role === 'owner' || roles.includes(role))) {
    throw new Refusal(roles.length ? '您没有该相册的权限' : '只有相册的主人可以操作')
  }
  return album
}

/** The album itself, for whoever may know of it. Its photos, faces and videos take `openAlbum`. */
export function visibleAlbum(albumId: Id, viewer?: User) {
  const album = albums.existing(albumId)
  if (rolesIn(album, viewer).length) return album
  if (users.get(album.userId)?.isVipExpire === 1) throw new Refusal('相册已关闭', closed)
  if (album.privacyStatus === 1) throw new Refusal('该相册已被隐藏')
  return album
}

/** The app asks for the password. */
const passwordNeeded = 4401

/** Stands for an album's password in its owner's form, as only the hash is known. Too long to be one. */
export const samePassword = 'the password that it has'

/** What whoever has told the right password sends along from then on; another password ends it. */
export const passFor = ({ passwordHash }: StoredAlbum) =>
  createHash('sha256').update(`pass:${passwordHash}`).digest('hex')

/** Whether somebody may see what is in the album. */
export const isOpenTo = (album: StoredAlbum, viewer?: User, pass?: string) =>
  album.privacyStatus !== 2 || pass === passFor(album) || rolesIn(album, viewer).length > 0

/** Ends ten days after the 50th photo from a camera; then nothing is taken any more. */
export const albumEnds = deadline('albumEnds', albums, (album) => {
  album.status = 1
  const jumpUrl = `/pages/album/albumIndex?id=${album.id}`
  tellUser(album.userId, { title: '相册通知', message: `相册“${album.title}”已结束，不能再上传照片`, jumpUrl })
})

/** The album with all that visitors see of it. */
export function openAlbum(albumId: Id, viewer?: User, pass?: string) {
  const album = visibleAlbum(albumId, viewer)
  if (!isOpenTo(album, viewer, pass)) throw new Refusal('请输入相册密码', passwordNeeded)
  return album
}
