import { service } from './service'
import type { Advert, AdvertInfo, AdvertTab, AdvertViewer } from './records/advert'
import type { Paged } from './records/common'
import type { Id } from './records/user'

interface OneAdvert {
  advertId: Id
}

interface GoodsAdvert {
  shopId: Id
  goodsId: Id
  /** The region in words. */
  extensionRegion: string
  /** The package. */
  id: Id
  content: string
}

const advert = service('advert-service/advert')

export const getMyAdvertList = advert.signed<{ type: AdvertTab } & Paged, Advert[]>('getMyAdvertList')
export const getAdvertInfo = advert.signed<OneAdvert, AdvertInfo>('getAdvertInfo', { usual: { content: '', imgs: '' } })
/** Sends a rejected advert in again. */
export const againLaunchRefuseAdvert = advert.signed<{ content: string; imgs: string } & OneAdvert>(
  'againLaunchRefuseAdvert',
)
export const getAdvertSeeUserList = advert.signed<OneAdvert & Paged, AdvertViewer[]>('getAdvertSeeUserList')
/** Paid with points: whether there are enough, the page finds out before. */
export const integralLaunchGoodsAdvert = advert.signed<GoodsAdvert>('integralLaunchGoodsAdvert')
export const saveSeeAdvertRecord = advert.signed<OneAdvert>('saveSeeAdvertRecord')
