import type { StaffApplication } from '@/api/records/shop'
import type { User } from '../user-service/users'
import { table } from '../world'

interface Application {
  id: number
  userId: number
  shopId: number
  /** 0: to the shop as a whole. */
  shopTeamId: number
  status: StaffApplication['status']
}

/** Who wants to work for a shop. */
export const staffApplications = table<Application>('staffApplications', '该申请已撤回')

/** What somebody has asked for and hasn't been told yet. */
const waitingOf = ({ id }: User) => staffApplications.where('userId', id).filter(({ status }) => !status)

/** Whether somebody waits for an answer there: from the shop as a whole, or from that team. */
export const hasApplied = (user: User | undefined, shopId: number, shopTeamId = 0) =>
  Boolean(user && waitingOf(user).some((wish) => wish.shopId === shopId && wish.shopTeamId === shopTeamId))

/** What somebody decides, or has decided: an owner for the whole shop, a manager for the own team. */
export function applicationsFor({ staffLevel, shopTeamId, shopId, vipLevel }: User, which: 'waiting' | 'handled') {
  const own =
    staffLevel === 2 && shopTeamId
      ? staffApplications.where('shopTeamId', shopTeamId)
      : shopId && vipLevel === 3
        ? staffApplications.where('shopId', shopId)
        : []
  return own.filter(({ status }) => (which === 'waiting') === !status)
}

/** Somebody is taken on, becomes a member, opens a shop or closes the account. */
export const withdrawApplications = (user: User) => waitingOf(user).forEach(staffApplications.remove)

/** A team ends: whoever wanted to join it now waits for the shop. */
export function passOnApplications({ id, shopId }: { id: number; shopId: number }) {
  for (const wish of staffApplications.where('shopTeamId', id)) {
    const isDouble = staffApplications
      .where('userId', wish.userId)
      .some((other) => !other.status && other.shopId === shopId && !other.shopTeamId)
    if (!wish.status && isDouble) staffApplications.remove(wish)
    else wish.shopTeamId = 0
  }
}
