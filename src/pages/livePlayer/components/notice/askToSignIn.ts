import { openLogin } from '@/app/toLogin'
import { useMe } from '@/store/me'

/** Stops guests: they read that this takes a login, which leads them back to where they were. */
export async function askToSignIn() {
  if (!useMe().isGuest) return false
  await uni.showModal({ title: '提示！', content: '还没登录请先登录再进行操作！', showCancel: false })
  openLogin('/pages/login/wxlogin?registerEntranceType=5')
  return true
}
