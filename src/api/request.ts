import { config } from '@/app/config'
import { currentRoute } from '@/app/navigation'
import { devLog } from '@/lib/log'
import { signApi } from '@/lib/sign'
import { storage } from '@/lib/storage'
import { useMe } from '@/store/me'
import type { ApiRequest, ApiResponse } from './service'

const loginPage = '/pages/login/login'

/**
 * The one road to the backend. It settles with whatever answer arrives and fails only when none does;
 * a login that has ended is dealt with here, for every page alike.
 */
export function request({ url: path, method, isSign, data = {}, timeout }: ApiRequest) {
  const address = storage.get('ip')
  if (address) config().url_config = address
  const url = config().url_config + path

  const fields = data as { token?: string; timestamp?: number; sign?: string }
  const token = storage.get('token')
  if (isSign && token) fields.token = token
  fields.timestamp = Date.now()
  // A record that is sent again still carries its last signature, which the backend doesn't count among the fields.
  delete fields.sign
  signApi(url, fields, (sign) => (fields.sign = sign))
  devLog('请求的接口', url, '请求参数', fields)

  return new Promise<ApiResponse>((resolve, reject) => {
    uni.request({
      url,
      method,
      data: fields,
      timeout: timeout ?? 60_000,
      success(answer) {
        const envelope = answer.data as ApiResponse
        resolve(envelope)
        try {
          react(envelope, path, token)
        } catch (failure) {
          uni.showToast({ title: (failure as Error).message, icon: 'none' })
        }
      },
      fail: () => reject({ message: '网络超时' }),
    })
  })
}

function react({ code, message }: ApiResponse, path: string, token?: string) {
  switch (code) {
    case 1002:
      return uni.showToast({ title: '系统繁忙', icon: 'none' })
    case 1003:
      return path === 'user-service/user/wxXcxLogin' && uni.hideTabBar()
    case 1004:
      return uni.showToast({ title: '签名错误', icon: 'none' })
    case 1005:
      // A late answer says nothing about a login that has begun since.
      if (storage.get('token') !== token) return
      devLog('登录过期，请重新登录')
      useMe().forget()
      return toLogin()
    case 1007:
      storage.clear()
      useMe().forget()
      return uni.showModal({ content: message, showCancel: false, success: toLogin })
  }
}

let isLeaving = false

/** Several calls can learn at once that the login has ended; one of them moves whoever isn't signing in already. */
function toLogin() {
  const isSigningIn = /^pages\/login\/(login|register|forgetPassWord|wx)/.test(currentRoute())
  if (isLeaving || isSigningIn) return
  isLeaving = true
  uni.redirectTo({ url: loginPage, complete: () => (isLeaving = false) })
}
