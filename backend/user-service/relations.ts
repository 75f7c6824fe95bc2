import { marks } from '../marks'
import { table } from '../world'

export const cardLikes = marks('cardLikes')
export const collectedCards = marks('collectedCards')

interface CardExchange {
  id: number
  userId: number
  objUserId: number
  /** 0 requested, 1 exchanged. */
  state: 0 | 1
  /** The one who was asked hasn't looked at it yet. */
  isNew: boolean
}

export const cardExchanges = table<CardExchange>('cardExchanges')
