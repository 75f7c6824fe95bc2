/*
 * Signs users in by phone and password and shows them their own record, with backstage actions to
 * sign in without a password or to force somebody out. Each login starts a session and sends its
 * token along with the record.
 */
import { getUserInfo, passwordLogin } from '@/api/user-service'
import { answer, answerUser } from '../call'
import { backstage } from '../backstage'
import { Refusal } from '../reply'
import { forceOut, startSession } from './sessions'
import { isPassword, ownRecord, users } from './users'

answer(passwordLogin, ({ phone, password }) => {
  const user = users.rows.find((other) => other.phone === phone)
  if (!user) throw new Refusal('该手机号码未注册，请先注册', 1010)
  if (!user.passwordHash) throw new Refusal('该账户还没有设置密码，请先设置密码', 1011)
  if (!isPassword(password, user.passwordHash)) throw new Refusal('密码错误')
  return { ...ownRecord(user), token: startSession(user.id) }
})

answerUser(getUserInfo, (_, user) => ownRecord(user))

// The phone must be a registered one: without a user, reading the id throws.
backstage('login', '登录', { phone: '手机号' }, ({ phone }) => {
  const user = users.rows.find((other) => other.phone === phone)!
  return { ...ownRecord(user), token: startSession(user.id) }
})

backstage('forceOut', '强制下线', { phone: '手机号' }, ({ phone }) => {
  forceOut(users.rows.find((other) => other.phone === phone)!.id)
})
