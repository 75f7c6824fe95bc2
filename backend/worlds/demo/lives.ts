import { circles } from '../../circle-service/circles'
import { onSale } from '../../goods-service/goods'
import { liveVisits } from '../../live-service/lives'
import { addGoods, pauseLive, startLive } from '../../live-service/steering'
import { users } from '../../user-service/users'

export const after = ['communities', 'goods', 'shops']

/** An owner is live, and has stepped away for a moment: nobody sends a picture in this world until somebody plays one. */
export default function () {
  const { id: circleId, ownerId, cover } = circles.existing(3003)
  const title = '小店第一批货怎么挑？带着账本聊'
  const live = startLive(users.existing(ownerId), { id: 1100, circleId, title, cover })
  addGoods(
    live,
    onSale(users.existing(ownerId).shopId)
      .map(({ id }) => id)
      .slice(0, 6),
  )
  live.praiseNum = 1286
  liveVisits.addStrangers(live, 347)
  pauseLive(live)
}
