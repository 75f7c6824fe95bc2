const names = {
  weixin: '微信',
  qq: 'QQ',
  sinaweibo: '新浪微博',
  alipay: '支付宝',
  wxpay: '微信',
  univerify: '一键登录',
}
type App = keyof typeof names

/** What the user reads where an app is needed that isn't there. */
export const lacking = (app: App) => ({ message: `当前环境不支持${names[app]}操作!` })

/** Not installed; and for the login by the phone's own number: no network that could vouch for it. */
const missing = [-8, 30001, 30005]

/** For the `fail` of a call to another app: either it isn't there, or its user thought better of it. */
export const failing =
  (app: App, tell: (reason: { message: string }) => void, declined: () => void) =>
  ({ errMsg = '', code = 0 }: { errMsg?: string; code?: number }) =>
    // The runtime has two words for what the package came without.
    missing.includes(code) || /not (found|find)/.test(errMsg) ? tell(lacking(app)) : declined()
