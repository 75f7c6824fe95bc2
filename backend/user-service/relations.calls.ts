import {
  addForwardNum,
  applyCardExchange,
  editCollectionUserCard,
  editPraiseUserCard,
  getCardApplyExchangeRemind,
} from '@/api/user-service'
import type { Id } from '@/api/records/user'
import type { TakeBack } from '@/api/records/common'
import { answerUser } from '../call'
import { Refusal } from '../reply'
import { cardExchanges, collections, praises } from './relations'
import { users, type User } from './users'

function cardOwner(id: Id) {
  const owner = users.get(id)
  if (!owner) throw new Refusal('该用户不存在')
  return owner
}

/** Sets the mark or takes it back, and counts it on the card; doing it twice changes nothing. */
function mark(marks: typeof praises, count: 'praiseNum' | 'collectNum', user: User, id: Id, type: TakeBack) {
  const owner = cardOwner(id)
  const given = marks.rows.find(({ userId, objUserId }) => userId === user.id && objUserId === owner.id)
  if (type === 0 && !given) {
    marks.add({ userId: user.id, objUserId: owner.id })
    owner[count]++
  } else if (type === 1 && given) {
    marks.remove(given)
    owner[count]--
  }
}

answerUser(editPraiseUserCard, ({ beLikedUserId, type }, user) => mark(praises, 'praiseNum', user, beLikedUserId, type))

answerUser(editCollectionUserCard, ({ collectedUserId, type }, user) =>
  mark(collections, 'collectNum', user, collectedUserId, type),
)

answerUser(addForwardNum, ({ beObjUserId }) => void cardOwner(beObjUserId).forwardNum++)

answerUser(applyCardExchange, ({ exchangeUserId }, user) => {
  const owner = cardOwner(exchangeUserId)
  if (owner.id === user.id) throw new Refusal('不能与自己交换名片')
  const between = [user.id, owner.id]
  const known = cardExchanges.rows.some(
    ({ userId, objUserId }) => between.includes(userId) && between.includes(objUserId),
  )
  if (!known) cardExchanges.add({ userId: user.id, objUserId: owner.id, state: 0, isNew: true })
})

answerUser(
  getCardApplyExchangeRemind,
  (_, user) =>
    cardExchanges.rows.filter(({ objUserId, state, isNew }) => objUserId === user.id && state === 0 && isNew).length,
)
