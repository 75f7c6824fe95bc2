import { service } from './service'
import type {
  Circle,
  CircleAppreciateInfo,
  CircleAppreciateRecord,
  CircleChart,
  CircleDayFigures,
  CircleFeedItem,
  CircleJoinType,
  CircleMemberType,
  CircleListItem,
  CirclePromotion,
  CirclePromotionOrder,
  CircleSwitches,
  JoinAttribute,
  JoinCardCircleInfo,
  LedCircleRow,
} from './records/circle'
import type { CircleApplication, CircleContactItem, CircleMemberItem } from './records/circleMembers'
import type { CircleMessage, CircleShopCard, LuckDrawWinner } from './records/circleMessage'
import type { ComplaintReason, Paged, TakeBack, Viewer } from './records/common'
import type { Course, CourseChargeType, CourseComment, CourseListItem } from './records/course'
import type { Demand, DemandComment, ListedDemand } from './records/demand'
import type { JournalReply } from './records/journal'
import type { LiveNotice } from './records/live'
import type { Person } from './records/people'
import type { Id, Switch } from './records/user'

// Lists of ids and of pictures are sent as one text, joined by ",".

interface InCircle {
  circleId: Id
}

interface CirclePage extends InCircle, Paged {}

interface CircleSearch extends CirclePage {
  /** Part of a name. */
  key?: string
}

interface JoinRule {
  joinType: CircleJoinType
  /** In yuan, as typed; with `joinType` 4. */
  joinMoney?: number | string
  /** What the inviter earns of it; 0 for nothing. */
  percentMoney?: number | string
}

interface CircleTexts {
  title: string
  circleIntroduce: string
}

interface CircleChanges extends CircleTexts, JoinRule, CircleSwitches {
  /** Becomes the `cover`. */
  headImage: string
  isCommission: Switch
}

const circle = service('circle-service/circle')

export const createCardCircle = circle.signed<CircleTexts & JoinRule>('createCardCircle')
export const getCircleDetails = circle.signed<InCircle, Circle>('getCircleDetails', {
  usual: { shopId: 0, demandNum: 0, courseNum: 0, seeNum: 0, joinNum: 0 },
})
/** Takes what changes, and one switch at a time. */
export const editCircle = circle.signed<InCircle & Partial<CircleChanges>>('editCircle')
/**
 * A member leaves; the owner dissolves the community. `memberType` is the role that the user was asked about, and
 * `isPaidBack` says that they were promised their money. 2: it no longer comes back.
 */
export const signOutCircle = circle.signed<InCircle & { memberType?: CircleMemberType; isPaidBack?: boolean }>(
  'signOutCircle',
)
/** 1: refused. */
export const transferCircleGroupLeader = circle.signed<InCircle & { groupLeaderUserId: Id }>(
  'transferCircleGroupLeader',
)
/** `userId` is the viewer, `shareUserId` the inviter. 6666: too few points to look. */
export const getJoinCardCircleInfo = circle.signed<
  InCircle & { userId?: Id; shareUserId?: Id; luckDrawId?: Id },
  JoinCardCircleInfo
>('getJoinCardCircleInfo', { usual: { joinOvertIds: [], freeCourseList: [], courseList: [] } })
/** `importUserId` is the inviter, `content` the URI-encoded reason where joining is reviewed. 3: it is missing. */
export const applyJoinCircle = circle.signed<
  InCircle & { importUserId?: Id; liveId?: Id; luckDrawId?: Id; content?: string }
>('applyJoinCircle')
export const getJoinAttributeList = circle.signed<InCircle, JoinAttribute[]>('getJoinAttributeList')
/** `items`: JSON text of the fields' names. */
export const addJoinAttributeList = circle.signed<InCircle & { items: string }>('addJoinAttributeList')
/** `items`: as for `addJoinAttributeList`. */
export const editJoinAttributeList = circle.signed<InCircle & { items: string }>('editJoinAttributeList')
/** `items`: JSON text of an object from a field's name to its URI-encoded answer. */
export const addJoinAttributeInfo = circle.signed<InCircle & { items: string }>('addJoinAttributeInfo')
export const getJoinAttributeInfo = circle.signed<
  InCircle & { respondentId: Id },
  { attributeName: string; attributeValue: string }[]
