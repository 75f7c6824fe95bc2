import { service } from './service'
import type { ChatMessage, Conversation, QuickReply, VisitorTrack } from './records/chat'
import type { ComplaintReason, Paged, TakeBack } from './records/common'
import type { Journal, JournalComment, JournalReply, JournalType } from './records/journal'
import type { MerchantType } from './records/merchant'
import type {
  AgentSystemData,
  CardBackground,
  CardDetails,
  IntegralInfo,
  InterestLabel,
  CardExchangeState,
  MemberSetInfo,
  Person,
  PersonalCenter,
  PersonRow,
  PhotographerCard,
  UploadedVideo,
  UserCard,
  VipOpenRecord,
  WalletInfo,
  WalletRecord,
} from './records/people'
import type { CardVideo, Id, LoginInfo, Switch, UserInfo, VipLevel } from './records/user'

export interface Device {
  loginDevice: 'iphone' | 'android' | 'wxxcx' | ''
  loginDeviceBrand: string
  /** The device, as the push service names it. */
  deviceId: string
}

export interface Registration {
  phone: string
  /** From the SMS; "1" where WeChat has vouched for the phone. */
  code: string
  /** 0 registers, 1 sets a new password. */
  type: 0 | 1
  password?: string
  openId?: string
  /** 0 through WeChat, 1 with the app's own forms. */
  registerSource: 0 | 1
  loginDevice: Device['loginDevice']
  loginDeviceBrand?: string
  deviceId?: string
  /** A `RegisterEntrance`, as a page's query brought it. */
  registerEntranceType?: Id
  recommendUserId?: Id
}

interface FirstCard {
  face: string
  name: string
  cardBackgroundId: number
  job: string
  company?: string
  personalSignature?: string
}

/** One at a time. */
interface Settings {
  isStrangerVisible?: Switch
  isHidePhoneIntermediate?: Switch
  isMobileNetworkPlay?: Switch
  isDefaultDisplayLog?: Switch
  isDefaultAlbum?: Switch
  isDefaultActivity?: Switch
  logViewRange?: UserInfo['logViewRange']
}

const user = service('user-service/user')

/** What a card may lack. */
const bare = { shopId: 0, videoVos: [], praiseNum: 0, collectNum: 0, forwardNum: 0 }

/** 1010: no such account; 1011: no password set yet. */
export const passwordLogin = user.unsigned<{ phone: string; password: string } & Device, LoginInfo>('passwordLogin', {
  usual: bare,
})
export const registerOrSetPassword = user.unsigned<Registration, LoginInfo>('registerOrSetPassword', { usual: bare })
/** 1010: no account yet. */
export const wxXcxLogin = user.unsigned<{ code: string }, LoginInfo>('wxXcxLogin', { usual: bare })
/** 1010: not registered yet; 2222: the phone belongs to another account. */
export const checkPhone = user.unsigned<{ phone: string; openId: string; deviceId?: string }, LoginInfo>('checkPhone', {
  usual: bare,
})
/** `name` and `personalSignature` travel URI-encoded. */
export const editUserInfo = user.signed<FirstCard>('editUserInfo')
/** 1003, 1018: the login has to be renewed; 1010: not logged in. */
export const getUserInfo = user.signed<void, UserInfo>('getUserInfo', { usual: bare })
/** 1003, 1018: the login has to be renewed. */
export const getPersonalCenterInfo = user.signed<void, PersonalCenter>('getPersonalCenterInfo', {
  usual: { totalAmount: 0, shopTeamId: 0 },
})
export const editPhone = user.signed<{ newPhone: string; code: string }>('editPhone')
export const userSetUp = user.signed<Settings>('userSetUp')
export const signOutLogin = user.signed('signOutLogin')
export const cancellationUser = user.signed('cancellationUser')
/** `qrKey` is the text of the back office's login code, as scanned. */
export const scanCodeLogin = user.signed<{ qrKey: string }>('scanCodeLogin')
export const getMyContactsList = user.signed<{ key: string } & Paged, PersonRow[]>('getMyContactsList')
/** For lists that don't tell whose card the user has collected. */
const uncollected = { usual: [{ collectionStatus: 0 }] } as const

