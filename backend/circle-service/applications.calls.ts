/*
 * Lets the owner and managers of a community list its applications and answer them; `circleFor`
 * turns others away before anything is read. An application without a `state` is waiting, and
 * answering sets it.
 */
import { examineCircleApply, getCircleApplyList } from '@/api/circle-service'
import { answerUser } from '../call'
import { checked, is } from '../checks'
import { page, Refusal } from '../reply'
import { users } from '../user-service/users'
import { applications, waitingFor } from './applications'
import { circleFor, enter, memberIn, tellOf } from './circles'

answerUser(getCircleApplyList, (fields, user) => {
  const circle = circleFor(user, fields.circleId, 'managers')
  const { type } = checked(fields, { type: is.oneOf([0, 1]) })
  const answered = applications.where('circleId', circle.id).filter(({ state }) => state !== undefined)
  return page((type ? answered : waitingFor(circle)).reverse(), fields.toPage, ({ userId, content, state }) => {
    const applicant = users.existing(userId)
    const { face, name, job } = applicant
    // Waiting and refused both show as 0; the list that was asked for tells them apart.
    return { userId, face, name, job, content, state: state ?? 0, memberType: memberIn(circle, applicant)?.type ?? 2 }
  })
})

answerUser(examineCircleApply, (fields, user) => {
  const circle = circleFor(user, fields.circleId, 'managers')
  const { type, ids } = checked(fields, { type: is.oneOf([0, 1]), ids: is.joined(is.id, 1000) })
  if (!ids.length) throw new Refusal('请选择申请人')
  // Ids that aren't waiting here are passed over, and the call fails only if none is left.
  const decided = waitingFor(circle).filter(({ userId }) => ids.includes(userId))
  if (!decided.length) throw new Refusal('该申请已处理')
  for (const application of decided) {
    // Set before `enter`, which removes an application that is still waiting. `type` 0 agrees and
    // is stored as 1.
    application.state = type === 0 ? 1 : 0
    const { userId, importUserId, liveId } = application
    if (type === 0) enter(circle, users.existing(userId), importUserId, 2, liveId)
    tellOf(circle, userId, `您加入“${circle.title}”的申请${type === 0 ? '已' : '未'}通过`)
  }
})
