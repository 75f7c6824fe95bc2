import type { CircleMessageType } from '@/api/records/circleMessage'
import { users } from '../user-service/users'
import { table } from '../world'

interface StoredMessage {
  id: number
  circleId: number
  userId: number
  type: CircleMessageType
  /** As in `CircleMessage`, but for a shop card: that one holds whose shop it shows. */
  content: string
  /** In seconds, of a recording or a video. */
  time?: number
  createTime: number
  /** The message that it repeats. */
  forwardedId?: number
  /** Its sender's name for it. */
  key?: string
}

/** The chat rooms of all communities, oldest first. */
export const messages = table<StoredMessage>('circleMessages', '该消息已被删除')

export const senderOf = ({ userId }: StoredMessage) => users.existing(userId)

/** The last line of a community's chat. */
export const lastMessage = ({ id }: { id: number }) => messages.where('circleId', id).at(-1)