>('getJoinAttributeInfo')
/** `type`: 0 pending, 1 answered. */
export const getCircleApplyList = circle.signed<CirclePage & { type: 0 | 1 }, CircleApplication[]>('getCircleApplyList')
/** `type`: 0 agree, 1 refuse; `ids`: the applicants. Code 1: refused. */
export const examineCircleApply = circle.signed<InCircle & { type: 0 | 1; ids: string }>('examineCircleApply')
/** `type`: 0 as a member sees them, 1 as the owner and the managers do, 2 who could become a manager. */
export const getCircleUserList = circle.signed<CircleSearch & { type: 0 | 1 | 2 }, CircleMemberItem[]>(
  'getCircleUserList',
)
/** Removes members from the community, whatever its name says. */
export const delCourseUser = circle.signed<InCircle & { ids: string }>('delCourseUser')
/** `userId` is the owner, `beSetUserId` the member. */
export const setCircleUserLabel = circle.signed<InCircle & { userId: Id; beSetUserId: Id; label: string }>(
  'setCircleUserLabel',
)
export const getCircleAdminUserList = circle.signed<InCircle, Person[]>('getCircleAdminUserList')
export const setAdministrators = circle.signed<InCircle & { adminUserIds: string }>('setAdministrators')
export const relieveAdministrators = circle.signed<InCircle & { adminUserIds: string }>('relieveAdministrators')
/** Any code but 0: not a member. */
export const circleScanSignin = circle.signed<
  InCircle & { scanUserId: Id },
  { face: string; name: string; phone: string }
>('circleScanSignin')
export const getMyCircleList = circle.signed<Paged & { title?: string }, CircleListItem[]>('getMyCircleList', {
  usual: [{ memberNum: 0, headImgs: [] }],
})
/** The same call: it mixes in adverts when `lastAdvertId` is sent, be it empty. */
export const getMyCircleFeed = circle.signed<Paged & { lastAdvertId?: Id; title?: string }, CircleFeedItem[]>(
  'getMyCircleList',
  { usual: [{ dataType: 0, memberNum: 0, headImgs: [] }] },
)
/** `lastAdvertId`: from the second page on. */
export const getRecommendCircleNewList = circle.signed<Paged & { lastAdvertId?: Id }, CircleFeedItem[]>(
  'getRecommendCircleNewList',
  { usual: [{ dataType: 0 }] },
)
export const getRecommendCircleList = circle.signed<void, CircleListItem[]>('getRecommendCircleList')
export const searchCardCircleList = circle.signed<Paged & { title: string }, CircleListItem[]>('searchCardCircleList')
export const getObjUserCreateCircleList = circle.signed<Paged & { objUserId: Id }, CircleListItem[]>(
  'getObjUserCreateCircleList',
)
export const getMyLeaderCircleList = circle.signed<Paged, LedCircleRow[]>('getMyLeaderCircleList')
/** `type`: 0 running, 1 ended. */
export const getMyExtensionCircleList = circle.signed<Paged & { type: 0 | 1 }, CirclePromotion[]>(
  'getMyExtensionCircleList',
  { usual: [{ seeNum: 0, joinNum: 0 }] },
)
/** `id` is the package, or 0 with a `time` of one's own in minutes. 6666: too few points. */
export const useIntegralExtensionCircle = circle.signed<
  InCircle & { extensionRegion: string; id: Id; time?: number | string }
>('useIntegralExtensionCircle')
export const getIntegralExtensionCircleOrderInfo = circle.signed<{ orderId: Id }, CirclePromotionOrder>(
  'getIntegralExtensionCircleOrderInfo',
)
/** Whom the user could bring in. 2222: not allowed. */
export const getMyContactsList = circle.signed<CircleSearch, CircleContactItem[]>('getMyContactsList')
/** Answers a text for the user. 2222: not allowed. */
export const pullMyContactsListJoinCircle = circle.signed<InCircle & { ids: string }, string>(
  'pullMyContactsListJoinCircle',
)
/** The last row is the viewer's own and alone has a `rank`. */
export const getCircleInvitationList = circle.signed<
  InCircle & { userId: Id },
  { face: string; userName: string; importUserNum: number; rank?: number }[]
>('getCircleInvitationList')
/** A page of fewer than 20 rows is the last, here and in the two lists below. */
export const getAllInviteRankList = circle.signed<CircleSearch, (Person & { job: string; importUserNum: number })[]>(
  'getAllInviteRankList',
)
/** `importUserName` invited the person of the row. */
export const getCirUserInviteRelationList = circle.signed<
  CircleSearch,
  { face: string; name: string; job: string; importUserName: string }[]
>('getCirUserInviteRelationList')
export const getUserAllInviteList = circle.signed<
  CirclePage & { importUserId: Id },
  { face: string; name: string; job: string }[]
>('getUserAllInviteList')

interface OneDemand {
  demandId: Id
}

