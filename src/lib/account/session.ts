import type { LoginInfo } from '@/api/records/user'
import type { ApiResponse } from '@/api/service'
import { getUserInfo } from '@/api/user-service'
import { isInFront } from '@/app/actingPage'
import { pageUrl, startOver } from '@/app/navigation'
import { toLogin } from '@/app/toLogin'
import { forgetDrafts } from './firstCard'
import { useStore } from '@/store'
import { useMe } from '@/store/me'
import { storage } from '@/lib/storage'
import { showTipsModel } from '@/lib/tips'

/** A login may have ended by itself, and what its user had open or unsaved isn't for the next one. */
function forgetOthers(userId: number) {
  const last = storage.get('registerUserId')
  storage.set('registerUserId', userId)
  if (last === userId) return
  forgetDrafts()
  // A guest goes on with the community that they have just opened.
  if (last) for (const key of ['circleDetail', 'NoticeVoArr', 'firstScreen'] as const) storage.remove(key)
}

/** Every road that signs somebody in ends here, before it opens the next page. */
export function storeLogin(login: LoginInfo) {
  forgetOthers(login.id)
  storage.set('token', login.token)
  useMe().remember(login)
}

/**
 * The answer about whoever holds the phone; none came where there is none. One that comes after they have signed out
 * counts for nothing, and where the backend wants a new login, this leads there.
 */
export async function answerForMe<Data>(call: Promise<ApiResponse<Data>>) {
  const token = storage.get('token')
  const { id } = useMe()
  const answer = await call.catch(() => undefined)
  if (storage.get('token') !== token) return
  if (answer?.code === 1003 || answer?.code === 1018) renewLogin(answer.message, id)
  return answer
}

/** Brings the phone's record of its user up to date, and tells whether it is. */
export async function setUserInfo() {
  const answer = await answerForMe(getUserInfo())
  if (answer?.code === 0) useMe().remember(answer.data)
  return answer?.code === 0
}

/** After a logout the phone is as new, but for the guide and what isn't sent, and no open page is left to go back to. */
export function forgetSession() {
  useStore().recommendUserId = ''
  storage.clear(useMe().id)
  storage.set('launchFlag', true)
  useMe().forget()
  startOver(pageUrl('/pages/login/login'))
}

/** Nothing of the old login stays on the phone. */
async function renewLogin(message: string, userId?: number) {
  storage.clear()
  useMe().forget()
  await showTipsModel(message, 'none', 3000)
  if (isInFront()) toLogin(userId)
}
