import { table } from '../world'
import { whenClosed } from './closing'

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

/** Cards that were exchanged stay with the other one; what was only asked for leads to nobody any more. */
whenClosed(({ id }) =>
  [...cardExchanges.where('userId', id), ...cardExchanges.where('objUserId', id)]
    .filter(({ state }) => state === 0)
    .forEach(cardExchanges.remove),
)

/** Whose cards somebody has got for their own and still keeps, by user id; the oldest exchange first. */
export const exchangedWith = ({ id }: { id: number }) =>
  [...cardExchanges.where('userId', id), ...cardExchanges.where('objUserId', id)]
    .filter(({ state, removedBy }) => state === 1 && !removedBy?.includes(id))
    .sort((a, b) => a.id - b.id)
    .map(({ userId, objUserId }) => userId + objUserId - id)

/** What others have asked somebody for, and wait for. */
export const requestsTo = ({ id }: { id: number }) =>
  cardExchanges.where('objUserId', id).filter(({ state }) => state === 0)

const askedBy = (one: number, other: number) =>
  cardExchanges.where('userId', one).find(({ objUserId }) => objUserId === other)

/** The exchange of cards between two people, whoever asked for it. */
export const exchangeBetween = (one: number, other: number) => askedBy(one, other) ?? askedBy(other, one)
