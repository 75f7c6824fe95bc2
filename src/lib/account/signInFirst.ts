import type { PageUrl } from '@/app/navigation'
import { openLogin } from '@/app/toLogin'
import { isConfirmed, showTipsModel } from '@/lib/tips'
import { useMe } from '@/store/me'

/** Leads guests to the login, and from there back to this page. True: the tap ends here. */
export function signInFirst(login: PageUrl = '/pages/login/login', message = '你还未登录，请先登录') {
  const { isGuest } = useMe()
  if (isGuest) {
    openLogin(login)
    showTipsModel(message)
  }
  return isGuest
}

/** Asks guests whether they want to sign in, and come back here. */
export async function offerLogin(login: PageUrl = '/pages/login/login') {
  if (await isConfirmed('你还未登录，请先登录', '提示', { yes: '去登录' })) openLogin(login)
}
