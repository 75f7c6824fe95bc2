/*
 * Lists a community's members and managers, and lets those in charge remove, label, appoint and
 * dismiss them or hand the community over. Changes are written straight to the stored member,
 * whose type is 1 for the owner, 2 for ordinary members and 3 for managers. `circleFor` settles
 * who may call; where several ids are sent, `chosen` narrows them down to present members.
 * Removing and handing over run through the shared steps `leave` and `handOver`.
 */
import {
  delCourseUser,
  getCircleAdminUserList,
  getCircleUserList,
  relieveAdministrators,
  setAdministrators,
  setCircleUserLabel,
  transferCircleGroupLeader,
} from '@/api/circle-service'
import { answerUser } from '../call'
import { checked, is } from '../checks'
import { page, Refusal } from '../reply'
import { personRow } from '../user-service/cards'
import { users } from '../user-service/users'
import { joinAnswers } from './applications'
import { circleFor, memberIn, membersOf, tellOf, type StoredCircle } from './circles'
import { handOver, leave } from './leaving'

const mostManagers = 10

answerUser(getCircleUserList, ({ circleId, toPage, type, key = '' }, viewer) => {
  const circle = circleFor(viewer, circleId)
  // Where members may not see one another, a second check asks for a manager's rights.
  if (!circle.isPermitSeeUser) circleFor(viewer, circleId, 'managers')
  const answered = new Set(joinAnswers.where('circleId', circle.id).map(({ userId }) => userId))
  // Type 2 narrows the list to ordinary members. Both filters run before the paging, so pages come
  // out full.
  const found = membersOf(circle)
    .filter((member) => Number(type) !== 2 || member.type === 2)
    .map((member) => ({ member, person: users.existing(member.userId) }))
    .filter(({ person }) => person.name.includes(key))
  return page(found, toPage, ({ member, person }) => {
    const { collectionStatus: cardCollectionStatus, ...row } = personRow(person, viewer)
    const isJoinInfo = answered.has(person.id) ? 1 : 0
    return { ...row, cardCollectionStatus, label: member.label ?? '', memberType: member.type, isJoinInfo }
  })
})

/** Those who were chosen, as far as they are still in. */
function chosen(circle: StoredCircle, ids: number[]) {
  if (!ids.length) throw new Refusal('请选择社群成员')
  return membersOf(circle).filter(({ userId }) => ids.includes(userId))
}

const people = is.joined(is.id, 1000)

answerUser(delCourseUser, (fields, user) => {
  const circle = circleFor(user, fields.circleId, 'managers')
  for (const member of chosen(circle, checked(fields, { ids: people }).ids)) {
    if (member.userId === user.id) throw new Refusal('不能移出自己')
    if (member.type === 1) throw new Refusal('不能移出群主')
    if (member.type === 3 && circle.ownerId !== user.id) throw new Refusal('只有群主可以移出管理员')
    // `leave` takes this text as its reason, so the member reads it with their refund or else as
    // news of its own.
    leave(member, `您已被移出“${circle.title}”`)
  }
})

answerUser(setCircleUserLabel, (fields, user) => {
  const circle = circleFor(user, fields.circleId, 'owner')
  const { label, beSetUserId: id } = checked(fields, { label: is.text('标签', 28), beSetUserId: is.id })
  const member = memberIn(circle, { id })
  if (!member) throw new Refusal('该成员已退出社群')
  member.label = label
})

const managersOf = (circle: StoredCircle) => membersOf(circle).filter(({ type }) => type === 3)

answerUser(getCircleAdminUserList, ({ circleId }, user) =>
  managersOf(circleFor(user, circleId, 'owner')).map(({ userId }) => {
    const { face, name } = users.existing(userId)
    return { userId, face, name }
  }),
)

answerUser(setAdministrators, (fields, user) => {
  const circle = circleFor(user, fields.circleId, 'owner')
  const appointed = chosen(circle, checked(fields, { adminUserIds: people }).adminUserIds)
  // Ids were sent, but everyone behind them has left; `chosen` itself refuses just an empty list
  // of ids.
  if (!appointed.length) throw new Refusal('所选成员已退出社群')
  for (const member of appointed) {
    // Managers stay what they are: their appointment comes again where its answer was lost.
    if (member.type === 1) throw new Refusal('只有普通成员可以成为管理员')
    if (member.type === 2) tellOf(circle, member.userId, `您已成为“${circle.title}”的管理员`)
    member.type = 3
  }
  // Counted after the loop, so managers chosen again don't count twice: nine managers and two new
  // ones make 11, which is refused.
  if (managersOf(circle).length > mostManagers) throw new Refusal(`管理员不能超过${mostManagers}人`)
})

answerUser(relieveAdministrators, (fields, user) => {
  const circle = circleFor(user, fields.circleId, 'owner')
  const { adminUserIds } = checked(fields, { adminUserIds: people })
  // Leaves out the owner, whose type 1 would otherwise become 2, and those already dismissed, who
  // get no second notice.
  for (const member of chosen(circle, adminUserIds).filter(({ type }) => type === 3)) {
    member.type = 2
    tellOf(circle, member.userId, `您不再是“${circle.title}”的管理员`)
  }
})

answerUser(transferCircleGroupLeader, (fields, user) => {
  const { groupLeaderUserId: id } = checked(fields, { groupLeaderUserId: is.id })
  // Whoever heard no answer isn't the owner any more.
  if (id !== user.id && circleFor(user, fields.circleId).ownerId === id) return
  // Asks for the owner's role this time, since the check above did without one.
  const circle = circleFor(user, fields.circleId, 'owner')
  const heir = memberIn(circle, { id })
  if (!heir || id === user.id) throw new Refusal('请选择其他社群成员')
  // `handOver` also ends a running live and calls off an announced one, then turns the old owner
  // into an ordinary member.
  handOver(circle, heir)
  tellOf(circle, id, `“${circle.title}”已转让给您，您现在是群主`)
})
