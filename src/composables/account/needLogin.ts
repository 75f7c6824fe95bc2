import { onLoad } from '@dcloudio/uni-app'
import type { RegisterEntrance } from '@/api/records/user'
import { currentUrl, openPage } from '@/app/navigation'
import { toLogin } from '@/app/toLogin'
import { useMe } from '@/store/me'

/**
 * Inside an action: it goes no further without a login, to which a guest is led, and back to this page with its query.
 * Answers the user's record. `registerEntranceType` tells what brought in whoever registers on the way.
 */
export function needLogin(registerEntranceType?: RegisterEntrance) {
  const { user } = useMe()
  if (user) return user
  openPage('/pages/login/login', { registerEntranceType, redirectTo: currentUrl() })
  throw { message: '请先登录' }
}

/** In the setup of a page that is for users alone. Whose first call needs a login is so without it. */
export const forUsersOnly = () => onLoad(() => useMe().isGuest && toLogin())
