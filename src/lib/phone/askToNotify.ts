import { storage } from '@/lib/storage'
import { askPermission } from './permission'

/** Android 13 shows notifications only once the user has agreed. Asks a single time: whoever refuses has said so. */
export function askToNotify() {
  if (storage.get('askedToNotify')) return
  storage.set('askedToNotify', true)
  askPermission({
    permission: 'POST_NOTIFICATIONS',
    title: '通知权限',
    desc: '用于提醒您新的消息、订单和活动！',
    question: '是否允许“Orlimo”向您发送通知?',
  })
}
