import type { SystemMessage } from '@/api/records/common'
import type { PushPayload } from '@/api/records/push'
import { pushToUser } from '../pushes'
import { now, table } from '../world'

interface StoredMessage extends Omit<SystemMessage, 'createTime'> {
  id: number
  userId: number
  /** 0 system messages, 1 review notices. */
  classifyId: 0 | 1
  time: number
  isRead: boolean
}

export const systemMessages = table<StoredMessage>('systemMessages')

type Told = Pick<SystemMessage, 'title' | 'message'> & Partial<Omit<StoredMessage, 'id' | 'userId' | 'time' | 'isRead'>>

/** Tells somebody something: on the messages tab, and on the phone, where a tap leads by `jumpType`. */
export function tellUser(userId: number, told: Told, push: Partial<PushPayload> = {}) {
  const message = { businessType: 0, isJump: 0 as const, classifyId: 0 as const, ...told }
  pushToUser(userId, { jumpType: message.classifyId, title: message.title, body: message.message, ...push })
  return systemMessages.add({ ...message, userId, time: now(), isRead: false })
}

/** How many notices somebody hasn't read, of all or of one class. */
export const unreadNotices = (userId: number, classifyId?: 0 | 1) =>
  systemMessages
    .where('userId', userId)
    .filter((message) => !message.isRead && (classifyId === undefined || message.classifyId === classifyId)).length
