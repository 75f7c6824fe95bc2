import { getCircleInvitationList } from '@/api/circle-service'
import { answerUser } from '../call'
import { users, type User } from '../user-service/users'
import { broughtIn, circleFor, membersOf } from './circles'

/** The viewer's own row comes last, also without an invitation. */
answerUser(getCircleInvitationList, ({ circleId }, viewer) => {
  const circle = circleFor(viewer, circleId)
  const row = (user: User) => ({ face: user.face, userName: user.name, importUserNum: broughtIn(circle, user) })
  const ranking = membersOf(circle)
    .map(({ userId }) => users.get(userId)!)
    .map((user) => ({ id: user.id, ...row(user) }))
    .sort((a, b) => b.importUserNum - a.importUserNum)
  const rank = ranking.findIndex(({ id }) => id === viewer.id) + 1
  return [
    ...ranking
      .filter(({ importUserNum }) => importUserNum > 0)
      .slice(0, 10)
      .map(({ id: _, ...shown }) => shown),
    { ...row(viewer), rank },
  ]
})
