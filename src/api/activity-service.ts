import { bucketFile } from '@/lib/media/bucketFile'
import { service } from './service'
import type {
  Activity,
  ActivityCopy,
  ActivityEnrollForm,
  ActivityEnrollment,
  ActivityForm,
  ActivityListItem,
  ActivityOrder,
  ActivityPreview,
  ActivityThemeStyle,
  ActivityTicket,
  EditableActivity,
  EnrollAnalysisInfo,
  EnrollCostInfo,
  EnrollField,
  EnrollProjectStat,
  Invitee,
  Promoter,
  PromotionSetInfo,
} from './records/activity'
import type { PersonnelUser } from './records/album'
import type { Paged } from './records/common'
import type { Id, Switch, VipLevel } from './records/user'

type InActivity = { activityId: Id }
/** `objUserId`: the ticket's holder, or the promoter. */
type OfUser = InActivity & { objUserId: Id }
type Enrollment = { id: Id }
type DisplaySet = Pick<Activity, 'isEnrollNumAndViewNum' | 'isDisplayPrice' | 'isPromotionRanking'>

const activity = service('activity-service/activity')

/** `type`: 0 all, 1 created by the user, 2 joined. */
export const getActivityList = activity.signed<Paged & { type: 0 | 1 | 2 }, ActivityListItem[]>('getActivityList')
export const getOthersActivityList = activity.signed<Paged & { othersUserId: Id }, ActivityListItem[]>(
  'getOthersActivityList',
)
/** `recommendUserId`: who shared the activity. */
export const getActivityInfo = activity.signed<InActivity & { recommendUserId?: Id }, Activity>('getActivityInfo', {
  usual: { goodsInfoList: [], contactsUserInfoList: [] },
})
export const getPcQrcodePreviewActivityInfo = activity.signed<InActivity, ActivityPreview>(
  'getPcQrcodePreviewActivityInfo',
)
export const getUpdateActivityInfo = activity.signed<InActivity, EditableActivity>('getUpdateActivityInfo', {
  usual: { goodsInfoList: [] },
})
export const getCopyActivityInfo = activity.signed<InActivity, ActivityCopy>('getCopyActivityInfo')
/** Answers the new activity's id. */
export const releaseActivity = activity.signed<ActivityForm, number>('releaseActivity')
/** `discountEndTime` travels as an empty text where it is unset. */
export const updateActivity = activity.signed<{ id: Id; enrollCostInfo: { discountEndTime: string } } & ActivityForm>(
  'updateActivity',
)
export const delActivity = activity.signed<InActivity>('delActivity')
/** Which themes there are, and the membership that each needs; `getActivityStyleJson` tells their looks. */
export const getActivityThemeStyleList = activity.signed<void, { id: Id; useLevel: VipLevel }[]>(
  'getActivityThemeStyleList',
)
export const getActivityMusicList = activity.signed<void, { id: number }[]>('getActivityMusicList')
export const getActivityOftenUserList = activity.signed<Paged, PersonnelUser[]>('getActivityOftenUserList')
/** `contactsUserId`: whoever is chosen already and the user, joined by ",". 2222: nobody has that number. */
export const phoneSearchUser = activity.signed<{ phone: string; contactsUserId: string }, PersonnelUser>(
  'phoneSearchUser',
)

export const getActivityEnrollInfo = activity.signed<InActivity, ActivityEnrollForm>('getActivityEnrollInfo', {
  usual: { startTime: '', endTime: '', address: '', activityLocation: '' },
})
/** Answers the number of the order to pay; nothing where enrolling is free. */
export const activityEnroll = activity.signed<
  InActivity & { userEnrollInfo: EnrollField[]; recommendUserId: Id; payChannels: 'wx' },
  string | null
