import { askPerson } from './askPerson'
import { virtualPhone } from './virtualPhone'

export const notificationsAllowed = () => virtualPhone.settings.notificationsAllowed

export async function openNotificationSettings() {
  const answer = await askPerson('系统设置', '允许“Orlimo”发送通知', ['允许', '关闭'])
  virtualPhone.set({ notificationsAllowed: answer === '允许' })
  // The system's settings covered the app; now it comes back to the front.
  document.dispatchEvent(new Event('visibilitychange'))
}
