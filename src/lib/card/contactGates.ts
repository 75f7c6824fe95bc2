import type { UserCard } from '@/api/records/people'
import { showTipsModel } from '@/lib/tips'

type Closed = Pick<UserCard, 'isStrangerVisible' | 'isCardExchangeState' | 'isHidePhoneIntermediate'>

/** Strangers see less of whoever wants it so, until the two have exchanged cards. */
export const isStranger = ({ isStrangerVisible, isCardExchangeState }: Omit<Closed, 'isHidePhoneIntermediate'>) =>
  isStrangerVisible === 1 && isCardExchangeState !== 1

/** A card as strangers see it. */
export function masked<Card extends Partial<UserCard>>(card: Card): Card {
  const mask = '陌生人不可见'
  const { email, personalSignature } = card
  return { ...card, phone: mask, email: email && mask, personalSignature: personalSignature && mask }
}

/** A card comes whole: so much of it may its viewer read, and hand on. */
export const readable = (card: UserCard) => (isStranger(card) ? masked(card) : card)

const strange = '陌生人状态，请先交换名片'
const hidden = '对方已设置隐私保护'

function tellWhy(reason: string | false) {
  if (reason) showTipsModel(reason, 'none', 1500)
  return Boolean(reason)
}

/** Whether somebody's number can't be used; the user is told why. */
export const isNumberClosed = (owner: Closed) =>
  tellWhy(isStranger(owner) ? strange : owner.isHidePhoneIntermediate === 1 && hidden)

/** The same for a list's row, which only has the number as far as it may be read. */
export const isNumberMissing = ({ phone }: { phone: string }) =>
  tellWhy(phone.includes('*') ? hidden : !/^\d+$/.test(phone) && strange)
