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
  /** Who has taken the other one's card out of their holder. */
  removedBy?: number[]
}

export const cardExchanges = table<CardExchange>('cardExchanges')

/** Whose cards somebody has got for their own and still keeps, by user id; the oldest exchange first. */
export const exchangedWith = ({ id }: { id: number }) =>
  cardExchanges.rows.flatMap(({ userId, objUserId, state, removedBy }) =>
    state === 1 && [userId, objUserId].includes(id) && !removedBy?.includes(id) ? userId + objUserId - id : [],
  )

/** What others have asked somebody for, and wait for. */
export const requestsTo = ({ id }: { id: number }) =>
  cardExchanges.rows.filter(({ objUserId, state }) => objUserId === id && state === 0)

/** The exchange of cards between two people, whoever asked for it. */
export const exchangeBetween = (one: number, other: number) =>
  cardExchanges.rows.find(
    ({ userId, objUserId }) => (userId === one && objUserId === other) || (userId === other && objUserId === one),
  )
