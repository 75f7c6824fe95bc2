import type { Yuan } from '@/lib/money'
import type { Switch } from './user'

/**
 * 1 finding sponsors, 2 planning an event, 3 live photos, 4 retouching, 5 running a private community, 6 equipment.
 */
export type DispatchDemandType = 1 | 2 | 3 | 4 | 5 | 6

/** 0 open, 1 a provider was chosen, 2 closed by the publisher, 3 ended without a provider. */
export type DispatchBusinessStatus = 0 | 1 | 2 | 3

/** 0 running, 1 ended, 2 cancelled. */
export type DispatchEndStatus = 0 | 1 | 2

interface DemandBasics {
  title: string
  describeContent: string
  provinceName: string
  cityName: string
  address: string
  /** As 2023-08-20 09:30:00. */
  startTime: string
  endTime: string
}

/** What the publisher fills in, with numbers as typed or picked. */
export interface DispatchForm extends DemandBasics {
  demandType: DispatchDemandType | `${DispatchDemandType}`
  budgetStart: number | string
  budgetEnd: number | string
  seatNum: number | string
}

/** A wanted service that providers may enrol for. Nothing but its id is always told. */
export interface DispatchDemand extends DemandBasics {
  id: number
  userId?: number
  demandType?: DispatchDemandType
  demandTypeName?: string
  budgetStart?: Yuan
  budgetEnd?: Yuan
  /** How many people are wanted, 1 to 5. */
  seatNum?: number
  businessStatus?: DispatchBusinessStatus
  endStatus?: DispatchEndStatus
  /** Whether the viewer has enrolled. */
  isEnroll?: Switch
  enrollNum?: number
  enrollUserFaceList: string[]
  browseNum?: number
  demandNumber?: string
  createTime?: string
  /** The publisher. */
  dispatchUserInfo?: { face: string; name: string }
}

export interface HotCity {
  provinceName: string
  cityName: string
}

interface Offer {
  /** What the provider is good at. */
  great: string
  caseContent: string
  /** Addresses joined by ","; may be empty. */
  caseImg: string
  quotationAmount: Yuan
  recommendReason: string
}

/** What a provider offers for one type of demand. */
export interface OrderTakingCase extends Offer {
  id: number
  demandType: DispatchDemandType
  demandTypeName: string
}

/** 0 enrolled, 1 chosen, 2 cancelled, 3 completed. */
export type OrderTakingStatus = 0 | 1 | 2 | 3

/** A provider's enrolment for a demand, with the offer for its type. */
export interface OrderTaking extends Offer {
  id: number
  dispatchId: number
  /** The provider. */
  userId: number
  userName: string
  face: string
  /** Deals closed so far. */
  turnover: number
  status: OrderTakingStatus
}

/** A row of the provider's own enrolments. */
export interface EnrolledDemand {
  dispatchId: number
  status: OrderTakingStatus
  face: string
  title: string
  describeContent: string
  demandTypeName?: string
  budgetStart?: Yuan
  budgetEnd?: Yuan
  seatNum?: number
  cityName: string
  startTime: string
  endTime: string
}