/** `seeUserId` is the user's own id. */
export const getNearbyUser = user.signed<{ seeUserId: Id; longitude: number; latitude: number } & Paged, PersonRow[]>(
  'getNearbyUser',
  uncollected,
)
export const getPeopleRecommendList = user.signed<Paged, PersonRow[]>('getPeopleRecommendList')
export const getMyInvitaitionVipUserList = user.signed<Paged, (Person & { vipLevel: VipLevel; createTime: string })[]>(
  'getMyInvitaitionVipUserList',
)
export const getMemberOpenList = user.signed<Paged, VipOpenRecord[]>('getMemberOpenList')
export const getMemberSetInfo = user.signed<void, MemberSetInfo>('getMemberSetInfo')
/** 5555, 7777: not registered as a merchant of that kind. */
export const setUserReceivablesAccount = user.signed<{ receivablesAccount: MerchantType }>('setUserReceivablesAccount')
export const getAgentSystemData = user.signed<void, AgentSystemData>('getAgentSystemData', {
  usual: {
    invitationRegisterAmount: 0,
    invitationRegisterTotalAmount: 0,
    dayInvitationRegisterNum: 0,
  },
})
/** The whole phone number, where the user's record masks it. */
export const getMyPhone = user.signed<void, string>('getMyPhone')

interface Viewed {
  /** The owner of the card or the post. */
  seeUserId: Id
  /** The viewer; left out for a visitor. */
  userId?: Id
}

interface Ids {
  /** Joined by commas. */
  ids: string
}

/** One field at a time, or a place's four. `name` and `personalSignature` travel URI-encoded. */
interface CardEdit {
  face?: string
  name?: string
  job?: string
  company?: string
  personalSignature?: string
  email?: string
  personalUrl?: string
  otherConnection?: string
  cardBackgroundId?: number
  address?: string
  addressDetail?: string
  /** As the map gives them. */
  imNavigationLongitude?: string
  imNavigationLatitude?: string
}

const card = service('user-service/card')

/** 2: not for this viewer's eyes. */
export const seeUserCard = card.signed<Viewed, UserCard>('seeUserCard', {
  usual: {
    ...bare,
    subjectionShopId: 0,
    staffLevel: 0,
    vipLevel: 0,
    isVipExpire: 0,
    isStrangerVisible: 0,
    isHidePhoneIntermediate: 0,
    isPraise: 0,
    isCollection: 0,
    isDefaultDisplayLog: 0,
    isDefaultAlbum: 0,
    isDefaultActivity: 0,
    isCardExchangeState: -1,
  },
})
export const getUserCardInfo = card.signed<{ seeUserId: Id }, CardDetails>('getUserCardInfo')
export const editUserCard = card.signed<CardEdit>('editUserCard')
export const editPraiseUserCard = card.signed<{ type: TakeBack; beLikedUserId: Id }>('editPraiseUserCard')
export const editCollectionUserCard = card.signed<{ type: TakeBack; collectedUserId: Id }>('editCollectionUserCard')
export const addForwardNum = card.signed<{ beObjUserId: Id }>('addForwardNum')
/** Two who ask each other have exchanged; where nobody tells how it stands now, the other is asked. */
export const applyCardExchange = card.signed<{ exchangeUserId: Id }, CardExchangeState>('applyCardExchange', {
  usual: 0,
})
/** The `ids` are those of the users who asked. */
export const agreeExchangeCard = card.signed<Ids>('agreeExchangeCard')
/** The `ids` are those of the users who asked. */
export const delApplyExchangeCard = card.signed<Ids>('delApplyExchangeCard')
export const delExchangeCard = card.signed<{ exchangeUserId: Id }>('delExchangeCard')
/** How many requests are new. */
export const getCardApplyExchangeRemind = card.signed<void, number>('getCardApplyExchangeRemind')
/** The newest requests. */
export const getPendingCard = card.signed<void, PersonRow[]>('getPendingCard', uncollected)
export const getPendingCardList = card.signed<Paged, PersonRow[]>('getPendingCardList', uncollected)
export const getAlreadyExchangeCardList = card.signed<Paged, PersonRow[]>('getAlreadyExchangeCardList', {
  usual: [{ cardExchangeStatus: 1 }],
})
export const getCollectionCardList = card.signed<Paged, PersonRow[]>('getCollectionCardList', {
  usual: [{ collectionStatus: 1 }],
})
export const getCommonFriends = card.signed<{ objUserId: Id } & Paged, PersonRow[]>('getCommonFriends')
export const getJournalClassifyList = card.signed('getJournalClassifyList')

