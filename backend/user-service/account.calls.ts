import {
  checkPhone,
  editUserInfo,
  getUserInfo,
  passwordLogin,
  registerOrSetPassword,
  wxXcxLogin,
  type Registration,
} from '@/api/user-service'
import { decoded } from '@/lib/outside'
import { isMobile } from '@/lib/phoneNumber'
import { answer, answerUser } from '../call'
import { backstage } from '../backstage'
import { bindWeChat, isProven, openIdOf, openIdOfUser, userIdOf, weChatWithPhone } from '../common-service/weChat'
import { redeemCode } from '../push-service/smsCodes'
import { Refusal } from '../reply'
import { cardBackgrounds } from './cardBackgrounds'
import { endSessions, forceOut, startSession } from './sessions'
import { checkPassword, forgiveWrongPasswords } from './wrongPasswords'
import { hashPassword, newUser, ownRecord, users, userWithPhone, type User } from './users'

/** The app's word for a phone without a push client id. */
const noDevice = '暂无'

const signedIn = (user: User, deviceId = noDevice) => ({
  ...ownRecord(user),
  token: startSession(user.id, deviceId === noDevice ? '' : deviceId),
})

const unregistered = () => new Refusal('该手机号码未注册，请先注册', 1010)

answer(passwordLogin, ({ phone, password, deviceId }) => {
  const user = userWithPhone(phone)
  if (!user) throw unregistered()
  if (!user.passwordHash) throw new Refusal('该账户还没有设置密码，请先设置密码', 1011)
  checkPassword(user, password)
  return signedIn(user, deviceId)
})

answer(registerOrSetPassword, (fields) => {
  if (!isMobile(fields.phone)) throw new Refusal('手机号码有误')
  // A code works once, so whatever else may be wrong is found before it is used up.
  const isByWeChat = fields.type === 0 && fields.openId
  if (!isByWeChat && !/^[0-9A-Za-z]{6,12}$/.test(fields.password ?? '')) {
    throw new Refusal('请输入6-12位数字或字母的密码')
  }
  return signedIn(fields.type === 0 ? register(fields) : setPassword(fields), fields.deviceId)
})

function register({ phone, code, password, openId, registerEntranceType, recommendUserId }: Registration) {
  if (userWithPhone(phone)) throw new Refusal('该手机号码已注册，请直接登录')
  if (openId && !isProven(openId)) throw new Refusal('微信授权已失效，请重新授权')
  if (!(openId && code === '1' && isProven(openId, phone))) redeemCode(phone, 0, code)
  const user = newUser({
    phone,
    passwordHash: password ? hashPassword(password) : '',
    registerEntranceType: Number(registerEntranceType ?? 0) as User['registerEntranceType'],
    recommendUserId: users.get(recommendUserId ?? 0)?.id ?? 0,
  })
  if (openId) bindWeChat(openId, user.id)
  return user
}

function setPassword({ phone, code, password = '' }: Registration) {
  const user = userWithPhone(phone)
  if (!user) throw unregistered()
  redeemCode(phone, 1, code)
  user.passwordHash = hashPassword(password)
  forgiveWrongPasswords(user)
  endSessions(user.id)
  return user
}

answer(checkPhone, ({ phone, openId }) => {
  if (!isProven(openId, phone)) throw new Refusal('微信授权已失效，请重新授权')
  const user = userWithPhone(phone)
  if (!user) throw unregistered()
  if ((openIdOfUser(user.id) ?? openId) !== openId) throw new Refusal('该手机号码已绑定其他微信', 2222)
  bindWeChat(openId, user.id)
  return signedIn(user)
})

answer(wxXcxLogin, ({ code }) => {
  const user = users.get(userIdOf(openIdOf(code)) ?? 0)
  if (!user) throw new Refusal('该微信未注册，请先注册', 1010)
  return signedIn(user)
})

answerUser(getUserInfo, (_, user) => ownRecord(user))

const plain = (text: string) => decoded(text) ?? text

answerUser(editUserInfo, (fields, user) => {
  const { face = user.face, job = user.job, company = user.company, name, personalSignature } = fields
  const background = cardBackgrounds.find(({ id }) => id === Number(fields.cardBackgroundId)) ?? cardBackgrounds[0]
  Object.assign(user, { face, job, company, cardBackgroundId: background.id, cardBackgroundUrl: background.url })
  user.name = plain(name)
  if (personalSignature !== undefined) user.personalSignature = plain(personalSignature)
  user.registerState = 1
})

backstage('login', '登录', { phone: '手机号' }, ({ phone }) => signedIn(userWithPhone(phone)!))

backstage('forceOut', '强制下线', { phone: '手机号' }, ({ phone }) => forceOut(userWithPhone(phone)!.id))

backstage('bindWeChat', '绑定微信', { phone: '账号', weChat: '微信绑定的手机号' }, ({ phone, weChat }) =>
  bindWeChat(weChatWithPhone(weChat).openId, userWithPhone(phone)!.id),
)

backstage(
  'user',
  '修改用户资料',
  { phone: '手机号', change: '改动 (JSON)，如 {"vipLevel":1}' },
  ({ phone, change }) => {
    Object.assign(userWithPhone(phone)!, JSON.parse(change))
  },
)
