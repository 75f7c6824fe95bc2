import {
  addForwardNum,
  applyCardExchange,
  editCollectionUserCard,
  editPraiseUserCard,
  getCardApplyExchangeRemind,
} from '@/api/user-service'
import { answer, answerUser } from '../call'
import { Refusal } from '../reply'
import { exchangeState } from './cards'
import { cardExchanges, cardLikes, collectedCards } from './relations'
import { users } from './users'

answerUser(editPraiseUserCard, (fields, user) => cardLikes.edit(users.existing(fields.beLikedUserId), user, fields))

answerUser(editCollectionUserCard, (fields, user) =>
  collectedCards.edit(users.existing(fields.collectedUserId), user, fields),
)

answer(addForwardNum, ({ beObjUserId }) => void users.existing(beObjUserId).forwardNum++)

answerUser(applyCardExchange, ({ exchangeUserId }, user) => {
  const owner = users.existing(exchangeUserId)
  if (owner.id === user.id) throw new Refusal('不能与自己交换名片')
  const asked = cardExchanges.rows.find(({ userId, objUserId }) => userId === owner.id && objUserId === user.id)
  // Whoever is asked back has what they wanted.
  if (asked) asked.state = 1
  else if (exchangeState(owner, user) === -1)
    cardExchanges.add({ userId: user.id, objUserId: owner.id, state: 0, isNew: true })
})

answerUser(
  getCardApplyExchangeRemind,
  (_, user) =>
    cardExchanges.rows.filter(({ objUserId, state, isNew }) => objUserId === user.id && state === 0 && isNew).length,
)
