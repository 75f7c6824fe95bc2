import type { LoginInfo } from '@/api/records/user'
import { getUserInfo } from '@/api/user-service'
import { tell } from '@/app/events'
import { openPage } from '@/app/navigation'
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
 * Brings the phone's record of its user up to date. A refusal or a lost connection leaves it as it was;
 * the answer is handed on to whoever has to act on its code, and is absent when none came.
 */
export async function setUserInfo() {
  const token = storage.get('token')
  const answer = await getUserInfo().catch(() => undefined)
  // Whoever has signed out meanwhile stays signed out.
  if (answer?.code === 0 && storage.get('token') === token) useMe().remember(answer.data)
  return answer
}

/** After a logout the phone is as new, but for the guide, and no open page is left to go back to. */
export function forgetSession() {
  storage.clear()
  storage.set('launchFlag', true)
  useMe().forget()
  uni.reLaunch({ url: '/pages/login/login' })
}

/** The backend wants a new login: nothing of the old one stays on the phone. */
export async function renewLogin(message: string) {
  storage.clear()
  useMe().forget()
  await showTipsModel(message, 'none', 3000)
  openPage('/pages/login/login')
}
