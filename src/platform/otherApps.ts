const names = {
  weixin: '微信',
  qq: 'QQ',
  sinaweibo: '新浪微博',
  alipay: '支付宝',
}
type App = keyof typeof names

/** What the user reads where an app is needed that isn't there. */
export const lacking = (app: App) => ({ message: `当前环境不支持${names[app]}操作!` })

/** Not installed, as other apps say it and as payments do. */
const missing = [-8, 62000]

/** For the `fail` of a call to another app: either it isn't there, or its user thought better of it. */
export const failing =
  (app: App, tell: (reason: { message: string }) => void, declined: () => void) =>
  ({ errMsg = '', code = 0 }: { errMsg?: string; code?: number }) =>
    // The runtime has two words for what the package came without.
    missing.includes(code) || /not (found|find)/.test(errMsg) ? tell(lacking(app)) : declined()

/**
 * Settles once the user has been back for three seconds. Who returns from another app by the app switcher, or by an
 * iPhone's "◀", gets no answer from it.
 */
export const backUnanswered = () =>
  new Promise<void>((resolve) => {
    let waiting: ReturnType<typeof setTimeout>
    const shown = () => void (waiting = setTimeout(settle, 3000))
    // An iPhone's first way to WeChat leads there and back twice.
    const hidden = () => clearTimeout(waiting)
    function settle() {
      uni.offAppShow(shown)
      uni.offAppHide(hidden)
      resolve()
    }
    uni.onAppShow(shown)
    uni.onAppHide(hidden)
  })