interface DemandInCircle extends OneDemand, InCircle {}

const demand = service('circle-service/demand')

export const getCircleDemandList = demand.signed<
  CirclePage,
  { circleDemandList: ListedDemand[]; liveNotice?: LiveNotice | null }
>('getCircleDemandListNew')
/** `userId` is the viewer as well. */
export const getCircleDemandInfo = demand.signed<
  OneDemand & { userId?: Id } & Viewer,
  Demand & { isJoinCircle: Switch }
>('getCircleDemandInfo', { usual: { cardCollectionStatus: 0 } })
/**
 * `content` is URI-encoded, `joinTypeJson` the JSON text of the linked goods, each as `{ type: 0, objId }`.
 * Answers the points spent. 6666: too few.
 */
export const addCircleDemand = demand.signed<
  InCircle & { title: string; content: string; imgs?: string; joinTypeJson: string },
  { integral: number }
>('addCircleDemand')
export const delDemand = demand.signed<DemandInCircle>('delDemand')
export const editPraiseDemand = demand.signed<OneDemand & { type: TakeBack }>('editPraiseDemand')
export const setTopDemand = demand.signed<DemandInCircle>('setTopDemand')
export const cancelTopDemand = demand.signed<DemandInCircle>('cancelTopDemand')
/** Lasting, unlike `setTopDemand`. */
export const setDemandFixedTop = demand.signed<DemandInCircle>('setDemandFixedTop')
export const cancelDemandFixedTop = demand.signed<DemandInCircle>('cancelDemandFixedTop')
/** Shows the demand to outsiders, on the community's join page. */
export const setDemandJoinOvert = demand.signed<DemandInCircle>('setDemandJoinOvert')
export const canceDemandJoinOvert = demand.signed<DemandInCircle>('canceDemandJoinOvert')
/** Beyond the community. */
export const broadcastTopicToOfficial = demand.signed<DemandInCircle>('broadcastTopicToOfficial')
/** `userId` is the viewer. */
export const getDemandCommentList = demand.signed<OneDemand & Paged & { userId?: Id }, DemandComment[]>(
  'getDemandCommentList',
)
/** The comment itself comes with each page of its replies, unless it is gone. */
export const getDemandCommentReplie = demand.signed<
  OneDemand & Paged & { demandCommentId: Id },
  { circleDemandCommentListVo: DemandComment | undefined; demandCommentReplies: JournalReply[] }
>('getDemandCommentReplie')
/**
 * A reply names its comment, and `callUserId` when it answers a person. `content` is URI-encoded by the demand's page,
 * but for a reply to a comment alone, and plain from the page of replies.
 */
export const addDemandComment = demand.signed<OneDemand & { content: string; demandCommentId?: Id; callUserId?: Id }>(
  'addDemandComment',
)
/** Replies count as comments, here and for likes. */
export const delDemandComment = demand.signed<OneDemand & { demandCommentId: Id }>('delDemandComment')
export const editPraiseDemandComment = demand.signed<{ demandCommentId: Id; type: TakeBack }>('editPraiseDemandComment')

interface OneCourse {
  courseId: Id
}

interface CourseDraft extends InCircle {
  title: string
  describe: string
  cover: string
  chargeType: CourseChargeType
  /** In yuan, as typed; unless the course is free. */
  chargeMoney?: number | string
  /** JSON text of the `CourseNode`s. */
  courseNodes: string
}

const course = service('circle-service/course')

export const getCircleCourseList = course.signed<CirclePage, CourseListItem[]>('getCircleCourseList')
export const getCourseInfo = course.signed<OneCourse, Course>('getCourseInfo')
export const addCourse = course.signed<CourseDraft>('addCourse')
export const editCourse = course.signed<OneCourse & CourseDraft>('editCourse')
export const delCourse = course.signed<OneCourse>('delCourse')
/** Recommends the course. */
export const setExtensionCourse = course.signed<OneCourse>('setExtensionCourse')
export const cancelExtensionCourse = course.signed<OneCourse>('cancelExtensionCourse')
export const getCourseCommentList = course.signed<OneCourse & Paged, CourseComment[]>('getCourseCommentList')
/** `callUserId`: the person answered. */
export const addCourseComment = course.signed<OneCourse & { content: string; callUserId?: Id }>('addCourseComment')
export const delCourseComment = course.signed<OneCourse & { courseCommentId: Id }>('delCourseComment')
/** The faces of those who tipped. */
export const getCourseRewardFaceUserList = course.signed<OneCourse, string[]>('getCourseRewardFaceUserList')
export const getMyPurchaseCourseList = course.signed<Paged, CourseListItem[]>('getMyPurchaseCourseList')

