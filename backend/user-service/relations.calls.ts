/*
 * Answers the calls by which people like, collect and forward cards, and exchange them. An
 * exchange is one row for two people: applying adds it with state 0, and agreeing, or applying in
 * return, sets it to 1. After that each side can put the other's card away through removedBy
 * without touching what the other side keeps.
 */
import { JumpType } from '@/api/records/push'
import {
  addForwardNum,
  agreeExchangeCard,
  applyCardExchange,
  delApplyExchangeCard,
  delExchangeCard,
  editCollectionUserCard,
  editPraiseUserCard,
  getCardApplyExchangeRemind,
} from '@/api/user-service'
import { answer, answerUser } from '../call'
import { checked, is } from '../checks'
import { pushToUser } from '../pushes'
import { Refusal } from '../reply'
import { exchangeState } from './cards'
import { tellNewConnection } from './connections'
import { cardExchanges, exchangeBetween, exchangedWith, requestsTo } from './relations'
import { cardLikes, collectedCards, users, type User } from './users'

answerUser(editPraiseUserCard, (fields, user) => cardLikes.edit(users.existing(fields.beLikedUserId), user, fields))

answerUser(editCollectionUserCard, (fields, user) =>
  collectedCards.edit(users.existing(fields.collectedUserId), user, fields),
)

answer(addForwardNum, ({ beObjUserId }) => void users.existing(beObjUserId).forwardNum++)

/** Both have the other one's card now. */
function exchange(asked: (typeof cardExchanges.rows)[number], user: User) {
  asked.state = 1
  tellNewConnection(asked.userId, user)
}

answerUser(applyCardExchange, ({ exchangeUserId }, user) => {
  const owner = users.existing(exchangeUserId)
  if (owner.id === user.id) throw new Refusal('不能与自己交换名片')
  // A closed account keeps a record under its id, so the lookup above still finds it; the empty
  // phone gives it away.
  if (!owner.phone) throw new Refusal('该用户已注销')
  // Looks in both directions, so that a request in return meets the existing row instead of adding
  // a second.
  const known = exchangeBetween(owner.id, user.id)
  // Three cases change something: no row yet makes a request, a finished exchange gives the caller
  // back a card they had put away, and the other's open request is accepted. The caller's own open
  // request stays as it is, so asking twice sends one push.
  if (!known) {
    cardExchanges.add({ userId: user.id, objUserId: owner.id, state: 0, isNew: true })
    pushToUser(owner.id, { jumpType: JumpType.exchanges, title: '交换名片', body: `${user.name} 请求与你交换名片` })
  } else if (known.state === 1) known.removedBy = known.removedBy?.filter((id) => id !== user.id)
  // Whoever is asked back has what they wanted.
  else if (known.userId === owner.id) exchange(known, user)
  return exchangeState(owner, user)
})

/** The requests to somebody that a call names, by who asked. */
const requestsFrom = (ids: number[], user: User) => requestsTo(user).filter(({ userId }) => ids.includes(userId))
const people = { ids: is.joined(is.id) }

answerUser(agreeExchangeCard, (fields, user) => {
  const { ids } = checked(fields, people)
  const asked = requestsFrom(ids, user)
  // Whoever heard no answer accepts once more.
  const isDone = exchangedWith(user).some((id) => ids.includes(id))
  // Ids without an open request are passed over; the refusal comes only if none of them has asked
  // or exchanged.
  if (!asked.length && !isDone) throw new Refusal('对方没有申请交换名片')
  asked.forEach((request) => exchange(request, user))
})

// Drops open requests alone; a finished exchange isn't among them and stays.
answerUser(delApplyExchangeCard, (fields, user) =>
  requestsFrom(checked(fields, people).ids, user).forEach(cardExchanges.remove),
)

answerUser(delExchangeCard, ({ exchangeUserId }, user) => {
  const known = exchangeBetween(is.id(exchangeUserId), user.id)
  if (known?.state !== 1) throw new Refusal('你们还没有交换名片')
  // The row stays for the other side. The set keeps an id from standing twice: [5] becomes [5, 7]
  // when 7 removes the card, and stays so if 7 repeats it.
  known.removedBy = [...new Set([...(known.removedBy ?? []), user.id])]
})

answerUser(getCardApplyExchangeRemind, (_, user) => requestsTo(user).filter(({ isNew }) => isNew).length)
