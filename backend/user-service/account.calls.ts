/*
 * Answers the calls by which people register, sign in, set a password and fill in their card, with
 * backstage shortcuts for some of them. A form is checked for shape first, then its password,
 * texted code or WeChat proof is tested, and only then is the user changed. The ways in end in
 * signedIn, which starts the session and joins its token to the user's own record.
 */
import {
  checkPhone,
  editUserInfo,
  getMyPhone,
  getUserInfo,
  passwordLogin,
  registerOrSetPassword,
  wxXcxLogin,
  type Registration,
} from '@/api/user-service'
import { tellNewConnection } from './connections'
import { backstage } from '../backstage'
import { answer, answerUser } from '../call'
import { checked, is, type Check } from '../checks'
import {
  bindWeChat,
  grantFor,
  hasOtherWeChat,
  isProven,
  refuseUnlessVouched,
  userIdOf,
  weChatWithPhone,
} from '../common-service/weChat'
import { isRedeemed, redeemCode } from '../push-service/smsCodes'
import { Refusal } from '../reply'
import { cardBackgrounds } from './cardBackgrounds'
import { finishTasks, rewardInvitation } from './points'
import { endSessions, forceOut, startSession } from './sessions'
import { loginPasswords } from './wrongPasswords'
import { existingUser, hashPassword, isPassword, newUser, ownRecord, users, userWithPhone, type User } from './users'

/** The app's word for a phone without a push client id. */
const noDevice = '暂无'

const device = is.optional(is.text('设备', 200))

/**
 * The placeholder for a missing device becomes an empty id, so phones without one don't all share
 * it. The last argument of startSession is false only for logins through checkPhone.
 */
const signedIn = (user: User, deviceId = '', byWeChat = false) => ({
  ...ownRecord(user),
  token: startSession(user.id, deviceId === noDevice ? '' : deviceId, !byWeChat),
})

const entrances = [0, 1, 2, 3, 4, 5, 6, 7] as const

const unregistered = () => new Refusal('该手机号码未注册，请先注册', 1010)

answer(passwordLogin, (fields, _, address) => {
  const { phone, password, deviceId } = checked(fields, {
    phone: is.text('手机号码', 20),
    password: is.optional(is.text('密码', 50)),
    deviceId: device,
  })
  const user = userWithPhone(phone)
  if (!user) throw unregistered()
  if (!user.passwordHash) throw new Refusal('该账户还没有设置密码，请先设置密码', 1011)
  // The address goes along with the user, so that one place's wrong guesses don't lock out the
  // owner elsewhere.
  if (!loginPasswords.isRight(password, user, address)) {
    throw new Refusal('密码错误', 1, () => loginPasswords.countWrong(user, address))
  }
  return signedIn(user, deviceId)
})

const newPassword: Check<string> = (password) => {
  if (typeof password !== 'string' || !/^[0-9A-Za-z]{6,12}$/.test(password)) {
    throw new Refusal('请输入6-12位数字或字母的密码')
  }
  return password
}

answer(registerOrSetPassword, (fields) => {
  // Only a registration with an openId may leave the password out; all other forms need one of 6
  // to 12 letters or digits.
  const { type, openId, deviceId, ...proven } = checked(fields, {
    phone: is.mobile,
    code: is.text('验证码', 10),
    type: is.oneOf([0, 1]),
    openId: is.optional(is.text('微信授权', 100)),
    password: fields.type === 0 && fields.openId ? is.optional(newPassword) : newPassword,
    deviceId: device,
  })
  // A repeated form has to be recognised first, as its phone is registered or its code spent by
  // now. The checked values are spread after the raw fields and so replace them; register converts
  // the remaining raw ones itself.
  const user =
    servedBefore(type, proven) ?? (type === 0 ? register({ ...fields, ...proven, openId }) : setPassword(proven))
  return signedIn(user, deviceId)
})

type Proven = { phone: string; code: string; password: string }

/** Whose password this very code has set to this one: the answer that told so was lost. */
function servedBefore(type: 0 | 1, { phone, code, password }: Proven) {
  // All three must fit: a password, this code redeemed for this same type, and the same password
  // as now. With another password the form goes on and is treated as new.
  const user = userWithPhone(phone)
  if (user?.passwordHash && isRedeemed(phone, type, code) && isPassword(password, user.passwordHash)) return user
}

