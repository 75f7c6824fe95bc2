import { config } from '@/app/config'
import { told } from '@/lib/tips'
import { useStore } from '@/store'

/** Opens Orlimo's WeChat mini program at one of its pages. False: the phone has no WeChat, and the user knows. */
function launch(path: string) {
  const { sweixin } = useStore()
  if (sweixin)
    sweixin.launchMiniProgram({ id: import.meta.env.VITE_MINI_PROGRAM_ID, path, type: config().miniProgram_type })
  else told('当前环境不支持微信操作!')
  return Boolean(sweixin)
}

/** Opens the payment page of WeChat's mini program. It reads the values as they stand, unescaped. */
export const toMpWeixin = (message: string, orderNum: string, appPay = 'appPay') =>
  launch(`pages/wallet/appPay?message=${message}&orderNum=${orderNum}&appPay=${appPay}`)

/** Opens the customer service in WeChat's mini program. */
export const toMpWeixinKF = () => launch('pages/index/index?pageType=20')
