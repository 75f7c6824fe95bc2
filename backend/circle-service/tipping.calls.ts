import { saveAlbumAppreciateOrder, saveCircleAppreciateOrder } from '@/api/order-service'
import { toCents, toYuan } from '@/lib/money'
import { albums } from '../album-service/albums'
import { answerUser } from '../call'
import { checked, is } from '../checks'
import { placeOrder, whenPaid } from '../order-service/orders'
import { Refusal } from '../reply'
import type { User } from '../user-service/users'
import { now } from '../world'
import { circleFor, circles } from './circles'
import { tips } from './tips'

function tip(user: User, fields: Parameters<typeof placeOrder>[1] & { amount: number | string }, ownerId: number) {
  if (ownerId === user.id) throw new Refusal('不能赞赏自己')
  return toYuan(checked(fields, { amount: is.amount('赞赏金额') }).amount)
}

answerUser(saveCircleAppreciateOrder, (fields, user) => {
  const circle = circleFor(user, fields.circleId)
  const price = tip(user, fields, circle.ownerId)
  return placeOrder(user, fields, 5, { kind: 'circleTip', subjectId: circle.id, price })
})

whenPaid('circleTip', ({ userId, subjectId, price }) => {
  const { ownerId } = circles.existing(subjectId)
  tips.add({ userId, ownerId, circleId: subjectId, albumId: 0, amount: toCents(price), time: now() })
})

answerUser(saveAlbumAppreciateOrder, (fields, user) => {
  const album = albums.existing(fields.albumId)
  const price = tip(user, fields, album.userId)
  return placeOrder(user, fields, 9, { kind: 'albumTip', subjectId: album.id, price })
})

whenPaid('albumTip', ({ userId, subjectId, price }) => {
  const { userId: ownerId } = albums.existing(subjectId)
  tips.add({ userId, ownerId, circleId: 0, albumId: subjectId, amount: toCents(price), time: now() })
})
