import { useMe } from '@/store/me'
import { pageUrl } from './navigation'
import type { PagePath } from './pagePath'

/** A page that shared links and scanned codes open by its number, `pageType`. */
interface ShareRoute {
  url: PagePath
  /** The query names of the values that a link or a code carries, in their order. Those at the end may be missing. */
  params?: string[]
  /** Its links come from notices, not from people: beside its values they carry no `recommendUserId`. */
  isNotice?: boolean
}

/** The numbers stand in links and printed codes that are out in the world: they never change. */
export const shareRoutes: Record<string, ShareRoute | undefined> = {
  share0: { url: '/pages/index/otherIndex', params: ['userId'] },
  share1: { url: '/pages/shop/otherGoodsDetail', params: ['goodsId', 'shareUserId'] },
  share2: { url: '/pages/member/goodsDetail', params: ['goodsId', 'tabindex'] },
  share3: { url: '/pages/member/index' },
  share4: { url: '/pages/index/associationList', isNotice: true },
  share5: { url: '/pages/shop/otherIndex', params: ['shopId'] },
  share6: { url: '/pages/personal/personalSchoolDetail', params: ['id'] },
  share7: { url: '/pages/journal/journalDetail', params: ['journalId', 'seeUserId'] },
  share8: { url: '/pages/association/associationInviteJoin', params: ['circleId', 'shareUserId', 'luckDrawId'] },
  share9: { url: '/pages/association/associationNeedsDetail', params: ['demandId', 'ghId'] },
  share10: { url: '/pages/staff/applyDetail', params: ['shopId', 'shopTeamId'] },
  share11: { url: '/pages/assemble/otherGoodsDetail', params: ['assembleMetaId', 'shareUserId'] },
  share12: { url: '/pages/assemble/shareAssemble', params: ['orderNum', 'shareUserId'] },
  share13: { url: '/pages/personal/personalConnections', isNotice: true },
  share14: { url: '/pages/wallet/wallet', isNotice: true },
  share15: { url: '/pages/index/associationList', isNotice: true },
  share16: { url: '/pages/order/sellOrderDetail', params: ['orderId'], isNotice: true },
  share17: { url: '/pages/order/orderDetail', params: ['orderId'], isNotice: true },
  share18: { url: '/pages/vipSet/vipSet', isNotice: true },
  share19: { url: '/pages/association/associationNeedsDetail', params: ['a', 'demandId', 'ghId'], isNotice: true },
  share20: { url: '/pages/customerService/serviceList', isNotice: true },
  share21: { url: '/pages/association/associationNeedsDetailPc', params: ['a', 'demandId', 'ghId'], isNotice: true },
  share22: { url: '/pages/association/associationNeedsDetailPc', params: ['demandId', 'ghId'] },
  share23: { url: '/pages/myPoint/becomeMember' },
  share24: { url: '/pages/livePlayer/wxLivePlayer', params: ['liveId', 'anchorId', 'shareId'], isNotice: true },
  share25: { url: '/pages/livePlayer/liveOrder', params: ['id', 'circleId', 'shareUserId'], isNotice: true },
  share26: { url: '/pages/livePlayer/liveOrder', params: ['id', 'circleId', 'shareUserId'] },
  share27: { url: '/pages/livePlayer/wxLivePlayer', params: ['liveId'], isNotice: true },
  share28: { url: '/pages/livePlayer/liveOrder', params: ['liveNoticeId', 'circleId'], isNotice: true },
  share29: { url: '/pages/album/launchPage', params: ['id', 'belongId', 'recommendId'], isNotice: true },
  share30: { url: '/pages/wallet/appPay', params: ['message', 'orderNum', 'appPay'], isNotice: true },
  share31: { url: '/pages/dispatchOrder/dispatchDetail', params: ['id', 'recommendUserId'], isNotice: true },
  share32: { url: '/pages/dispatchOrder/dispatch', params: ['recommendUserId'], isNotice: true },
  share33: { url: '/pages/vipSet/vipSet', isNotice: true },
}

type Values = Record<string, string | number | undefined>

/** The addresses under which a page is shared: `path` in the mini program, `h5Path` on the share site. */
export function sharePaths(pageType: number, values: Values = {}) {
  const { url } = shareRoutes[`share${pageType}`]!
  const recommendUserId = useMe().id
  const h5Path = pageUrl(url, { recommendUserId, ...values })
  // The home page counts a link's values, and miscounts those of a visitor, who recommends nobody.
  const path = recommendUserId ? pageUrl('/pages/index/index', { pageType, recommendUserId, ...values }) : h5Path
  return { path, h5Path }
}
