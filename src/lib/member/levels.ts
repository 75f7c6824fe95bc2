import { getPurchaseVipAmount, getVipUpgradeAndRenewAmount } from '@/api/common-service'
import type { PaidLevel, UserInfo } from '@/api/records/user'
import type { Yuan } from '@/lib/money'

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

/** The levels that are sold, each with the price of a year. */
const plansAt = (priceOf: (level: PaidLevel) => { amount: Yuan } | undefined) =>
  levels.flatMap(({ level, title }) => {
    const price = priceOf(level)
    return price ? [{ level, title, amount: price.amount }] : []
  })

/** For whoever has had no membership. */
export async function getPurchasePlans() {
  const answer = await getPurchaseVipAmount()
  return { ...answer, data: plansAt((level) => answer.data?.find((price) => Number(price.level) === level)) }
}

/** For whoever has had one: another year of it, or of a higher one. */
export async function getRenewalPlans() {
  const answer = await getVipUpgradeAndRenewAmount()
  return { ...answer, data: plansAt((level) => answer.data?.find(({ key }) => key === `RENEW_VIP${level}`)) }
}
