import type { UploadSource } from '@/api/records/album'
import { Refusal } from '../reply'
import type { User } from '../user-service/users'
import { albums } from './albums'
import { photosOf } from './photos'

const MB = 1024 * 1024

/** What all albums of one owner hold, in bytes, by the owner's membership. */
const capacities = [500 * MB, 10 * 1024 * MB, 100 * 1024 * MB, 1024 * 1024 * MB]

/** The app offers owners what helps. */
const codes = { full: 5001, noMembership: 6601, platinumNeeded: 6602 }
/** Whoever helps them can only tell them. */
const ownerNeeded = 5002

export const capacityOf = ({ vipLevel }: User) => capacities[vipLevel]

/** All photos of the owner's albums together. */
export const usedBy = ({ id }: User) =>
  albums.where('userId', id).reduce((sum, album) => sum + photosOf(album).reduce((all, { size }) => all + size, 0), 0)

function refusal(owner: User, by: User, reason: keyof typeof codes, message: string) {
  if (by.id === owner.id) return new Refusal(`您${message}`, codes[reason])
  return new Refusal(`相册主人${message}`, ownerNeeded)
}

export const noRoom = (owner: User, by = owner) => refusal(owner, by, 'full', '的存储空间不足')

/** How many bytes may still come into this owner's albums; where none may, whoever brings them is refused. */
export function roomOf(owner: User, by = owner, from: UploadSource = 1) {
  const refuse = (reason: keyof typeof codes, message: string) => {
    throw refusal(owner, by, reason, message)
  }
  if (owner.isVipExpire === 1) refuse('noMembership', '的会员已过期，请先续费')
  if (from === 2 && !owner.vipLevel) refuse('noMembership', '尚未开通会员，不能拍摄上传')
  if (from === 2 && owner.vipLevel < 2) refuse('platinumNeeded', '的会员等级不足，铂金及以上会员才可拍摄上传')
  const room = capacityOf(owner) - usedBy(owner)
  if (room <= 0) throw noRoom(owner, by)
  return room
}

/** Without a membership there is one album. */
export function refuseAnotherAlbum(owner: User) {
  roomOf(owner)
  if (!owner.vipLevel && albums.where('userId', owner.id).length) {
    throw new Refusal('您尚未开通会员，只能创建一个相册', codes.noMembership)
  }
}
