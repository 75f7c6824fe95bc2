import { getPurchaseVipAmount, getVipUpgradeAndRenewAmount } from '@/api/common-service'
import type { PaidLevel, UserInfo } from '@/api/records/user'

interface Level {
  level: PaidLevel
  title: string
  /** What buying it outright is called. */
  offer: string
  color: string
  count: string
  /** Pictures of what members can do, by number; the first `news` of them come with this level. */
  privileges: number[]
  news: number
}

/** The three memberships and what they hold. */
export const levels: Level[] = [
  {
    level: 1,
    title: '黄金会员',
    offer: '个人版+\n代理/年',
    color: '#D79408',
    count: '6项专属特权',
    news: 0,
    privileges: [6, 5, 4, 3, 2, 14],
  },
  {
    level: 2,
    title: '铂金会员',
    offer: '企业版+\n高级代理/年',
    color: '#3A9CA2',
    count: '10项专属特权',
    news: 4,
    privileges: [16, 9, 8, 7, 6, 5, 4, 3, 2, 15],
  },
  {
    level: 3,
    title: '钻石会员',
    offer: '招商版+\n城市合伙人/年',
    color: '#3E697E',
    count: '15项专属特权',
    news: 4,
    privileges: [17, 12, 11, 10, 16, 9, 8, 7, 6, 5, 4, 3, 2, 1, 13],
  },
]

/** A membership by its name. */
export const levelTitle = (level: number) => levels[level - 1]?.title ?? ''

/** The level that somebody has, or last had; 0: none ever. */
export const lastLevel = (user?: UserInfo) => user?.vipLevel || user?.vipExpireLevel || 0

/** The levels that are sold, each with the price of a year: of the first one, or of another for whoever has had one. */
export async function getPlans(isFirst: boolean) {
  const { data, ...answer } = await (isFirst ? getPurchaseVipAmount() : getVipUpgradeAndRenewAmount())
  const plans = levels.flatMap(({ level, title }) => {
    const price = data?.find((one) => (one.key ?? `RENEW_VIP${one.level}`) === `RENEW_VIP${level}`)
    return price ? [{ level, title, amount: price.amount }] : []
  })
  return { ...answer, data: plans }
}
