/*
 * Answers the calls with which demands are found, read, published, edited, closed and deleted.
 * Each handler checks its fields, fetches the demand, through `ownDispatch` where only its
 * publisher may act, and leaves state and display to `stateOf` and `shownDispatch`. Whether a
 * demand has ended is asked of `stateOf` at each call. Whatever sets new times must call
 * `awaitEnd` afterwards.
 */
import {
  addDispatch,
  closeDispatch,
  delDispatch,
  editDispatch,
  getDispatchInfo,
  getDispatchList,
  getHotCityList,
  getMyDispatchList,
} from '@/api/bespoke-service'
import type { Id } from '@/api/records/user'
import { answer, answerUser } from '../call'
import { plain } from '../changes'
import { checked, is } from '../checks'
import { certificationOf } from '../pay-service/merchants'
import { regionIn } from '../regions'
import { page, Refusal } from '../reply'
import { readsLike } from '../sentBefore'
import type { User } from '../user-service/users'
import { now } from '../world'
import {
  awaitEnd,
  close,
  dispatches,
  enrolmentsFor,
  ownDispatch,
  settle,
  shownDispatch,
  stateOf,
  tellProvider,
  views,
} from './dispatches'
import { demandIn } from './dispatchForm'

answer(getDispatchList, ({ toPage, ...fields }, viewer) => {
  const filter = checked(fields, {
    endStatus: is.oneOf([0, 1, 2]),
    demandType: is.oneOf([0, 1, 2, 3, 4, 5, 6]),
    cityName: is.optional(is.text('城市', 50)),
    key: is.optional(is.text('关键词', 100)),
  })
  const { demandType, cityName, key } = filter
  const found = dispatches.rows.filter((dispatch) => {
    const { isDeleted, title, describeContent, ...told } = plain(dispatch)
    // A `demandType` of 0 lets all types through. The bare return counts as false, so the demand
    // is dropped.
    if (isDeleted || (demandType && told.demandType !== demandType) || (cityName && told.cityName !== cityName)) return
    return (title.includes(key) || describeContent.includes(key)) && stateOf(dispatch).endStatus === filter.endStatus
  })
  return page(found.reverse(), toPage, (dispatch) => shownDispatch(dispatch, viewer))
})

answerUser(getMyDispatchList, ({ toPage, ...fields }, user) => {
  const { status } = checked(fields, { status: is.oneOf([-1, 0, 1, 2, 3]) })
  // A status of -1 stands for all of them.
  const own = dispatches
    .where('userId', user.id)
    .filter((dispatch) => !dispatch.isDeleted && (status < 0 || stateOf(dispatch).businessStatus === status))
  return page(own.reverse(), toPage, (dispatch) => shownDispatch(dispatch, user))
})

answer(getDispatchInfo, ({ id }, viewer) => {
  const dispatch = dispatches.existing(id)
  const shown = shownDispatch(dispatch, viewer)
  // Whoever enrolled can still read a deleted demand, which is why `shown` is worked out first.
  if (dispatch.isDeleted && !shown.isEnroll) throw new Refusal('该需求已被删除')
  // The page loads again whenever it is shown. Guests have no name to tell them by.
  if (!viewer) views.addStrangers(dispatch, 1)
  else if (viewer.id !== dispatch.userId) views.add(dispatch, viewer)
  // Counted again after the view was added, so that the number includes this visit.
  return { ...shown, browseNum: views.count(dispatch) }
})

const cities = ['北京市', '上海市', '广州市', '深圳市', '杭州市', '成都市', '南京市', '武汉市', '西安市']
answer(getHotCityList, () => cities.map((cityName) => ({ cityName, provinceName: regionIn(cityName, 1)!.label })))

answerUser(addDispatch, (fields, user) => {
  if (certificationOf(user) !== 2) throw new Refusal('请先进行实名认证', 3333)
  const demand = demandIn(fields)
  // Somebody whose answer was lost sends it once more.
  const isKnown = dispatches
    .where('userId', user.id)
    .some((other) => readsLike(other, demand) && !stateOf(other).endStatus)
  if (!isKnown) awaitEnd(dispatches.add({ ...demand, userId: user.id, createTime: now() }))
})

/**
 * Editing and closing both need a demand that is the user's own and hasn't ended.
 */
function runningDispatch(user: User, id: Id) {
  const dispatch = ownDispatch(user, id)
  if (stateOf(dispatch).endStatus) throw new Refusal('该需求已结束')
  return dispatch
}

answerUser(editDispatch, ({ id, ...fields }, user) => {
  const dispatch = runningDispatch(user, id)
  const demand = demandIn(fields, dispatch)
  // A form that changes nothing stops here, before anybody is told of a change.
  if (readsLike(dispatch, demand)) return
  Object.assign(dispatch, demand)
  awaitEnd(dispatch)
  enrolmentsFor(dispatch)
    .filter(({ status }) => status < 2)
    .forEach((enrolment) => tellProvider(enrolment, '您报名的任务有变动'))
  // Comes last, as it has to work with the new fields.
  settle(dispatch)
})

answerUser(closeDispatch, ({ id }, user) => close(runningDispatch(user, id)))

answerUser(delDispatch, ({ id }, user) => {
  const dispatch = ownDispatch(user, id)
  // 2 is a cancelled demand and 3 one that ended with nobody chosen; those below are still open or
  // have somebody chosen.
  if (stateOf(dispatch).businessStatus < 2) throw new Refusal('只能删除已取消或未成单的需求')
  // The row stays, since enrolments still lead to it.
  dispatch.isDeleted = true
})
