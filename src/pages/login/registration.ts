import { accepted } from '@/api/accepted'
import { registerOrSetPassword, type Registration } from '@/api/user-service'
import { pageUrl } from '@/app/pages'
import { storeLogin } from '@/lib/session'
import { showTipsModel } from '@/lib/tips'
import { useStore } from '@/store'

/** Creates the account, signs its owner in and goes on to the first card, which leads to `redirectTo`. */
export async function register(registration: Omit<Registration, 'type' | 'recommendUserId'>, redirectTo: string) {
  const recommendUserId = useStore().recommendUserId || undefined
  const login = await accepted(registerOrSetPassword({ ...registration, type: 0, recommendUserId }))
  showTipsModel('注册成功')
  storeLogin(login)
  uni.redirectTo({ url: pageUrl('/pages/login/cardEdit', { redirectTo }) })
}
