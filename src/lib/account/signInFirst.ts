import { currentUrl, openPage } from '@/app/navigation'
import { showTipsModel } from '@/lib/tips'
import { useMe } from '@/store/me'

/** Whoever isn't signed in is led to the login, and from there back to this page. True: the tap ends here. */
export function signInFirst() {
  const { isGuest } = useMe()
  if (isGuest) {
    showTipsModel('你还未登录，请先登录')
    openPage('/pages/login/created', { redirectTo: currentUrl() })
  }
  return isGuest
}
