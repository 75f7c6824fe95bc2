/*
 * Changes a user's settings, signs phones out and closes accounts. Closing takes two steps: the
 * user's wish is kept in a table while the account goes on working, and the staff's form then
 * grants or rejects it.
 */
import { cancellationUser, signOutLogin, userSetUp } from '@/api/user-service'
import { answerUser } from '../call'
import { checkedChanges, is } from '../checks'
import { backstage } from '../backstage'
import { tellUser } from '../common-service/systemMessages'
import { Refusal } from '../reply'
import { now, table } from '../world'
import { settleAll } from './closing'
import { endSession, forceOut } from './sessions'
import { newUser, users, userWithPhone } from './users'

const onOrOff = is.oneOf([0, 1])
const settings = {
  isStrangerVisible: onOrOff,
  isHidePhoneIntermediate: onOrOff,
  isMobileNetworkPlay: onOrOff,
  isDefaultDisplayLog: onOrOff,
  isDefaultAlbum: onOrOff,
  isDefaultActivity: onOrOff,
  logViewRange: is.oneOf([0, 1, 2, 3]),
}

/** The home tab opens on one thing. */
const homeSwitches = { isDefaultDisplayLog: 0, isDefaultAlbum: 0, isDefaultActivity: 0 } as const

answerUser(userSetUp, (fields, user) => {
  const change = checkedChanges(fields, settings)
  const [[setting, value], another] = Object.entries(change)
  // One call changes one setting; a second entry refuses them both.
  if (another) throw new Refusal('设置失败，请稍后再试')
  // All three go to 0 before the chosen one is set below, so the order matters. Switching one off
  // leaves the others alone.
  if (setting in homeSwitches && value === 1) Object.assign(user, homeSwitches)
  Object.assign(user, change)
})

answerUser(signOutLogin, ({ token }) => endSession(token))

interface Cancellation {
  id: number
  userId: number
  time: number
}

const cancellations = table<Cancellation>('cancellations')
const cancellationOf = (userId: number) => cancellations.where('userId', userId).at(0)

answerUser(cancellationUser, ({ token }, user) => {
  // Asking again keeps the first wish and its time.
  if (!cancellationOf(user.id)) cancellations.add({ userId: user.id, time: now() })
  endSession(token)
})

backstage('cancellation', '审核注销申请', { phone: '手机号', answer: '同意或驳回' }, ({ phone, answer }) => {
  const user = userWithPhone(phone)
  const wish = user && cancellationOf(user.id)
  if (!wish) return '没有该用户的注销申请'
  // Goes either way, so that a rejected user can ask anew.
  cancellations.remove(wish)
  if (answer !== '同意') {
    tellUser(user.id, { title: '注销申请未通过', message: '您的账号没有注销，可以继续使用。' })
    return '已驳回'
  }
  // The logins are marked, not removed, so that other phones can still be told why they ended.
  forceOut(user.id)
  settleAll(user)
  users.remove(user)
  // Takes the same id again, so that what others keep of this user still leads to a record, now
  // without phone or password.
  newUser({ id: user.id, phone: '', registerState: 1, name: '已注销用户' })
  return '已注销'
})
