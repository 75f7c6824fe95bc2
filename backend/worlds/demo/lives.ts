/*
 * Fills two circles with live broadcasts in three stages: finished ones for circle 3001, an
 * announcement of a coming one there, and one in progress for circle 3003. The finished lives are
 * backdated records, and buyers and new members are tied to them from orders and memberships that
 * already exist. The live in progress goes through the steering functions instead, so it takes the
 * same path as one started in the app. Circles, users, goods and orders therefore have to be in
 * place first.
 */
import { circles, membersOf } from '../../circle-service/circles'
import { onSale } from '../../goods-service/goods'
import { liveJoins } from '../../live-service/figures'
import { lives, liveVisits } from '../../live-service/lives'
import { announce, subscriptions } from '../../live-service/notices'
import { addGoods, pauseLive, startLive } from '../../live-service/steering'
import { goodsOrders } from '../../order-service/goodsOrders'
import { users } from '../../user-service/users'
import { day, hour, now } from '../../world'

export const after = ['communities', 'goods', 'orders', 'shops']

export default function () {
  seedPast()
  seedNotices()
  seedRunning()
}

/** Each with its cover, its age in days, its viewers and likes, and how many members have come by it. */
const past = [
  ['云上茶会：盲评三款绿茶', 5, 30, 264, 1840, 6],
  ['明前龙井开炒直播', 1, 12, 1328, 12_650, 18],
] as const

function seedPast() {
  const circle = circles.existing(3001)
  const { shopId } = users.existing(circle.ownerId)
  // The filter makes a new array, so the splices below use up this list and not the order table.
  // Each past live takes the next three paid orders, and no order lands in two lives; a short list
  // just gives fewer.
  const sold = goodsOrders.rows.filter((order) => order.shopId === shopId && order.payTime)
  const newcomers = membersOf(circle).filter(({ type }) => type === 2)
  for (const [title, cover, days, viewers, praiseNum, joined] of past) {
    const createTime = now() - days * day
    const live = lives.add({
      circleId: circle.id,
      anchorUserId: circle.ownerId,
      title,
      cover: `bucket://demo/covers/${cover}.jpg`,
      createTime,
      endTime: createTime + 1.4 * hour,
      praiseNum,
    })
    liveVisits.addStrangers(live, viewers)
    // Six joiners get the inviters 1016, 0, 1005, 1016, 1016, 0, as the four ids repeat by
    // position.
    newcomers
      .splice(0, joined)
      .forEach(({ userId }, at) => liveJoins.add({ liveId: live.id, userId, inviterId: [1016, 0, 1005, 1016][at % 4] }))
    sold.splice(0, 3).forEach((order) => (order.liveId = live.id))
  }
}

function seedNotices() {
  const title = '新茶试茶会现场直播，带你盲评三款明前茶'
  // Rounds up to a full hour before adding three days: at 14:20 UTC the start is 15:00 UTC three
  // days on.
  const startTime = Math.ceil(now() / hour) * hour + 3 * day
  const notice = announce({ circleId: 3001, anchorUserId: 1001, title, startTime })
  subscriptions.addStrangers(notice, 36)
}

/** An owner is live, and has stepped away for a moment: nobody sends a picture in this world until somebody plays one. */
function seedRunning() {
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