export interface NewJournal {
  /** URI-encoded. */
  content: string
  journalType: JournalType
  /** Addresses joined by commas. */
  imgs?: string
  video?: string
  /** The video's length, as 00:01:15. */
  time?: string
  address?: string
  addressName?: string
  longitude?: number | string
  latitude?: number | string
  /** The linked goods: a list of `{ type: 0, objId }` as JSON. */
  joinTypeJson?: string
}

interface NewJournalComment {
  journalId: Id
  content: string
  /** The comment that is replied to. */
  journalCommentId?: Id
  /** The person addressed. */
  callUserId?: Id
}

interface JournalReplies {
  /** Left out when the comment is gone. */
  userJournalComment?: { name: string; face: string; content: string; createTime: string }
  journalCommentReplies: JournalReply[]
}

const journal = service('user-service/journal')

const usualJournal = { imagesList: [], journalJoinVos: [] }

export const addJournal = journal.signed<NewJournal>('addJournal')
/** `seeUserId` is the author. */
export const getJournalList = journal.signed<{ seeUserId: Id } & Paged, Journal[]>('getJournalList', {
  usual: [usualJournal],
})
export const getJournalInfo = journal.signed<{ journalId: Id } & Viewed, Journal>('getJournalInfo', {
  usual: usualJournal,
})
export const delJournal = journal.signed<{ journalId: Id }>('delJournal')
export const editPraiseUserJournal = journal.signed<{ journalId: Id; type: TakeBack }>('editPraiseUserJournal')
export const getUserJournalComment = journal.signed<{ journalId: Id } & Viewed & Paged, JournalComment[]>(
  'getUserJournalComment',
  { usual: [{ commentReplys: [] }] },
)
/** `seeUserId` is the comment's author. */
export const getUserJournalCommentReplie = journal.signed<
  { seeUserId: Id; journalId: Id; journalCommentId: Id } & Paged,
  JournalReplies
>('getUserJournalCommentReplie')
export const addUserJournalComment = journal.signed<NewJournalComment>('addUserJournalComment')
/** Deletes replies as well, by their own id. */
export const delUserJournalComment = journal.signed<{ journalId: Id; journalCommentId: Id }>('delUserJournalComment')
/** Likes replies as well, by their own id. */
export const editPraiseUserJournalComment = journal.signed<{ journalCommentId: Id; type: TakeBack }>(
  'editPraiseUserJournalComment',
)

/** `key` is the phone's own name for the message: sent again, it is still the same one. */
type NewChatMessage = { receiveUserId: Id; key: string } & Pick<ChatMessage, 'messageType' | 'content'>

const im = service('user-service/im')

export const getImUserList = im.signed<Paged, Conversation[]>('getImUserList')
/** `userIds` are joined by commas. */
export const getImUserInfo = im.signed<{ userIds: string }, Person[]>('getImUserInfo')
/** Comes first: a message that is refused here isn't sent. */
export const saveImMessageReply = im.signed<NewChatMessage>('saveImMessageReply', { timeout: 10_000 })
/** `messageId`: the newest message that the user has seen. */
export const setUserMessageRead = im.signed<{ objUserId: Id; messageId: Id }>('setUserMessageRead')
export const getImMessageList = im.signed<{ objUserId: Id } & Paged, ChatMessage[]>('getImMessageList')
export const getUserQuickReplyList = im.signed<void, QuickReply[]>('getUserQuickReplyList')
export const addQuickReplyList = im.signed<{ content: string }>('addQuickReplyList')
export const editQuickReplyList = im.signed<QuickReply>('editQuickReplyList')
export const delQuickReplyList = im.signed<{ id: Id }>('delQuickReplyList')
export const setTopQuickReply = im.signed<{ id: Id }>('setTopQuickReply')

