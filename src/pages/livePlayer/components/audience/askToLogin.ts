import { openLogin } from '@/app/toLogin'
import { isConfirmed } from '@/lib/tips'

/** What guests read who want more than to watch. After the login they are back in the room. */
export async function askToLogin() {
  if (await isConfirmed('登录才能回复消息，请先登录', '提示')) openLogin('/pages/login/login?registerEntranceType=5')
}
