import { createCardCircle, editCircle, getCircleDetails } from '@/api/circle-service'
import type { Circle } from '@/api/records/circle'
import { percentOf, toYuan } from '@/lib/money'
import { answerUser } from '../call'
import { checked, is } from '../checks'
import { liveIn } from '../live-service/lives'
import { Refusal } from '../reply'
import { dateTime } from '../time'
import { finishTask } from '../user-service/points'
import { isComplete, users, type User } from '../user-service/users'
import { applications } from './applications'
import { circleFor, enter, facesOf, memberIn, membersOf, newCircle, refundHours, type StoredCircle } from './circles'
import { coursesOf } from './courses'
import { demandsOf } from './demands'

answerUser(createCardCircle, (fields, user) => {
  const texts = checked(fields, { title: is.text('社群名称', 21), circleIntroduce: is.text('社群介绍', 2000) })
  const circle = newCircle({ ...texts, ...joinRule(fields, user), ownerId: user.id })
  enter(circle, user, 0, 1)
  finishTask(user, 'createCircle')
})

/** How people get in. A price takes a member, and leaves the owner most of it. */
function joinRule(fields: Parameters<typeof createCardCircle>[0], owner: User) {
  const { joinType } = checked(fields, { joinType: is.oneOf([1, 2, 3, 4]) })
  if (joinType !== 4) return { joinType, joinMoney: 0, percentMoney: 0 }
  if (!owner.vipLevel) throw new Refusal('开通会员即可创建收费社群')
  const { joinMoney, percentMoney } = checked(fields, {
    joinMoney: is.amount('入群费用'),
    percentMoney: is.optional(is.amount('邀请奖励', 0), 0),
  })
  if (percentMoney > percentOf(joinMoney, 30)) throw new Refusal('邀请奖励不能超过入群费用的30%')
  return { joinType, joinMoney, percentMoney }
}

answerUser(editCircle, (fields, user) => {
  const circle = circleFor(user, fields.circleId, 'owner')
  circle.cover = checked(fields, { headImage: is.file }).headImage
})

answerUser(getCircleDetails, ({ circleId }, user) => shown(circleFor(user, circleId), user))

function shown(circle: StoredCircle, viewer: User): Circle {
  const { ownerId, joinAttributes: _, joinMoney, percentMoney, ...settings } = circle
  const owner = users.get(ownerId)!
  const member = memberIn(circle, viewer)!
  const people = membersOf(circle)
  const live = liveIn(circle)
  return {
    ...settings,
    ...{ joinMoney: toYuan(joinMoney), percentMoney: toYuan(percentMoney), sureRefundPrescription: refundHours },
    headImages: facesOf(circle),
    memberList: people.slice(0, 9).map(({ userId }) => {
      const { face, name, job } = users.get(userId)!
      return { headImg: face, userName: name, job }
    }),
    memberNum: people.length,
    demandNum: demandsOf(circle).length,
    courseNum: coursesOf(circle).length,
    applyNum: applications.rows.filter(({ circleId, state }) => circleId === circle.id && state === undefined).length,
    ...{ memberType: member.type, joinCircleTime: dateTime(member.joinTime) },
    mproveDataStatus: isComplete(viewer) ? 1 : 0,
    ...{ groupLeaderUserId: ownerId, lordUserName: owner.name, shopId: owner.shopId },
    ...{ liveStatus: live ? 0 : 1, liveId: live?.id ?? 0 },
    ...{ extensionStatus: 0, extensionExpireTime: '', extensionOrderId: 0, seeNum: 0, joinNum: 0 },
  }
}
