import { onLoad } from '@dcloudio/uni-app'
import { currentUrl, openPage, type PageUrl } from '@/app/navigation'
import { toLogin } from '@/app/toLogin'
import { showTipsModel } from '@/lib/tips'
import { useMe } from '@/store/me'

/**
 * Asks guests for a login. Whoever isn't signed in is led to the login, and from there back to this page. True: the
 * tap ends here.
 */
export function signInFirst(login: PageUrl = '/pages/login/login') {
  const { isGuest } = useMe()
  if (isGuest) {
    openPage(login, { redirectTo: currentUrl() })
    showTipsModel('你还未登录，请先登录')
  }
  return isGuest
}

/**
 * Closes a page to guests. In the setup of a page that guests have no use for. Whose first call needs a login is so
 * without it.
 */
export const forUsersOnly = () => onLoad(() => useMe().isGuest && toLogin())
