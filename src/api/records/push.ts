/** What a notice is about: a tap on it opens the page for that. */
export enum JumpType {
  systemMessages,
  heldBack,
  demand,
  course,
  circleDemands,
  applications,
  circle,
  /** Also slides in the banner. */
  chat,
  exchanges,
  demandOnComputer,
  connections,
  soldOrder,
  boughtOrder,
  membership,
  wallet,
  live,
  liveNotice,
  activity,
  dispatch,
  dispatchTask,
}

/** What a push message carries along. */
export interface PushPayload {
  title?: string
  body?: string
  /** Some of them arrive as text. */
  jumpType?: JumpType | string
  cover?: string
  userName?: string
  demandId?: number
  courseId?: number
  circleId?: number
  orderId?: number
  liveId?: number
  liveNoticeId?: number
  activityId?: number
  dispatchId?: number
}
