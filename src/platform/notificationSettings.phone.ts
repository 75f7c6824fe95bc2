/*
 * Asks Android or iOS through the runtime's bridge whether notifications may show, and opens the
 * system's page for them. Both ways branch on `os()`; nothing is remembered, so each call reads
 * the present state.
 */
import { os } from './device'

/** The runtime's bridge to Android's and iOS's own classes, which the typings leave open. */
// eslint-disable-next-line @typescript-eslint/no-explicit-any
type Native = any

export const notificationsAllowed = () => (os() === 'android' ? allowedOnAndroid() : allowedOnIos())

function allowedOnAndroid() {
  const activity = plus.android.runtimeMainActivity() as Native
  // The class lives under one of two names, depending on the support library packed in; the second
  // is tried when the first gives null.
  const manager = (plus.android.importClass('android.support.v4.app.NotificationManagerCompat') ??
    plus.android.importClass('androidx.core.app.NotificationManagerCompat')) as Native
  return Boolean(manager.from(activity).areNotificationsEnabled())
}

function allowedOnIos() {
  const application = (plus.ios.importClass('UIApplication') as Native).sharedApplication()
  const settings = application.currentUserNotificationSettings?.()
  // The types are bit flags, so 0 means that no kind of notification is allowed.
  return (settings ? settings.plusGetAttribute('types') : application.enabledRemoteNotificationTypes()) !== 0
}

export function openNotificationSettings() {
  if (os() === 'ios') return plus.runtime.openURL('app-settings:')

  const activity = plus.android.runtimeMainActivity() as Native
  const name = activity.getPackageName()
  const Intent = plus.android.importClass('android.content.Intent') as Native
  const { SDK_INT } = plus.android.importClass('android.os.Build$VERSION') as Native
  const intent = new Intent()
  // Level 24 opens the app's notification page by package and uid, 26 by package alone, and 19
  // only the app's general details.
  if (SDK_INT >= 21) {
    intent.setAction('android.settings.APP_NOTIFICATION_SETTINGS')
    if (SDK_INT >= 26) intent.putExtra('android.provider.extra.APP_PACKAGE', name)
    else {
      intent.putExtra('app_package', name)
      intent.putExtra('app_uid', activity.getApplicationInfo().plusGetAttribute('uid'))
    }
  } else {
    const Uri = plus.android.importClass('android.net.Uri') as Native
    intent.setAction('android.settings.APPLICATION_DETAILS_SETTINGS')
    intent.setData(Uri.fromParts('package', name, null))
  }
  activity.startActivity(intent)
}
