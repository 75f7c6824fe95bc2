import { toCents } from '@/lib/money'

/** As the two amounts are first compared: of a price like 0.29 the product's last cent is lost. */
const wholeCents = (yuan: string | number) => Math.trunc(Number(yuan) * 100)

/** What is wrong with the price of a community and with the reward for whoever brings somebody in. */
export function priceMistake(price: string | number, reward: string | number) {
  if (Number.isNaN(Number(price))) return '请输入入群金额'
  if (Number(price) <= 0) return '金额不能小于 0'
  if (!(Number(reward) >= 0)) return '佣金不能小于 0'
  if (wholeCents(reward) >= wholeCents(price)) return '邀请进群的奖励必须少于入群支付金额'
  if (toCents(String(reward)) * 10 > toCents(String(price)) * 3) return '邀请进群奖励不能高于入群支付金额的30%'
}