const message = service('circle-service/message')

/** Newest first. `beforeId` asks for those just before this one, whatever the page; not every backend knows it. */
export const getCircleMessageList = message.signed<CirclePage & { beforeId?: Id }, CircleMessage[]>(
  'getCircleMessageList',
)
/**
 * `content`: the text, the file's address, or for a shop card the JSON text of `{ userId, shopId }`; `time`: the
 * seconds of a voice message or a video. `key` is the phone's own name for the message: sent again, it is still the
 * same one. Answers the new message's id. Code 1: a shop card was refused.
 */
export const sendCircleMessage = message.signed<
  InCircle & { type: 0 | 1 | 2 | 4 | 5; content: string; time?: number; key?: string },
  number
>('sendCircleMessage')
export const delCircleMessage = message.signed<InCircle & { messageId: Id }>('delCircleMessage')
/** `circleId` is where the message goes. */
export const transmitCircleMessage = message.signed<InCircle & { messageId: Id }>('transmitCircleMessage')
export const getMessageShopInfo = message.signed<InCircle & { shopId: Id }, CircleShopCard>('getMessageShopInfo')

const signin = service('circle-service/signin')

export const saveCircleUserSignin = signin.signed<InCircle>('saveCircleUserSignin')
/** The user's own in one month; `time`: a day of it, followed by " 00:00:00". */
export const getCircleUserSigninList = signin.signed<InCircle & { time: string }, { signinTime: string }[]>(
  'getCircleUserSigninList',
)
/** The user's own. */
export const getUserSigninList = signin.signed<CirclePage, { signinTime: string }[]>('getUserSigninList')
/**
 * All members', for the owner and the managers; from one day to another, as in 2024-01-01. `signinTime` is a member's
 * latest, as in 2024-03-05 08:30:00, and `num` tells how many there are.
 */
export const getCircleGroupSigninList = signin.signed<
  CirclePage & { startTime: string; endTime: string },
  (Person & { signinTime: string; num: number })[]
>('getCircleGroupSigninList')

const statistics = service('circle-service/circlestatisticsdata')

/** `daysData` is today. */
export const getLatelyTwoDaysTatolData = statistics.signed<
  InCircle,
  { daysData: CircleDayFigures; yesterday: CircleDayFigures }
>('getLatelyTwoDaysTatolData')
/**
 * `dataType`: 1 new members, 2 members who left, 3 interacting, 4 active, 5 new demands. `timeType`: 1 the last
 * 7 days, 2 the last 30, 3 from `startTime` to `endTime`, as in 2024-01-01 00:00:00 and 2024-01-31 23:59:59.
 */
export const getChartData = statistics.signed<
  InCircle & { dataType: 1 | 2 | 3 | 4 | 5; timeType: 1 | 2 | 3; startTime?: string; endTime?: string },
  CircleChart
>('getChartData', { usual: { categories: [] } })
/** The top ten; `dataType`: 1 provinces, 2 cities, 3 districts. `percentage` has its sign. */
export const getRegionPeopleNumRanking = statistics.signed<
  InCircle & { dataType: 1 | 2 | 3 },
  { title: string; peopleNum: number; percentage: string }[]
>('getRegionPeopleNumRanking')

const appreciate = service('circle-service/circleAppreciate')

export const getCricleAppreciateInfo = appreciate.signed<InCircle, CircleAppreciateInfo>('getCricleAppreciateInfo')
export const getCircleAppreciateList = appreciate.signed<InCircle, CircleAppreciateRecord[]>('getCircleAppreciateList')

const complaint = service('circle-service/complaint')

export const getCircleComplaintTypeList = complaint.signed<void, ComplaintReason[]>('getCircleComplaintTypeList')
export const complaintCircle = complaint.signed<InCircle & { complaintTypeId: Id; content: string; imgs: string }>(
  'complaintCircle',
)

const luckDraw = service('circle-service/luckDraw')

export const getLuckDrawFaceList = luckDraw.signed<InCircle, { face: string }[]>('getLuckDrawFaceList')
/** `ranking`: the prize; `winNumber`: 30 at most; `type`: 0 leaves out who won in the last 24 hours, 1 doesn't. */
export const circleLuckDraw = luckDraw.signed<
  InCircle & { ranking: string; winNumber: number | string; type: 0 | 1 },
  LuckDrawWinner[]
>('circleLuckDraw')

/** Has no caller: providers enrol through the bespoke service's call of this name. */
export const orderTakingEnroll = service('circle-service/orderTaking').signed('orderTakingEnroll')
