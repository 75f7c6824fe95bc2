import { table } from '../world'

/** Somebody has liked, or collected, somebody's card. */
interface Mark {
  id: number
  userId: number
  objUserId: number
}

export const praises = table<Mark>('cardPraises')
export const collections = table<Mark>('cardCollections')

interface CardExchange extends Mark {
  /** 0 requested, 1 exchanged. */
  state: 0 | 1
  /** The one who was asked hasn't looked at it yet. */
  isNew: boolean
}

export const cardExchanges = table<CardExchange>('cardExchanges')
