import { saveAlbumAppreciateOrder, saveCircleAppreciateOrder } from '@/api/order-service'
import { albums } from '../album-service/albums'
import { is } from '../checks'
import { orderKind } from '../order-service/orders'
import { sell } from '../order-service/sell'
import { book } from '../pay-service/ledger'
import { Refusal } from '../reply'
import type { User } from '../user-service/users'
import { now } from '../world'
import { circleFor } from './circles'
import { tips, type Tip } from './tips'

type Tipped = Pick<Tip, 'ownerId' | 'circleId' | 'albumId'>

const tipOrders = orderKind<Tipped>('tipOrders', {
  paid({ userId, ownerId, circleId, albumId, price, orderNum }) {
    tips.add({ userId, ownerId, circleId, albumId, amount: price, time: now() })
    book({ userId: ownerId, kind: 'other', title: '赞赏收入', amount: price, orderNum }, 'credited')
  },
})

function tip(user: User, price: number, tipped: Tipped) {
  if (tipped.ownerId === user.id) throw new Refusal('不能赞赏自己')
  return { price, ...tipped }
}

const amount = is.amount('赞赏金额')

sell(saveCircleAppreciateOrder, tipOrders, 5, { circleId: is.id, amount }, ({ circleId, amount }, user) =>
  tip(user, amount, { ownerId: circleFor(user, circleId).ownerId, circleId, albumId: 0 }),
)

sell(saveAlbumAppreciateOrder, tipOrders, 9, { albumId: is.id, amount }, ({ albumId, amount }, user) =>
  tip(user, amount, { ownerId: albums.existing(albumId).userId, circleId: 0, albumId }),
)
