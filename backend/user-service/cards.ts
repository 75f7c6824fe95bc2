import type { CardExchangeState, PersonRow } from '@/api/records/people'
import { exchangeBetween } from './relations'
import { collectedCards, type User } from './users'

/** Who asked sees that it is under way; who was asked sees nothing yet, and may ask back. */
export function exchangeState(owner: User, viewer?: User): CardExchangeState {
  if (!viewer) return -1
  if (viewer.id === owner.id) return 1
  const known = exchangeBetween(owner.id, viewer.id)
  if (known?.state === 1) return known.removedBy?.includes(viewer.id) ? -1 : 1
  return known?.userId === viewer.id ? 0 : -1
}

/** Stands in place of what strangers don't see. */
export const hidden = '陌生人不可见'

/** Whether the owner hides what is on the card from this viewer. */
export const isClosedTo = (owner: User, viewer?: User) =>
  owner.isStrangerVisible === 1 && exchangeState(owner, viewer) !== 1

/** A phone number without its middle. */
export const masked = (phone: string) => phone.replace(/^(\d{3})\d{4}/, '$1****')

/** The contact lines of somebody's card, as far as this viewer may read them. */
export function contactsOf(owner: User, viewer?: User): Pick<User, 'phone' | 'email' | 'personalSignature'> {
  const { phone, email, personalSignature } = owner
  if (viewer?.id === owner.id) return { phone, email, personalSignature }
  if (isClosedTo(owner, viewer)) {
    return { phone: phone && hidden, email: email && hidden, personalSignature: personalSignature && hidden }
  }
  const shown = owner.isHidePhoneIntermediate ? masked(phone) : phone
  return { phone: shown, email, personalSignature }
}

/** Somebody in a list, as this viewer sees them. */
export function personRow(person: User, viewer: User): PersonRow {
  const { id: userId, face, name, job } = person
  const { phone, personalSignature } = contactsOf(person, viewer)
  return {
    userId,
    face,
    name,
    job,
    phone,
    personalSignature,
    cardExchangeStatus: exchangeState(person, viewer),
    collectionStatus: collectedCards.has(person, viewer),
  }
}
