import type { Yuan } from '@/lib/money'
import { service } from './service'
import type { Paged, TakeBack, Viewer } from './records/common'
import type {
  Commissions,
  Employer,
  SavedShopForm,
  Shop,
  ShopCategory,
  ShopForm,
  ShopProfile,
  ShopStaffSupplierInfo,
  ShopTeamInfo,
  ShopTeamListItem,
  ShopTemplate,
  StaffApplication,
  StaffManagementInfo,
  StaffMember,
  StaffRow,
} from './records/shop'
import type { Id } from './records/user'

export interface InShop {
  shopId: Id
}

export interface SeenShop extends InShop {
  /** The viewer; left out for a visitor. */
  userId?: Id
}

const shop = service('shop-service/shop')

export const getIndexShop = shop.signed<SeenShop, Shop>('getIndexShop')
export const getShopData = shop.signed<InShop, ShopProfile>('getShopData')
export const getEditShopInfo = shop.signed<InShop, SavedShopForm>('getEditShopInfo', {
  usual: { userName: '', phone: '', takeAddress: '' },
})
export const getShopClassifyList = shop.signed<void, ShopCategory[]>('getShopClassifyList')
export const openShop = shop.signed<ShopForm>('openShop')
export const editShop = shop.signed<InShop & ShopForm>('editShop')
export const setShopTemplet = shop.signed<{ shopTempletId: ShopTemplate } & InShop>('setShopTemplet')
export const editCollectionShop = shop.signed<{ type: TakeBack } & InShop>('editCollectionShop')
export const getMyCollectionShopList = shop.signed<
  Paged,
  { shopId: number; shopName: string; logo: string; goodsNum: number }[]
>('getMyCollectionShopList')

interface Colleague extends InShop {
  objUserId: Id
}

interface InTeam extends InShop {
  shopTeamId: Id
}

/** -1 unsorted, 0 highest first, 1 lowest first; the other way round for `todayInviteSort`. */
export type StaffSort = -1 | 0 | 1

/** Staff found by name, or sorted by columns; with `objUserId` the team of that shop manager alone. */
export type StaffTable<Column extends string> = { objUserId?: Id } & InShop &
  Paged &
  ({ key: string } | Record<Column, StaffSort>)

const staff = service('shop-service/staff')

/** The shops that recruit. `key`: words of the name. */
export const getShopStaffList = staff.signed<{ key?: string } & Paged, Employer[]>('getShopStaffList')
export const getShopStaffSupplierInfo = staff.signed<InShop, ShopStaffSupplierInfo>('getShopStaffSupplierInfo')
export const applyStaff = staff.signed<{ shopTeamId?: Id } & InShop>('applyStaff')
/** `status`: 0 pending, 1 handled. */
export const getStaffApplyList = staff.signed<{ status: 0 | 1 } & InShop & Paged, StaffApplication[]>(
  'getStaffApplyList',
)
/** `type`: 0 agrees, 1 rejects. `applyIds` are joined by ",". 1: refused. */
export const examineStaffApply = staff.signed<{ type: 0 | 1; applyIds: string } & InShop>('examineStaffApply')
export const getStaffManagementInfo = staff.signed<InShop, StaffManagementInfo>('getStaffManagementInfo')
export const getStaffInfo = staff.signed<{ objUserId: Id }, StaffMember>('getStaffInfo', {
  usual: {
    level: 0,
    shopTeamId: 0,
    todayInviteUserNum: 0,
    todayShareGoodsNum: 0,
    totalInviteUserNum: 0,
    totalSalesAmount: 0,
    waitingIncomeAmount: 0,
    settledIncomeAmount: 0,
  },
})
/** 3333: the team has a manager already, whom `replaceTeamShopowner` replaces. */
export const setShopownerUser = staff.signed<Colleague>('setShopownerUser')
export const replaceTeamShopowner = staff.signed<Colleague & InTeam>('replaceTeamShopowner')
/** Makes a shop manager a clerk again and releases the manager's clerks. */
export const dismissShopownerUser = staff.signed<Colleague>('dismissShopownerUser')
export const dismissStaff = staff.signed<Colleague>('dismissStaff')
export const dropOutShop = staff.signed<InShop>('dropOutShop')
/** Creates the caller's team, or changes it. */
export const editShopTeam = staff.signed<{ title: string; logo: string } & InShop>('editShopTeam')
/** `type`: 1 the own shop's teams, 0 teams to apply to; from a link it comes as text. */
export const getShopTeamList = staff.signed<
  { type: 0 | 1 | string; key?: string } & Viewer & InShop & Paged,
  ShopTeamListItem[]
>('getShopTeamList')
export const getShopTeamInfoData = staff.signed<InTeam, ShopTeamInfo>('getShopTeamInfoData')
/** Puts a member of the staff into a team. */
export const distributionStaffTeam = staff.signed<Colleague & InTeam>('distributionStaffTeam')
/** From day to day, as 2024-05-01. */
export const getShopTeamPkList = staff.signed<
  { startTime: string; endTime: string } & InShop & Paged,
  { shopTeamTitle: string; memberNum: number; goodsTotalSaleAmount: Yuan; goodsSettledAmount: Yuan }[]
>('getShopTeamPkList', { usual: [{ goodsTotalSaleAmount: 0, goodsSettledAmount: 0 }] })
/** The percentages travel as typed. */
export const setShopCommission = staff.signed<Record<keyof Commissions, string> & InShop>('setShopCommission')
export const getShopStaffHappeningList = staff.signed<
  StaffTable<'inviteSort' | 'salesAmountSort'>,
  (StaffRow & { totalInviteUserNum: number; totalSalesAmount: Yuan })[]
>('getShopStaffHappeningList', { usual: [{ level: 0, totalInviteUserNum: 0, totalSalesAmount: 0 }] })
export const getShopStaffRewardList = staff.signed<
  StaffTable<'pendingSettlementSort' | 'settledSort'>,
  (StaffRow & { waitingIncomeAmount: Yuan; settledIncomeAmount: Yuan })[]
>('getShopStaffRewardList', { usual: [{ level: 0, waitingIncomeAmount: 0, settledIncomeAmount: 0 }] })
export const getShopStaffTodayInviteList = staff.signed<
  StaffTable<'todayInviteSort'>,
  (StaffRow & { todayInviteUserNum: number })[]
>('getShopStaffTodayInviteList', { usual: [{ level: 0, todayInviteUserNum: 0 }] })
/** Counts a share of the shop's goods for its staff's figures. */
export const goodsShareCallback = staff.signed<InShop>('goodsShareCallback')
