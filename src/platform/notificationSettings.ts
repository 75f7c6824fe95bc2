import { askPerson } from './askPerson'
import { virtualPhone } from './virtualPhone'

/** Whether the phone shows the app's notifications. */
export const notificationsAllowed = () => virtualPhone.settings.notificationsAllowed

/** Opens the phone's settings for notifications. */
export async function openNotificationSettings() {
  const answer = await askPerson('系统设置', '允许“Orlimo”发送通知', ['允许', '关闭'])
  virtualPhone.set({ notificationsAllowed: answer === '允许' })
  // The system's settings covered the app; now it comes back to the front.
  document.dispatchEvent(new Event('visibilitychange'))
}
