import { service } from './service'
import type {
  AdvertPackage,
  AppConfig,
  CosCredentials,
  IntegralPackage,
  Paged,
  PromotionPackage,
  RewardAmount,
  SystemMessage,
  VipAmount,
} from './records/common'
import type { Switch } from './records/user'

const common = service('common-service/common')

/** `type`: 0 iOS, 1 Android. */
export const getAppConfig = common.unsigned<{ type: 0 | 1; version: string }, AppConfig>('getAppConfig')
/** 1 hides purchases while the mini program is under review. */
export const getWxxcxExamineHideStatus = common.unsigned<{ version: string }, Switch>('getWxxcxExamineHideStatus')
export const getPurchaseVipAmount = common.signed<void, VipAmount[]>('getPurchaseVipAmount')
export const getVipUpgradeAndRenewAmount = common.signed<void, VipAmount[]>('getVipUpgradeAndRenewAmount')
export const getPurchaseIntegralPriceInfo = common.signed<void, IntegralPackage[]>('getPurchaseIntegralPriceInfo')
export const getIntegralExtensionCircleInfo = common.signed<void, { integralPirceInfo: PromotionPackage[] }>(
  'getIntegralExtensionCircleInfo',
)
export const getLaunchAdvertPackageInfo = common.signed<void, AdvertPackage[]>('getLaunchAdvertPackageInfo')
export const getLaunchAdvertIntegralPackageInfo = common.signed<void, AdvertPackage[]>(
  'getLaunchAdvertIntegralPackageInfo',
)
/** The tips that a course offers. */
export const getCircleCourseRewardAmount = common.signed<void, RewardAmount[]>('getCircleCourseRewardAmount')

const systemMessage = service('common-service/systemMessage')

/** How many are new: `errerNoticeNum` counts the review notices alone. */
export const getClassNotReadInfo = systemMessage.signed<void, { errerNoticeNum: number; totalNum: number }>(
  'getClassNotReadInfo',
)
/** `classifyId`: 0 system messages, 1 review notices. */
export const getUserSystemMessageList = systemMessage.signed<{ classifyId: 0 | 1 } & Paged, SystemMessage[]>(
  'getUserSystemMessageList',
)

const upload = service('common-service/upload')

/** For pictures and sound. */
export const getAuthorization = upload.unsigned<void, CosCredentials>('getAuthorization')
/** For videos. */
export const getSignature = upload.unsigned<void, { sign: string }>('getSignature')

const wx = service('common-service/wx')

export const getXcxOpenId = wx.unsigned<{ code: string }, string>('getXcxOpenId')
/** Reads the phone number out of WeChat's grant. */
export const getWxUserPhone = wx.unsigned<{ openId: string; iv: string; encryptedData: string }, string>(
  'getWxUserPhone',
)
/** A code that carries the text `path`, as a PNG in Base64 without a prefix. */
export const generateQvmrWxXcxQrcode = wx.signed<{ path: string }, string>('generateQvmrWxXcxQrcode')
export const getWxXcxQrcodeParam = wx.signed('getWxXcxQrcodeParam')
