/*
 * Records that members sign in to a community, by themselves or scanned by a manager, and lists
 * these sign-ins. All answers pass through circleFor, which settles whether the caller may act
 * there, and read the shared table through signinsOf. Both ways of signing in ask hasSignedIn
 * before they add a row, which keeps it to one a day.
 */
import {
  circleScanSignin,
  getCircleGroupSigninList,
  getCircleUserSigninList,
  getUserSigninList,
  saveCircleUserSignin,
} from '@/api/circle-service'
import { answerUser } from '../call'
import { checked, is } from '../checks'
import { page, Refusal } from '../reply'
import { dateTime, dayOf } from '../time'
import { contactsOf } from '../user-service/cards'
import { users, type User } from '../user-service/users'
import { day, now } from '../world'
import { circleFor, memberIn, type StoredCircle } from './circles'
import { signins } from './signins'

/**
 * Without a user, those of all members. The table is oldest first, so this is latest first.
 */
const signinsOf = (circle: StoredCircle, user?: User) =>
  signins
    .where('circleId', circle.id)
    .filter(({ userId }) => !user || userId === user.id)
    .reverse()

/**
 * Compares calendar days, not 24 hours: after a sign-in shortly before midnight, the next is
 * possible shortly after it.
 */
const hasSignedIn = (circle: StoredCircle, user: User) =>
  signinsOf(circle, user).some(({ time }) => dayOf(time) === dayOf(now()))

answerUser(saveCircleUserSignin, ({ circleId }, user) => {
  const circle = circleFor(user, circleId)
  if (hasSignedIn(circle, user)) throw new Refusal('今日已签到')
  signins.add({ circleId: circle.id, userId: user.id, time: now() })
})

// Any moment of a month asks for that whole month, as the first seven characters of a day are its
// year and month.
answerUser(getCircleUserSigninList, (fields, user) => {
  const { time } = checked(fields, { time: is.time('日期') })
  return signinsOf(circleFor(user, fields.circleId), user)
    .filter((signin) => dayOf(signin.time).slice(0, 7) === dayOf(time).slice(0, 7))
    .map((signin) => ({ signinTime: dateTime(signin.time) }))
})

const shown = (user: User, time: number, num: number) => ({
  userId: user.id,
  face: user.face,
  name: user.name,
  signinTime: dateTime(time),
  num,
})

// Every row carries the total of all pages as num.
answerUser(getUserSigninList, ({ circleId, toPage }, user) => {
  const own = signinsOf(circleFor(user, circleId), user)
  return page(own, toPage, ({ time }) => shown(user, time, own.length))
})

answerUser(getCircleGroupSigninList, (fields, user) => {
  const circle = circleFor(user, fields.circleId, 'managers')
  const { startTime, endTime } = checked(fields, { startTime: is.time('开始日期'), endTime: is.time('结束日期') })
  const byMember = new Map<number, number[]>()
  for (const { userId, time } of signinsOf(circle)) {
    // Adding a day includes the day that starts at endTime.
    if (time >= startTime && time < endTime + day) byMember.set(userId, [...(byMember.get(userId) ?? []), time])
  }
  // Since sign-ins arrive latest first, times[0] is a member's latest one, and members stand in
  // the order of those.
  return page([...byMember], fields.toPage, ([userId, times]) => shown(users.existing(userId), times[0], times.length))
})

/** Signs the scanned member in, whoever has done so before. */
answerUser(circleScanSignin, ({ circleId, scanUserId }, user) => {
  const circle = circleFor(user, circleId, 'managers')
  const scanned = users.get(scanUserId)
  if (!scanned || !memberIn(circle, scanned)) throw new Refusal('该用户不在本社群')
  // A second scan on the same day adds nothing, but still answers with the member.
  if (!hasSignedIn(circle, scanned)) signins.add({ circleId: circle.id, userId: scanned.id, time: now() })
  const { face, name } = scanned
  return { face, name, phone: contactsOf(scanned, user).phone }
})
