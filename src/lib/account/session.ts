import type { LoginInfo } from '@/api/records/user'
import { getUserInfo } from '@/api/user-service'
import { tell } from '@/app/events'
import { hereNow } from '@/app/navigation'
import { toLogin } from '@/app/toLogin'
import { keepDraftsOf } from './firstCard'
import { useMe } from '@/store/me'
import { storage } from '@/lib/storage'
import { showTipsModel } from '@/lib/tips'

/** Every road that signs somebody in ends here, before it opens the next page. */
export function storeLogin(login: LoginInfo) {
  keepDraftsOf(login.id)
  storage.set('token', login.token)
  useMe().remember(login)
  tell('wxLoginRefresh')
}

/**
 * Brings the phone's record of its user up to date. A refusal or a lost connection leaves it as it was, unless the
 * backend wants a new login. Answers whether the record is the latest.
 */
export async function setUserInfo() {
  const token = storage.get('token')
  const answer = await getUserInfo().catch(() => undefined)
  // Whoever has signed out or in meanwhile stays so.
  if (!answer || storage.get('token') !== token) return false
  if (answer.code === 0) useMe().remember(answer.data)
  if (answer.code === 1003 || answer.code === 1018) renewLogin(answer.message)
  return answer.code === 0
}

/** After a logout the phone is as new, but for the guide, and no open page is left to go back to. */
export function forgetSession() {
  storage.clear()
  storage.set('launchFlag', true)
  useMe().forget()
  uni.reLaunch({ url: '/pages/login/login' })
}

/** Nothing of the old login stays on the phone. */
async function renewLogin(message: string) {
  const isHere = hereNow()
  storage.clear()
  useMe().forget()
  await showTipsModel(message, 'none', 3000)
  if (isHere()) toLogin()
}
