import { openLogin } from '@/app/toLogin'
import { told } from '@/lib/tips'
import { useMe } from '@/store/me'

/** Stops guests: they read that this takes a login, which leads them back to where they were. */
export async function askToSignIn() {
  if (!useMe().isGuest) return false
  await told('还没登录请先登录再进行操作！', '提示！')
  openLogin('/pages/login/wxlogin?registerEntranceType=5')
  return true
}
