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
import { checked, is } from '../checks'
import { Refusal } from '../reply'
import { cardExchanges, collections, praises } from './relations'
import { users, type User } from './users'

/** Sets the mark or takes it back, and counts it on the card; doing it twice changes nothing. */
function mark(marks: typeof praises, count: 'praiseNum' | 'collectNum', user: User, id: Id, sent: { type: TakeBack }) {
  const { type } = checked(sent, { type: is.oneOf([0, 1]) })
  const owner = users.existing(id)
  const given = marks.rows.find(({ userId, objUserId }) => userId === user.id && objUserId === owner.id)
  if (type === 0 && !given) {
    marks.add({ userId: user.id, objUserId: owner.id })
    owner[count]++
  } else if (type === 1 && given) {
    marks.remove(given)
    owner[count]--
  }
}

answerUser(editPraiseUserCard, (fields, user) => mark(praises, 'praiseNum', user, fields.beLikedUserId, fields))

answerUser(editCollectionUserCard, (fields, user) =>
  mark(collections, 'collectNum', user, fields.collectedUserId, fields),
)

answerUser(addForwardNum, ({ beObjUserId }) => void users.existing(beObjUserId).forwardNum++)

answerUser(applyCardExchange, ({ exchangeUserId }, user) => {
  const owner = users.existing(exchangeUserId)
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
