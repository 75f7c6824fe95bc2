import { randomBytes, scryptSync, timingSafeEqual } from 'node:crypto'
import type { RegisterEntrance, UserInfo } from '@/api/records/user'
import { marks } from '../marks'
import { only, Refusal } from '../reply'
import { now, table } from '../world'

export interface User extends Omit<UserInfo, 'praiseNum' | 'collectNum'> {
  /** Empty until the user has set one. */
  passwordHash: string
  registerTime: number
  registerEntranceType: RegisterEntrance
  /** Whose link or code brought the user in; 0: nobody's. */
  recommendUserId: number
  /** Members of a shop's staff only: their team, 0 if none, and when they joined the shop. */
  shopTeamId: number
  staffSince: number
}

export const users = table<User, 'phone' | 'registerTime'>('users', '该用户不存在', {
  registerState: 0,
  vipLevel: 0,
  isVipExpire: -1,
  vipExpireLevel: 0,
  shopId: 0,
  staffLevel: 0,
  subjectionShopId: 0,
  name: '',
  face: 'bucket://vrn-images/image/avatar.png',
  job: '',
  company: '',
  email: '',
  personalSignature: '',
  personalUrl: '',
  otherConnection: '',
  address: '',
  addressDetail: '',
  imNavigationLongitude: 0,
  imNavigationLatitude: 0,
  cardBackgroundId: 21,
  cardBackgroundUrl: 'bucket://vrn-images/cardBg/7.jpg',
  videoVos: [],
  forwardNum: 0,
  isStrangerVisible: 0,
  isHidePhoneIntermediate: 0,
  isMobileNetworkPlay: 0,
  isDefaultDisplayLog: 0,
  isDefaultAlbum: 0,
  isDefaultActivity: 0,
  logViewRange: 0,
  passwordHash: '',
  registerEntranceType: 0,
  recommendUserId: 0,
  shopTeamId: 0,
  staffSince: 0,
})

/** Who likes somebody's card, and who has put it among their own. */
export const cardLikes = marks('cardLikes')
export const collectedCards = marks('collectedCards')

/** What everybody may read of somebody. */
export const publicRecord = (user: User) => ({
  ...only(user, 'id', 'name', 'face', 'job', 'company', 'cardBackgroundId', 'cardBackgroundUrl', 'videoVos'),
  ...only(user, 'vipLevel', 'isVipExpire', 'shopId', 'staffLevel', 'subjectionShopId', 'forwardNum'),
  ...only(user, 'isStrangerVisible', 'isHidePhoneIntermediate'),
  ...only(user, 'isDefaultDisplayLog', 'isDefaultAlbum', 'isDefaultActivity'),
  praiseNum: cardLikes.count(user),
  collectNum: collectedCards.count(user),
})

/** The record as its owner's phone keeps it. */
export const ownRecord = (user: User): UserInfo => ({
  ...publicRecord(user),
  ...only(user, 'phone', 'email', 'personalSignature', 'personalUrl', 'otherConnection'),
  ...only(user, 'address', 'addressDetail', 'imNavigationLongitude', 'imNavigationLatitude'),
  ...only(user, 'registerState', 'vipExpireLevel', 'isMobileNetworkPlay', 'logViewRange'),
})

/** Whether the card says who its owner is, and how to reach them. */
export const isComplete = ({ name, job, company, email, address, personalSignature }: User) =>
  Boolean(name && job && company && email && address && personalSignature)

/** Closed accounts have no phone any more, so that none finds nobody. */
export const userWithPhone = (phone: string) => (phone ? users.where('phone', phone).at(0) : undefined)

/** The account that a form behind the scenes names, or a word that there is none. */
export function existingUser(phone: string) {
  const user = userWithPhone(phone)
  if (!user) throw new Refusal(`没有这个用户：${phone}`)
  return user
}

/** Adds an account, as it stands before its first card. */
export const newUser = (user: Partial<User> & { phone: string }) => users.add({ registerTime: now(), ...user })

/** A password as it is kept. */
export function hashPassword(password: string) {
  const salt = randomBytes(16).toString('hex')
  return `${salt}:${scryptSync(password, salt, 32).toString('hex')}`
}

/** Whether a password is the one that is kept. */
export function isPassword(password: string, passwordHash: string) {
  const [salt, hash] = passwordHash.split(':')
  return timingSafeEqual(scryptSync(password, salt, 32), Buffer.from(hash, 'hex'))
}
