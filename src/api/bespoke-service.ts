import { service } from './service'
import type { Paged, Viewer } from './records/common'
import type {
  DispatchBusinessStatus,
  DispatchDemand,
  DispatchDemandType,
  DispatchEndStatus,
  DispatchForm,
  EnrolledDemand,
  HotCity,
  OrderTaking,
  OrderTakingCase,
  OrderTakingStatus,
} from './records/dispatch'
import type { Yuan } from '@/lib/money'
import type { Id } from './records/user'

interface HallFilter {
  endStatus: DispatchEndStatus
  /** 0: every type. */
  demandType: 0 | DispatchDemandType
  cityName?: string
  key?: string
}

const dispatch = service('bespoke-service/dispatch')

const usualDemand = {
  title: '',
  describeContent: '',
  provinceName: '',
  cityName: '',
  address: '',
  startTime: '',
  endTime: '',
  enrollUserFaceList: [],
} as const

/** Everybody's demands. */
export const getDispatchList = dispatch.signed<HallFilter & Paged, DispatchDemand[]>('getDispatchList', {
  usual: [usualDemand],
})
/** `status`: -1 for all. */
export const getMyDispatchList = dispatch.signed<{ status: -1 | DispatchBusinessStatus } & Paged, DispatchDemand[]>(
  'getMyDispatchList',
  { usual: [usualDemand] },
)
export const getDispatchInfo = dispatch.signed<Viewer & { id: Id }, DispatchDemand>('getDispatchInfo', {
  usual: usualDemand,
})
export const addDispatch = dispatch.signed<DispatchForm>('addDispatch')
export const editDispatch = dispatch.signed<{ id: Id } & DispatchForm>('editDispatch')
export const closeDispatch = dispatch.signed<{ id: Id }>('closeDispatch')
export const delDispatch = dispatch.signed<{ id: Id }>('delDispatch')
export const getHotCityList = dispatch.signed<void, HotCity[]>('getHotCityList')

/** One provider's enrolment for the demand `dispatchId`. */
interface Applicant {
  id: Id
  dispatchId: Id
}

const orderTaking = service('bespoke-service/orderTaking')

/**
 * `id` is the demand's. 4444: no offer for its type yet; 2222: a membership or an enterprise merchant is needed;
 * 3333: not certified.
 */
export const orderTakingEnroll = orderTaking.signed<{ id: Id }>('orderTakingEnroll')
/** `status`: -1 for all. */
export const getMyOrderTakingList = orderTaking.signed<{ status: -1 | OrderTakingStatus } & Paged, EnrolledDemand[]>(
  'getMyOrderTakingList',
  { usual: [{ startTime: '', endTime: '' }] },
)
/** `id` is the demand's. */
export const getDispatchOrderTakingList = orderTaking.signed<{ id: Id } & Paged, OrderTaking[]>(
  'getDispatchOrderTakingList',
  { usual: [{ caseImg: '' }] },
)
/** The publisher takes this provider, at the price that the page has shown. */
export const orderTakUse = orderTaking.signed<Applicant & { quotationAmount: Yuan }>('use')
/** The publisher turns this provider down. */
export const eliminate = orderTaking.signed<Applicant>('eliminate')

interface CaseForm {
  id?: Id
  demandType: DispatchDemandType
  great: string
  caseContent: string
  caseImg: string
  recommendReason: string
  /** As typed. */
  quotationAmount: number | string
}

const orderTakingCase = service('bespoke-service/orderTakingCase')

export const getUserOrderTakingCaseInfoList = orderTakingCase.signed<void, OrderTakingCase[]>(
  'getUserOrderTakingCaseInfoList',
  { usual: [{ caseImg: '' }] },
)
export const saveUserOrderTakingCaseInfo = orderTakingCase.signed<CaseForm>('saveUserOrderTakingCaseInfo')
