import type { DispatchDemand, OrderTakingStatus } from '@/api/records/dispatch'
import { JumpType } from '@/api/records/push'
import type { Id } from '@/api/records/user'
import { toYuan } from '@/lib/money'
import { plain } from '../changes'
import { tellUser } from '../common-service/systemMessages'
import { deadline } from '../deadlines'
import { marks } from '../marks'
import { only, Refusal } from '../reply'
import { dateTime, dayOf } from '../time'
import { whenClosed } from '../user-service/closing'
import { users, type User } from '../user-service/users'
import { now, table } from '../world'
import { typeName, type demandIn } from './dispatchForm'

interface Dispatch extends ReturnType<typeof demandIn> {
  id: number
  userId: number
  createTime: number
  isClosed: boolean
  /** Only those who had enrolled still find it. */
  isDeleted: boolean
}

interface Enrolment {
  id: number
  dispatchId: number
  /** The provider. */
  userId: number
  /** What was offered at that moment. */
  offerId: number
  status: OrderTakingStatus
}

/** Services that somebody wants, and providers enrol for. */
export const dispatches = table<Dispatch, Exclude<keyof Dispatch, 'isClosed' | 'isDeleted'>>(
  'dispatches',
  '该需求已被删除',
  { isClosed: false, isDeleted: false },
)
export const enrolments = table<Enrolment, 'dispatchId' | 'userId' | 'offerId'>('dispatchEnrolments', '该报名已取消', {
  status: 0,
})
export const views = marks('dispatchViews')

/** The user's own demand. */
export function ownDispatch(user: User, id: Id) {
  const dispatch = dispatches.existing(id)
  if (dispatch.userId !== user.id) throw new Refusal('只能管理自己发布的需求')
  if (dispatch.isDeleted) throw new Refusal('该需求已被删除')
  return dispatch
}

export const enrolmentsFor = ({ id }: { id: number }) => enrolments.where('dispatchId', id)

const isAdopted = ({ status }: Enrolment) => status === 1 || status === 3

/** Where a demand stands: for its publisher, and in the hall. */
export function stateOf(dispatch: Dispatch): Pick<Required<DispatchDemand>, 'businessStatus' | 'endStatus'> {
  const { seatNum, endTime, isClosed } = plain(dispatch)
  const adopted = enrolmentsFor(dispatch).map(plain).filter(isAdopted).length
  const isOver = endTime <= now()
  if (adopted) return { businessStatus: 1, endStatus: isClosed || isOver || adopted >= seatNum ? 1 : 0 }
  if (isClosed) return { businessStatus: 2, endStatus: 2 }
  return isOver ? { businessStatus: 3, endStatus: 1 } : { businessStatus: 0, endStatus: 0 }
}

/** Providers hear of whatever becomes of their enrolment; a tap shows the demand. */
export function tellProvider({ userId, dispatchId }: Enrolment, title: string) {
  const { title: message } = dispatches.existing(dispatchId)
  const jumpUrl = `/pages/dispatchOrder/dispatchDetail?id=${dispatchId}`
  tellUser(userId, { title, message, jumpUrl }, { jumpType: JumpType.dispatch, dispatchId })
}

/** Nothing comes of an enrolment: the demand goes to others, or was called off. */
export function turnDown(enrolment: Enrolment, isCalledOff = false) {
  enrolment.status = 2
  tellProvider(enrolment, isCalledOff ? '您报名的任务已取消' : '您的报名未被选中')
}

/** After each change of a demand: what it means for those who have enrolled that it is full, closed or over. */
export function settle(dispatch: Dispatch) {
  const enrolled = enrolmentsFor(dispatch)
  const { endStatus, businessStatus } = stateOf(dispatch)
  if (endStatus)
    enrolled.filter(({ status }) => status === 0).forEach((enrolment) => turnDown(enrolment, businessStatus === 2))
  if (dispatch.endTime <= now()) enrolled.filter(isAdopted).forEach((enrolment) => (enrolment.status = 3))
}

const ending = deadline('dispatchEnds', dispatches, settle)
/** Its publisher may move the end. */
export const awaitEnd = (dispatch: Dispatch) => ending.set(dispatch, dispatch.endTime)

export function close(dispatch: Dispatch) {
  dispatch.isClosed = true
  settle(dispatch)
}

/** Nobody is there any more to choose, to wait for those who were chosen, or to come: that place is open again. */
whenClosed(({ id }) => {
  for (const dispatch of dispatches.where('userId', id).filter(({ endTime }) => endTime > now())) {
    dispatch.isClosed = true
    enrolmentsFor(dispatch)
      .filter(({ status }) => status < 2)
      .forEach((enrolment) => turnDown(enrolment, true))
  }
  for (const enrolment of enrolments.where('userId', id).filter(({ status }) => status < 2)) {
    enrolments.remove(enrolment)
    if (!enrolment.status) continue
    const { id: dispatchId, userId, title: message } = dispatches.existing(enrolment.dispatchId)
    const told = {
      title: '您选中的服务商已注销账号',
      message,
      jumpUrl: `/pages/dispatchOrder/taskDetail?id=${dispatchId}`,
    }
    tellUser(userId, told, { jumpType: JumpType.dispatchTask, dispatchId })
  }
})

/** How many jobs a provider has done. */
export const turnoverOf = (userId: number) =>
  enrolments.where('userId', userId).filter(({ status }) => status === 3).length

/** A demand as this viewer gets it. */
export function shownDispatch(dispatch: Dispatch, viewer?: User): Required<DispatchDemand> {
  const providers = enrolmentsFor(dispatch).map(({ userId }) => userId)
  return {
    ...only(dispatch, 'id', 'userId', 'demandType', 'title', 'describeContent', 'seatNum'),
    ...only(dispatch, 'provinceName', 'cityName', 'address'),
    ...stateOf(dispatch),
    demandTypeName: typeName(dispatch),
    budgetStart: toYuan(dispatch.budgetStart),
    budgetEnd: toYuan(dispatch.budgetEnd),
    startTime: dateTime(dispatch.startTime),
    endTime: dateTime(dispatch.endTime),
    createTime: dateTime(dispatch.createTime),
    demandNumber: `PD${dayOf(dispatch.createTime).replaceAll('-', '')}${dispatch.id}`,
    isEnroll: viewer && providers.includes(viewer.id) ? 1 : 0,
    enrollNum: providers.length,
    enrollUserFaceList: providers.map((userId) => users.existing(userId).face),
    browseNum: views.count(dispatch),
    dispatchUserInfo: only(users.existing(dispatch.userId), 'face', 'name'),
  }
}
