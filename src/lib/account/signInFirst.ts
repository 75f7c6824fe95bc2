import { onLoad } from '@dcloudio/uni-app'
import { currentUrl, openPage, type PageUrl } from '@/app/navigation'
import { toLogin } from '@/app/toLogin'
import { showTipsModel } from '@/lib/tips'
import { useMe } from '@/store/me'

/** Leads guests to the login, and from there back to this page. True: the tap ends here. */
export function signInFirst(login: PageUrl = '/pages/login/login', message = '你还未登录，请先登录') {
  const { isGuest } = useMe()
  if (isGuest) {
    openPage(login, { redirectTo: currentUrl() })
    showTipsModel(message)
  }
  return isGuest
}

/** Closes a page to guests, in its setup. One whose first call needs a login is closed without it. */
export const forUsersOnly = () => onLoad(() => useMe().isGuest && toLogin())
