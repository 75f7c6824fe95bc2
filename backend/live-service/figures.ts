import type { InviteRankRow, LiveFigures } from '@/api/records/live'
import { toYuan } from '@/lib/money'
import { goodsOrders } from '../order-service/goodsOrders'
import { counted } from '../sorted'
import { countdown } from '../time'
import { users } from '../user-service/users'
import { now, table } from '../world'
import { liveVisits, type StoredLive } from './lives'

/** Who has come into a live's community by way of the live, each once, even if they have left since. */
export const liveJoins = table<{ id: number; liveId: number; userId: number; /** 0: nobody. */ inviterId: number }>(
  'liveJoins',
)

export const durationOf = ({ createTime, endTime }: StoredLive) => countdown((endTime || now()) - createTime)

export function figuresOf(live: StoredLive): LiveFigures {
  const { shopId } = users.get(live.anchorUserId) ?? {}
  const sold = goodsOrders.where('liveId', live.id).filter((order) => order.payTime && order.shopId === shopId)
  return {
    totalAudience: liveVisits.count(live),
    joinCircleNum: liveJoins.where('liveId', live.id).length,
    praiseNum: live.praiseNum,
    goodsSaleAmount: toYuan(sold.reduce((sum, { price }) => sum + price, 0)),
  }
}

/** Who has brought people into the community during the live, the most successful first. */
export function rankingOf({ id }: StoredLive): InviteRankRow[] {
  const inviters = liveJoins.where('liveId', id).flatMap(({ inviterId }) => inviterId || [])
  return counted(inviters).map(([inviterId, inviteNum]) => {
    const { face, name } = users.existing(inviterId)
    return { face, userName: name, inviteNum }
  })
}
