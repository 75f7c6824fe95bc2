import { currentUrl, openPage } from '@/app/navigation'
import { isConfirmed } from '@/lib/tips'

/** What guests read who want more than to watch. After the login they are back in the room. */
export async function askToLogin() {
  if (await isConfirmed('登录才能回复消息，请先登录', '提示'))
    openPage('/pages/login/login', { redirectTo: currentUrl(), registerEntranceType: 5 })
}
