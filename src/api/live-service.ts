import { service } from './service'
import type { ComplaintReason, Paged, Viewer } from './records/common'
import type {
  AnchoredLiveNotice,
  CoHost,
  CoHostLayout,
  LiveCircleCard,
  LiveConditions,
  LiveEndSummary,
  LiveNotice,
  LiveRoom,
  LiveSetup,
  LiveStart,
  LiveStatistics,
  NextLive,
} from './records/live'
import type { Id, Switch } from './records/user'

interface InLive {
  liveId: Id
}

interface CoHosting extends InLive {
  /** The viewer or co-host whom the anchor means. */
  objUserId: Id
}

interface Person {
  userName: string
  face: string
}

const withRanking = { usual: { inviteJoinCircleRankingList: [] } }

const live = service('live-service/live')

export const getLiveConditionStatusInfo = live.signed<void, LiveConditions>('getLiveConditionStatusInfo')
export const startLive = live.signed<LiveSetup, LiveStart>('startLive')
/**
 * `userName`: 游客 for guests. `key` tells them apart: a call that comes again is the same visitor's. The answer names
 * a `liveId` only where another live has followed the one that was asked for.
 */
export const getLiveInfo = live.signed<
  { userName: string; key?: string } & Viewer & InLive,
  Omit<LiveRoom, 'liveId'> & { liveId?: number }
>('getLiveInfo', { usual: { totalAudienceNum: 0, praiseNum: 0 } })
export const suspendLive = live.signed<InLive>('suspendLive')
/** 2222: the live can't go on and has to be ended. */
export const continueLive = live.signed<InLive>('continueLive')
export const endLive = live.signed<InLive>('endLive')

// These four take no value: each call turns the setting over.
export const editLiveIsComment = live.signed<InLive>('editLiveIsComment')
export const editLiveIsMute = live.signed<InLive>('editLiveIsMute')
export const editLiveVideotape = live.signed<InLive>('editLiveVideotape')
/** 2222: the anchor doesn't meet the conditions for co-hosting. */
export const editLiveConnectMicrophone = live.signed<InLive>('editLiveConnectMicrophone')

export const editLiveIsComeditLiveTitlement = live.signed<{ title: string } & InLive>('editLiveTitle')
export const editConnectMicrophoneDesign = live.signed<{ connectMicrophoneDesign: CoHostLayout } & InLive>(
  'editConnectMicrophoneDesign',
)
export const audienceApplyConnectMicrophoneAnchor = live.signed<Person & InLive>('audienceApplyConnectMicrophoneAnchor')
/** 2222: the viewer's request no longer stands. */
export const anchorAcceptAudienceConnectMicrophone = live.signed<CoHosting>('anchorAcceptAudienceConnectMicrophone')
/** `streamId`: as the room's signal named it when the anchor accepted. */
export const audienceStartCommonMixStream = live.signed<{ streamId: string } & Person & InLive>(
  'audienceStartCommonMixStream',
)
export const getLiveCommonMixStreamList = live.signed<InLive, CoHost[]>('getLiveCommonMixStreamList')
/** `status`: 1 mutes. */
export const anchorSetCommonMixStreamMute = live.signed<{ status: Switch } & CoHosting>('anchorSetCommonMixStreamMute')
export const anchorExitAudienceCommonMixStream = live.signed<CoHosting>('anchorExitAudienceCommonMixStream')
export const audienceExitCommonMixStream = live.signed<InLive>('audienceExitCommonMixStream')
/**
 * `num`: the likes since the last submission that was answered. `key` is the phone's own name for them: sent again, with
 * more perhaps, they count once.
 */
export const userSubmitPraiseNum = live.signed<{ num: number; key?: string } & InLive>('userSubmitPraiseNum')
/** Answers a PNG in Base64, without the head of a data address. */
export const generatePosterImg = live.signed<Person & InLive, string>('generatePosterImg')
export const getAnchorEndLiveStatistics = live.signed<InLive, LiveEndSummary>('getAnchorEndLiveStatistics', withRanking)
export const shareWxUpdateLiveStatus = live.signed<InLive>('shareWxUpdateLiveStatus')
export const errorCutoffRecoveryLive = live.signed<InLive>('errorCutoffRecoveryLive', { timeout: 10_000 })

const liveNotice = service('live-service/liveNotice')

/** Answers the new notice's id. */
export const createLiveNotice = liveNotice.signed<{ circleId: Id; startTime: string; title: string }, number>(
  'createLiveNotice',
)
export const getLiveNoticeInfo = liveNotice.signed<Viewer & { id: Id }, AnchoredLiveNotice>('getLiveNoticeInfo')
export const anchorGetLiveNoticeLast = liveNotice.signed<void, NextLive | null>('anchorGetLiveNoticeLast')
export const sendNoticeToLive = liveNotice.signed<{ liveNoticeId: Id } & InLive>('sendNoticeToLive')
export const subscribeLiveNotice = liveNotice.signed<{ id: Id }>('subscribeLiveNotice')
export const revokeLiveNotice = liveNotice.signed<{ id: Id }>('revokeLiveNotice')

const liveRecordData = service('live-service/liveRecordData')

/** The past lives of a community, and its next. */
export const getLiveVideotapeList = liveRecordData.signed<
  { circleId: Id } & Paged,
  { liveList: { id: number; title: string; cover: string; createTime: string }[]; liveNotice?: LiveNotice | null }
>('getLiveRecordList')
/** For the community's owner. */
export const getLiveStatisticsData = liveRecordData.signed<InLive, LiveStatistics>('getLiveStatisticsData', withRanking)
/** For its other members. */
export const memberGetLiveStatisticsData = liveRecordData.signed<InLive, LiveStatistics>(
  'memberGetLiveStatisticsData',
  withRanking,
)

const liveGoods = service('live-service/liveGoods')

/** `goodsList`: the JSON text of the added `LiveGoodsItem`s. */
export const addLiveGoods = liveGoods.signed<{ goodsList: string } & InLive>('addLiveGoods')
/** `goodsId`: the item that the anchor explains from now on. */
export const replaceCommentaryGoods = liveGoods.signed<{ goodsId: Id } & InLive>('replaceCommentaryGoods')

const liveReport = service('live-service/liveReport')

export const getLiveReportTypeList = liveReport.signed<void, ComplaintReason[]>('getLiveReportTypeList', { usual: [] })
/** `imgs`: addresses joined by ",". */
export const reportLive = liveReport.signed<{ reportTypeId: Id; content: string; imgs: string } & InLive>('reportLive')

const circle = service('circle-service/circle')

export const getLiveTipsJoinCircleInfo = circle.signed<{ circleId: Id }, LiveCircleCard>('getLiveTipsJoinCircleInfo')
