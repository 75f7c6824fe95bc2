/** 0 none, 1 gold, 2 platinum, 3 diamond. */
export type VipLevel = 0 | 1 | 2 | 3

export type PaidLevel = Exclude<VipLevel, 0>

/** -1 never a member, 0 active, 1 expired. */
export type VipState = -1 | 0 | 1

/** 0 none, 1 clerk, 2 shop manager. */
export type StaffLevel = 0 | 1 | 2

/** What brought a person in: 0 card, 1 community, 2 goods, 3 journal, 4 album, 5 live, 6 dispatch, 7 activity. */
export type RegisterEntrance = 0 | 1 | 2 | 3 | 4 | 5 | 6 | 7

/** 0 off, 1 on. */
export type Switch = 0 | 1

export interface CardVideo {
  /** 0 personal, 1 company. */
  type: 0 | 1
  url: string
  cover: string
}

/** The signed-in user's own record. Each refresh replaces the stored one whole: a field left out is gone. */
export interface UserInfo {
  id: number
  phone: string
  /** 0 until the first card is finished. */
  registerState: 0 | 1

  vipLevel: VipLevel
  isVipExpire: VipState
  /** The level that lapsed; 0 for whoever never was a member. */
  vipExpireLevel: VipLevel
  /** 0: no shop of their own. */
  shopId: number
  staffLevel: StaffLevel
  /** The shop that a member of staff works for; 0: none. */
  subjectionShopId: number

  name: string
  face: string
  job: string
  company: string
  email: string
  personalSignature: string
  personalUrl: string
  otherConnection: string
  address: string
  addressDetail: string
  imNavigationLongitude: number
  imNavigationLatitude: number
  cardBackgroundId: number
  cardBackgroundUrl: string
  videoVos: CardVideo[]
  praiseNum: number
  collectNum: number
  forwardNum: number

  isStrangerVisible: Switch
  isHidePhoneIntermediate: Switch
  isMobileNetworkPlay: Switch
  isDefaultDisplayLog: Switch
  isDefaultAlbum: Switch
  isDefaultActivity: Switch
  /** How far back friends may read the journal: 0 all, 1 three days, 2 half a year, 3 a year. */
  logViewRange: 0 | 1 | 2 | 3
}

/** What a login answers. */
export interface LoginInfo extends UserInfo {
  token: string
}

/** Ids are numbers on the wire and texts in a page's query; the backend takes both. */
export type Id = number | string
