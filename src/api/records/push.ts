/** What a push message carries along. */
export interface PushPayload {
  title?: string
  body?: string
  /** The page that a tap opens, 0 to 19; 7 also slides in the banner. */
  jumpType?: number | string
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
