import { currentUrl, openPage, type PageUrl } from '@/app/navigation'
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