function register({ phone, code, password, openId, registerEntranceType, recommendUserId }: Registration & Proven) {
  if (userWithPhone(phone)) throw new Refusal('该手机号码已注册，请直接登录')
  if (openId && !isProven(openId)) throw new Refusal('微信授权已失效，请重新授权')
  // The code "1" stands in for a texted one only if WeChat has proven this very phone for this
  // openId. Redeeming comes after the refusals above, so that they cost nobody a code.
  if (!(openId && code === '1' && isProven(openId, phone))) redeemCode(phone, 0, code)
  const inviter = users.get(recommendUserId ?? 0)
  // Without a password the hash stays empty, which passwordLogin answers with 1011. The entrance
  // may come as text: "7" becomes 7, while "9" or nothing becomes 0. An unknown inviter is kept as
  // 0.
  const user = newUser({
    phone,
    passwordHash: password ? hashPassword(password) : '',
    // A link that is broken there still lets people in.
    registerEntranceType: entrances.find((entrance) => entrance === Number(registerEntranceType)) ?? 0,
    recommendUserId: inviter?.id ?? 0,
  })
  if (openId) bindWeChat(openId, user.id)
  if (inviter) {
    tellNewConnection(inviter.id, user)
    rewardInvitation(inviter)
  }
  return user
}

function setPassword({ phone, code, password }: Proven) {
  const user = userWithPhone(phone)
  if (!user) throw unregistered()
  redeemCode(phone, 1, code)
  user.passwordHash = hashPassword(password)
  loginPasswords.forgive(user)
  // Must come before signedIn starts the new session, or that one would end with the old ones.
  endSessions(user.id)
  return user
}

answer(checkPhone, (fields) => {
  const { phone, openId, deviceId } = checked(fields, {
    phone: is.mobile,
    openId: is.text('微信授权', 100),
    deviceId: device,
  })
  // The proof has to cover this phone, not merely the openId, or one's own WeChat would open other
  // people's accounts.
  if (!isProven(openId, phone)) throw new Refusal('微信授权已失效，请重新授权')
  const user = userWithPhone(phone)
  if (!user) throw unregistered()
  // Asked before binding, so that an account's existing WeChat isn't replaced.
  if (hasOtherWeChat(user, openId)) throw new Refusal('该手机号码已绑定其他微信', 2222)
  bindWeChat(openId, user.id)
  return signedIn(user, deviceId, true)
})

answer(wxXcxLogin, ({ code }) => {
  const grant = grantFor(code)
  const user = users.get(userIdOf(grant.openId))
  if (!user) throw new Refusal('该微信未注册，请先注册', 1010)
  refuseUnlessVouched(grant)
  return signedIn(user)
})

answerUser(getUserInfo, (_, user) => ownRecord(user))

answerUser(getMyPhone, (_, user) => user.phone)

answerUser(editUserInfo, (fields, user) => {
  // Optional fields that are left out keep the user's present value; face and name have no such
  // fallback.
  const card = checked(fields, {
    face: is.file,
    name: is.encoded(is.text('姓名', 30)),
    personalSignature: is.optional(is.encoded(is.text('签名', 100)), user.personalSignature),
    company: is.optional(is.text('公司', 20), user.company),
    job: is.optional(is.text('职位', 8), user.job),
  })
  // An unknown or missing background falls back to the first one.
  const background = cardBackgrounds.find(({ id }) => id === Number(fields.cardBackgroundId)) ?? cardBackgrounds[0]
  Object.assign(user, card, { cardBackgroundId: background.id, cardBackgroundUrl: background.url, registerState: 1 })
  // Runs once the new card is on the user, so that the tasks are judged by it.
  finishTasks(user)
})

backstage('login', '登录', { phone: '手机号' }, ({ phone }) => signedIn(existingUser(phone)))

backstage('forceOut', '强制下线', { phone: '手机号' }, ({ phone }) => forceOut(existingUser(phone).id))

backstage('bindWeChat', '绑定微信', { phone: '账号', weChat: '微信绑定的手机号' }, ({ phone, weChat }) =>
  bindWeChat(weChatWithPhone(weChat).openId, existingUser(phone).id),
)

backstage(
  'user',
  '修改用户资料',
  { phone: '手机号', change: '改动 (JSON)，如 {"vipLevel":1}' },
  ({ phone, change }) => {
    // Replaces just the fields named in the JSON and leaves the others; text that doesn't parse
    // throws before anything changes.
    Object.assign(existingUser(phone), JSON.parse(change))
  },
)
