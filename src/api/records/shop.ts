import type { Yuan } from '@/lib/money'
import type { GoodsOffer } from './goods'
import type { Person } from './people'
import type { StaffLevel, Switch, VipLevel } from './user'

interface Named {
  shopName: string
  logo: string
}

interface Located {
  /** Names, not codes. */
  province: string
  city: string
  area: string
  address: string
}

/** The shop as its pages head it. */
export interface Shop extends Named {
  shopId: number
  /** The owner. */
  userId: number
  /** 0 individual, 1 enterprise. */
  shopType: 0 | 1
  score: number
  createTime: string
  shopTempletId: ShopTemplate
  /** Whether the viewer keeps it as a favourite. */
  isShopCollection: Switch
}

export type ShopTemplate = 0 | 1 | 2 | 3 | 4

/** What visitors may know about the shop. */
export interface ShopProfile extends Named, Located {
  score: number
  videoUrl: string
  shopClassifyName: string
  company: string
}

export interface ShopForm extends Named, Located {
  shopClassifyId: number
  /** One of the owner's company videos. */
  videoId?: number
  /** Who receives returned goods, and where. */
  userName: string
  phone: string
  takeAddress: string
}

export interface SavedShopForm extends ShopForm {
  shopClassifyName: string
  /** The video's length, as 00:01:15. */
  videoTime?: string
  /** 1: the name can't be changed any more. */
  isEditShopName: 0 | 1
}

export interface ShopCategory {
  id: number
  name: string
}

/** The shop on its owner's business card. */
export interface CardShop {
  shopLogo: string
  shopName: string
  /** The owner's level. */
  shopGrade: VipLevel
  goodsNum: number
}

/** The shop beside one of its goods. */
export interface GoodsShop extends Named {
  shopId: number
  /** The owner, and the owner's level. */
  shopUserId: number
  vipLevel: VipLevel
  goodsNum: number
  recommendGoodsList: (GoodsOffer & { originalPrice: Yuan })[]
}

/** In percent of the sale. */
export interface Commissions {
  /** For what a shop manager sells. */
  shopownerCommission: number
  /** For the manager, on what one of the manager's clerks sells. */
  shopownerCommissionTow: number
  /** For what a clerk sells. */
  clerkCommission: number
}

/** The shop as the viewer's place of work. */
export interface StaffManagementInfo extends Commissions {
  /** The viewer, with rank and team; 0: none. */
  userId: number
  staffLevel: StaffLevel
  shopTeamId: number
  shopName: string
  staffNum: number
  staffWaitReviewNum: number
}

/** A shop that recruits staff. */
export interface Employer extends Named {
  /** The shop. */
  id: number
  staffNum: number
  /** In percent, as in `Commissions`. */
  shopownerCommission: number
  /** Whether the viewer has applied. */
  applyStatus: Switch
}

export interface ShopStaffSupplierInfo extends Employer {
  clerkCommission: number
  /** The same as `id`. */
  shopId?: number
}

export interface ShopTeamInfo {
  shopTeamId: number
  title: string
  logo: string
  memberNum: number
  shopStaffSupplierInfoVo: ShopStaffSupplierInfo
}

export interface ShopTeamListItem {
  teamId: number
  title: string
  logo: string
  memberNum: number
  /** The shop manager who leads it. */
  shopownerId: number
  /** Whether the viewer has applied. */
  applyStatus: Switch
}

/** 0 clerk, 1 shop manager: one less than the same person's `StaffLevel`. */
type StaffMemberLevel = 0 | 1

export interface StaffMember {
  shopId: number
  createTime: string
  level: StaffMemberLevel
  /** 0: none. */
  shopTeamId: number
  shopTeamTitle: string
  todayShareGoodsNum: number
  todayInviteUserNum: number
  totalInviteUserNum: number
  totalSalesAmount: Yuan
  /** Commission not yet settled. */
  waitingIncomeAmount: Yuan
  settledIncomeAmount: Yuan
}

export interface StaffRow {
  userId: number
  userName: string
  level: StaffMemberLevel
}

export interface StaffApplication extends Person {
  id: number
  job: string
  /** 0 pending, 1 agreed, 2 rejected. */
  status: 0 | 1 | 2
}