const message = service('user-service/message')

/** What is new on the messages tab; its badge shows the sum. */
export const getIndexMessageRemind = message.signed<
  void,
  { messageNum: number; trajectoryNum: number; systemNum: number }
>('getIndexMessageRemind')
/** The latest track; null before the first visitor. */
export const getUserNowTrajectory = message.signed<void, { content: string; time: string } | null>(
  'getUserNowTrajectory',
)
export const getUserTrajectoryList = message.signed<Paged, VisitorTrack[]>('getUserTrajectoryList')

type VideoKind = Pick<CardVideo, 'type'>

const video = service('user-service/video')

export const getUserVideoList = video.signed<VideoKind & Paged, UploadedVideo[]>('getUserVideoList')
/** `fileId` is the video service's id, `time` the length as 00:01:15. */
export const addUserVideo = video.signed<VideoKind & { url: string; time: string; fileId: string }>('addUserVideo')
export const delUserVideo = video.signed<{ id: Id }>('delUserVideo')
/** Puts the video on the card. */
export const setUserVideo = video.signed<VideoKind & { id: Id }>('setUserVideo')

const cameraman = service('user-service/cameraman')

/** `province` is a name, "全国" for all; `title` the name that is shown. */
export const getCameramanUserList = cameraman.signed<
  { province: string; key?: string } & Paged,
  { userId: number; face: string; title: string; province: string; city: string; personalSignature?: string }[]
>('getCameramanUserList')
/** `userId` is the viewer. */
export const seeCameramanInfo = cameraman.signed<{ cameramanUserId: Id; userId?: Id }, PhotographerCard>(
  'seeCameramanInfo',
)
/** Charges the points that a chat costs. 6666: too few. */
export const isContactCameramanUser = cameraman.signed<{ cameramanUserId: Id }, { deductionIntegral: number }>(
  'isContactCameramanUser',
)

const interestLabel = service('user-service/interestLabel')

/** 0 until labels have been chosen. */
export const getUserInterestLabelStatus = interestLabel.signed<void, Switch>('getUserInterestLabelStatus')
export const getInterestLabelList = interestLabel.signed<void, InterestLabel[]>('getInterestLabelList')
export const saveUserInterestLabel = interestLabel.signed<Ids>('saveUserInterestLabel')

const wallet = service('user-service/wallet')

/** With the `key` of a withdrawal it tells what became of that one. */
export const getMyWalletInfo = wallet.signed<{ key?: string } | void, WalletInfo>('getMyWalletInfo', {
  usual: {
    totalAmount: 0,
    invitationRegisterAmount: 0,
    shopAmount: 0,
    employeeCommissionAmount: 0,
    toBeSettledAmount: 0,
  },
})
/** `type`: 0 all, 1 credited, 2 pending. */
export const getUserTransactionRecordList = wallet.signed<{ type: 0 | 1 | 2 } & Paged, WalletRecord[]>(
  'getUserTransactionRecordList',
)
/** `amount` as typed, in yuan. With its `key` one that comes again, because its answer was lost, is known. */
export const applyWithdrawal = wallet.signed<{ account: MerchantType; amount: string; key?: string }>('applyWithdrawal')

const integral = service('user-service/integral')

export const getIntegralInfo = integral.signed<void, IntegralInfo>('getIntegralInfo', { usual: { integral: 0 } })
/** Signs in for the day and answers the points earned. */
export const integralSingin = integral.signed<void, number>('integralSingin')

const cardBackground = service('user-service/common')

export const getCardBackgroundList = cardBackground.unsigned<void, CardBackground[]>('getCardBackgroundList')
/** For the card's posters. */
export const getCardTemplateBackgroundList = cardBackground.unsigned<void, CardBackground[]>(
  'getCardTemplateBackgroundList',
)

interface UserComplaint {
  beComplainedUserId: Id
  complaintTypeId: Id
  content: string
  /** Addresses joined by commas. */
  imgs: string
}

const complaint = service('user-service/complaint')

export const getUserComplaintList = complaint.signed<void, ComplaintReason[]>('getUserComplaintList')
export const complaintUser = complaint.signed<UserComplaint>('complaintUser')
