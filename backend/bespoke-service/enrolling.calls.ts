/*
 * Handles enrolment with a demand from both sides: a provider enrols and lists what became of it,
 * while the publisher reads the applicants and takes or turns down one of them. An enrolment
 * begins at status 0, the publisher's decision here makes it 1 or 2, and settle then draws the
 * consequences for the others. Checks come before the first change, and the publisher's calls go
 * through ownDispatch before any applicant is looked up.
 */
import {
  eliminate,
  getDispatchOrderTakingList,
  getMyOrderTakingList,
  orderTakingEnroll,
  orderTakUse,
} from '@/api/bespoke-service'
import { JumpType } from '@/api/records/push'
import type { Id } from '@/api/records/user'
import { answerUser } from '../call'
import { checked, is } from '../checks'
import { certificationOf, merchantOf } from '../pay-service/merchants'
import { pushToUser } from '../pushes'
import { only, page, Refusal } from '../reply'
import { users, type User } from '../user-service/users'
import {
  dispatches,
  enrolments,
  enrolmentsFor,
  ownDispatch,
  settle,
  shownDispatch,
  stateOf,
  tellProvider,
  turnDown,
  turnoverOf,
} from './dispatches'
import { offers, offersOf, shownOffer } from './offers'

/** Types of demands that are for companies. */
const forCompanies = [1, 2, 5]

/**
 * Status 1 has to be asked about first, since it would fail the second check too and get the wrong
 * text. Without a merchant record the status is undefined, which ends in 2222.
 */
function refuseUnlessCompany(user: User) {
  const status = merchantOf(user, 2)?.status
  if (status === 1) throw new Refusal('企业商户信息审核中，请耐心等待')
  if (status !== 2 || !user.vipLevel) throw new Refusal('该需求仅限企业商户会员报名', 2222)
}

answerUser(orderTakingEnroll, ({ id }, user) => {
  const dispatch = dispatches.existing(id)
  if (dispatch.userId === user.id) throw new Refusal('不能报名自己发布的需求')
  if (stateOf(dispatch).endStatus) throw new Refusal('该需求已结束，不能报名')
  // Whatever the status: somebody who was turned down can't enrol a second time.
  if (enrolmentsFor(dispatch).some(({ userId }) => userId === user.id)) throw new Refusal('您已报名该需求')
  if (certificationOf(user) !== 2) throw new Refusal('请先进行实名认证', 3333)
  if (forCompanies.includes(dispatch.demandType)) refuseUnlessCompany(user)
  const offer = offersOf(user).find(({ demandType }) => demandType === dispatch.demandType)
  if (!offer) throw new Refusal('请先完善您的接单信息', 4444)
  enrolments.add({ dispatchId: dispatch.id, userId: user.id, offerId: offer.id })
  pushToUser(dispatch.userId, {
    jumpType: JumpType.dispatchTask,
    dispatchId: dispatch.id,
    title: '有新的报名',
    body: `${user.name} 报名了“${dispatch.title}”`,
  })
})

answerUser(getDispatchOrderTakingList, ({ id, toPage }, user) =>
  page(enrolmentsFor(ownDispatch(user, id)), toPage, (enrolment) => {
    const { name: userName, face } = users.existing(enrolment.userId)
    return {
      ...shownOffer(offers.existing(enrolment.offerId)),
      ...only(enrolment, 'id', 'dispatchId', 'userId', 'status'),
      userName,
      face,
      turnover: turnoverOf(enrolment.userId),
    }
  }),
)

/** An applicant about whom the publisher has yet to decide. */
function waitingFor(user: User, { id, dispatchId }: { id: Id; dispatchId: Id }) {
  const dispatch = ownDispatch(user, dispatchId)
  const enrolment = enrolments.existing(id)
  // The two ids come separately from the caller, so the enrolment may belong to another demand;
  // any status but 0 means that it is decided.
  if (enrolment.dispatchId !== dispatch.id || enrolment.status) throw new Refusal('该报名已处理，请刷新后查看')
  return { dispatch, enrolment }
}

answerUser(orderTakUse, (fields, user) => {
  const { dispatch, enrolment } = waitingFor(user, fields)
  const { quotationAmount } = checked(fields, { quotationAmount: is.amount('报价') })
  if (quotationAmount !== offers.existing(enrolment.offerId).quotationAmount)
    throw new Refusal('报价与报名时不一致，请返回后重新查看')
  // Has to be set before settle counts who was chosen. With one seat, this enrolment makes it 1 of
  // 1, the demand is full, and all who still wait at 0 are turned down; with two seats they go on
  // waiting.
  enrolment.status = 1
  tellProvider(enrolment, '您被选中了')
  settle(dispatch)
})

// No settle is needed: stateOf counts only those who were chosen, so one waiting applicant less
// leaves the demand where it stood.
answerUser(eliminate, (fields, user) => turnDown(waitingFor(user, fields).enrolment))

answerUser(getMyOrderTakingList, ({ toPage, ...fields }, user) => {
  const { status } = checked(fields, { status: is.oneOf([-1, 0, 1, 2, 3]) })
  // -1 stands for every status. The filter also makes a new list, which can be reversed in place
  // below.
  const own = enrolments.where('userId', user.id).filter((enrolment) => status < 0 || enrolment.status === status)
  return page(own.reverse(), toPage, (enrolment) => {
    const dispatch = shownDispatch(dispatches.existing(enrolment.dispatchId))
    return {
      ...only(enrolment, 'dispatchId', 'status'),
      ...only(dispatch, 'title', 'budgetStart', 'budgetEnd', 'cityName', 'demandTypeName', 'seatNum'),
      ...only(dispatch, 'startTime', 'endTime', 'describeContent'),
      face: dispatch.dispatchUserInfo.face,
    }
  })
})
