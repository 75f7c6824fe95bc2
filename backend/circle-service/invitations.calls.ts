/*
 * Shows who has brought whom into a community. It all rests on the `importUserId` of the present
 * members, counted or filtered anew on each call, with no separate tally to keep in step. Any
 * member may see the short ranking with their own place; the full ranking, the pairs of member and
 * inviter, and the list of one inviter's people are for the owner.
 */
import {
  getAllInviteRankList,
  getCircleInvitationList,
  getCirUserInviteRelationList,
  getUserAllInviteList,
} from '@/api/circle-service'
import { answerUser } from '../call'
import { page } from '../reply'
import { counted } from '../sorted'
import { users, type User } from '../user-service/users'
import { circleFor, membersOf, type StoredCircle } from './circles'

/** Tells how many people of the community somebody has brought in. */
function broughtInto(circle: StoredCircle) {
  // Members who came by themselves are counted under an id that belongs to no user, which does no
  // harm, as the map is asked for users' ids alone.
  const invited = new Map(counted(membersOf(circle).map(({ importUserId }) => importUserId)))
  return ({ id }: User) => invited.get(id) ?? 0
}

/** The viewer's own row comes last, also without an invitation. */
answerUser(getCircleInvitationList, ({ circleId }, viewer) => {
  const circle = circleFor(viewer, circleId)
  const broughtIn = broughtInto(circle)
  const row = (user: User) => ({ face: user.face, userName: user.name, importUserNum: broughtIn(user) })
  const ranking = membersOf(circle)
    .map(({ userId }) => users.existing(userId))
    .map((user) => ({ id: user.id, ...row(user) }))
    .sort((a, b) => b.importUserNum - a.importUserNum)
  // The place is taken before the list is cut to ten and freed of zeros, so somebody without
  // invitations has one, too. Index 11 becomes rank 12. Equal numbers keep the members' order and
  // still get different ranks.
  const rank = ranking.findIndex(({ id }) => id === viewer.id) + 1
  return [
    ...ranking
      .filter(({ importUserNum }) => importUserNum > 0)
      .slice(0, 10)
      .map(({ id: _, ...shown }) => shown),
    { ...row(viewer), rank },
  ]
})

/** Those whose name has the search's text in it. */
const named =
  (key = '') =>
  ({ name }: User) =>
    name.includes(key)

/**
 * Picks the few fields that a list needs, so that the rest of the stored user doesn't go out with
 * the reply.
 */
const shown = ({ face, name, job }: User) => ({ face, name, job })

answerUser(getAllInviteRankList, ({ circleId, toPage, key }, viewer) => {
  const circle = circleFor(viewer, circleId, 'owner')
  const broughtIn = broughtInto(circle)
  // The search narrows the list before it is sorted and paged, so pages are counted over the
  // matches alone.
  const ranking = membersOf(circle)
    .map(({ userId }) => users.existing(userId))
    .filter(named(key))
    .map((user) => ({ userId: user.id, ...shown(user), importUserNum: broughtIn(user) }))
    .filter(({ importUserNum }) => importUserNum > 0)
    .sort((a, b) => b.importUserNum - a.importUserNum)
  return page(ranking, toPage, (row) => row)
})

answerUser(getCirUserInviteRelationList, ({ circleId, toPage, key }, viewer) => {
  // Members without an inviter have to go first, because the lookup of the inviter below expects
  // an existing user. The search then matches either name of a pair.
  const invited = membersOf(circleFor(viewer, circleId, 'owner'))
    .filter(({ importUserId }) => importUserId)
    .map(({ userId, importUserId }) => ({ user: users.existing(userId), inviter: users.existing(importUserId) }))
    .filter(({ user, inviter }) => [user, inviter].some(named(key)))
  return page(invited, toPage, ({ user, inviter }) => ({ ...shown(user), importUserName: inviter.name }))
})

answerUser(getUserAllInviteList, ({ circleId, toPage, importUserId }, viewer) => {
  const inviter = users.existing(importUserId)
  // The strict comparison uses the id of the user found, so it doesn't depend on the form in which
  // the call sent it.
  const invited = membersOf(circleFor(viewer, circleId, 'owner')).filter((member) => member.importUserId === inviter.id)
  return page(invited, toPage, ({ userId }) => shown(users.existing(userId)))
})
