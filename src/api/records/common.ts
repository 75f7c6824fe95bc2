import type { Yuan } from '@/lib/money'
import type { Id, Switch } from './user'

/** Which page of a list is asked for, from 1. */
export interface Paged {
  toPage: number
}

/** Who is looking. In card and journal calls the same field names the owner. */
export interface Viewer {
  /** Left out for a visitor. */
  seeUserId?: Id
}

/** 0 likes or collects, 1 takes it back. */
export type TakeBack = 0 | 1

export interface ComplaintReason {
  id: number
  title: string
}

export interface AppConfig {
  /** On iOS 1 while the store reviews the app: prices and purchases are hidden. On Android always 1. */
  status: Switch
  /** Left out when the app is up to date. */
  appVersion?: {
    message: string
    appUrl: string
    /** 1: whoever declines can't go on. */
    updateType: 0 | 1
  }
}

export interface VipAmount {
  /** Of a first membership. */
  level?: Id
  /** Of a further one: RENEW_VIP1 to RENEW_VIP3 renew that level; the other keys are upgrades. */
  key?: string
  amount: Yuan
}

export interface IntegralPackage {
  id: number
  integral: number
  price: Yuan
}

/** Shows a community to more people. */
export interface PromotionPackage {
  id: number
  /** In days. */
  time: number
  /** The price, in points. */
  integral: number
}

export interface AdvertPackage {
  id: number
  /** In yuan for feed adverts, in points for goods adverts. */
  price: number
  exposureNum: number
}

export interface RewardAmount {
  id: number
  amount: Yuan
}

export interface SystemMessage {
  id?: number
  createTime: string
  title: string
  message: string
  /** 1 and 2 are about renewing the membership. */
  businessType: number
  /** Whether a review notice opens its `jumpUrl`. */
  isJump: Switch
  /** A page with its query. */
  jumpUrl?: string
}

/** Lets the phone upload to the bucket for a while. */
export interface CosCredentials {
  TmpSecretId: string
  TmpSecretKey: string
  XCosSecurityToken: string
  /** In seconds since 1970. */
  ExpiredTime: number
}
