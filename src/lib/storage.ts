import type { Circle } from '@/api/records/circle'
import type { PersonalCenter } from '@/api/records/people'
import type { Employer } from '@/api/records/shop'
import type { UserInfo } from '@/api/records/user'
import type { WeChatProfile } from '@/platform/types'

/** All that the phone keeps between two runs of the app. What one area keeps is declared there, as `regions.ts` does. */
export interface Stored {
  token: string
  userInfo: UserInfo
  /** What WeChat told about its owner. */
  wxuserInfo: WeChatProfile
  /** The number of the last login by password. */
  phoneNum: string
  /** The figures of the "me" tab, for the staff pages. */
  personalData: PersonalCenter
  /** The shop whose "申请" was tapped, for the page where one applies. */
  applyDetail: Employer
  /** The portrait that was last looked for in an album. */
  userInfoFace: string
  /** The community opened last. */
  circleDetail: Circle
  /** The list that the communities tab opens on next. */
  swiperCurrent: number
  /** The guide has been seen. */
  launchFlag: boolean
  /** The phone's owner was asked for notifications. */
  askedToNotify: boolean
  /** Another backend address, set by hand on the login page. */
  ip: string
  /** The home tab as it last stood: platform/firstScreen.ts. */
  firstScreen: string
  /** Who has signed in last. */
  registerUserId: number
  /** Their first card, until it is saved: lib/account/firstCard.ts. */
  registerName: string
  registerSignature: string
  registerCompany: string
  registerJob: string
  registerFace: string
  registerBg: string
  registerBgId: number
  /** The activity that a user is writing. */
  [newActivity: `inputCreateDate${number}`]: string
}

/** What the phone keeps, typed by its key. */
export const storage = {
  get: <Key extends keyof Stored>(key: Key): Stored[Key] | undefined => uni.getStorageSync(key) || undefined,
  set: <Key extends keyof Stored>(key: Key, value: Stored[Key]) => uni.setStorageSync(key, value),
  remove: (key: keyof Stored) => uni.removeStorageSync(key),
  /**
   * What hasn't been sent or answered yet stays: each entry says whose it is. Only the new activity of whoever is
   * `leaving` goes. Nobody is asked for notifications again.
   */
  clear: (leaving?: number) =>
    uni
      .getStorageInfoSync()
      .keys.filter((key) => {
        if (/^(askedToNotify|unanswered|unsentLines|unregisteredPhotos)$/.test(key)) return false
        const writer = /^inputCreateDate(\d+)/.exec(key)?.[1]
        return !writer || Number(writer) === leaving
      })
      .forEach((key) => uni.removeStorageSync(key)),
}