>('activityEnroll')
export const activityApplyRefund = activity.signed<InActivity>('activityApplyRefund')
export const getMyActivityOrderList = activity.signed<Paged, ActivityOrder[]>('getMyActivityOrderList')
/** Whoever is neither the ticket's holder nor an organiser gets `isDisplayInspectTicket` 0, and nothing else. */
export const getParticipationTicketInfo = activity.signed<OfUser, ActivityTicket | { isDisplayInspectTicket: 0 }>(
  'getParticipationTicketInfo',
)
export const activityInspectTicket = activity.signed<InActivity & { enrollId: Id }>('activityInspectTicket')
/** `isInspectTicket`: 1 signed in already. 2222: the user can't sign in here. */
export const getScanSignQrCodeInfo = activity.signed<
  InActivity,
  { title: string; organizer: string; startTime: string; isInspectTicket: Switch }
>('getScanSignQrCodeInfo')
export const activitySignIn = activity.signed<InActivity>('activitySignIn')

export const getActivityNewFiveEnrollInfo = activity.signed<
  InActivity,
  { name: string; enrollTime: string; face: string }[]
>('getActivityNewFiveEnrollInfo')
export const getActivityEnrollNumEnrollList = activity.signed<
  InActivity & Paged,
  { name: string; enrollTime: string }[]
>('getActivityEnrollNumEnrollList')
export const getActivityEnrollList = activity.signed<InActivity & Paged, ActivityEnrollment[]>('getActivityEnrollList')
export const editEnrollNotes = activity.signed<Enrollment & { notes: string }>('editEnrollNotes')
/** A whole number above 0. */
export const editEnrollSeatNumber = activity.signed<Enrollment & { seatNumber: string }>('editEnrollSeatNumber')
export const getEnrollAnalysisInfo = activity.signed<InActivity, EnrollAnalysisInfo>('getEnrollAnalysisInfo')
/** Answers the table's address. 2222: the organiser's membership doesn't do; 3333: a notice to confirm. */
export const exportEnrollTable = activity.signed<InActivity, string>('exportEnrollTable')
export const addShareNum = activity.signed<InActivity>('addShareNum')

export const getActivityDisplaySetInfo = activity.signed<InActivity, DisplaySet>('getActivityDisplaySetInfo')
/** Takes one switch at a time. 2222, 3333: as in `exportEnrollTable`. */
export const setActivityDisplaySetInfo = activity.signed<InActivity & Partial<DisplaySet>>('setActivityDisplaySetInfo')
/** Perhaps also what enrolling costs otherwise. */
export const getPromotionSetInfo = activity.signed<InActivity, PromotionSetInfo & { enrollCostInfo?: EnrollCostInfo }>(
  'getPromotionSetInfo',
)
export const setPromotionSetInfo = activity.signed<InActivity & PromotionSetInfo>('setPromotionSetInfo')
export const getActivityPromotionRankingTopTen = activity.signed<
  InActivity,
  { userName: string; inviteUserNum: number; newInviteTime: string }[]
>('getActivityPromotionRankingTopTen')
/** 2222, 3333: as in `exportEnrollTable`. */
export const getActivityPromotionAssistantInfo = activity.signed<
  InActivity & Paged,
  { enrollNum: number; enrollVoList: Promoter[] }
>('getActivityPromotionAssistantInfo')
export const getPromotionAssistantUserInviteInfo = activity.signed<OfUser, EnrollProjectStat[]>(
  'getPromotionAssistantUserInviteInfo',
)
export const getPromotionAssistantUserInviteUserList = activity.signed<OfUser & Paged, Invitee[]>(
  'getPromotionAssistantUserInviteUserList',
)
export const getMyPromotionInfo = activity.signed<InActivity, EnrollProjectStat[]>('getMyPromotionInfo')
export const getMyPromotionInviteUserList = activity.signed<InActivity & Paged, Invitee[]>(
  'getMyPromotionInviteUserList',
)
export const getActivityBannerList = activity.signed('getActivityBannerList')

export const getActivityStyleJson = () => bucketFile<ActivityThemeStyle[]>('activityStyle.json')
