import { currentRoute, currentUrl, replacePage } from './navigation'

/** Puts the login in the place of the page in front, which comes back afterwards. Whoever is signing in stays there. */
export function toLogin() {
  const isSigningIn = /^pages\/(login\/(login|register|forgetPassWord|wx)|wallet\/appPay)/.test(currentRoute())
  if (!isSigningIn) replacePage('/pages/login/login', { redirectTo: currentUrl() })
}
