import { toYuan, type Cents } from '@/lib/money'
import { backstage } from '../backstage'
import { table } from '../world'

interface Earning {
  id: number
  userId: number
  /** What it is paid for, in the user's words. */
  title: string
  amount: Cents
  orderNum: string
  state: 'pending' | 'credited' | 'void'
}

/** What users earn with orders: pending until the order is completed, void if it fails or the goods go back. */
export const earnings = table<Earning>('earnings')

export const book = (earning: Pick<Earning, 'userId' | 'title' | 'amount' | 'orderNum'>) =>
  void (earning.amount > 0 && earnings.add({ ...earning, state: 'pending' }))

export const settleEarnings = (orderNum: string, state: 'credited' | 'void') =>
  earnings.rows
    .filter((earning) => earning.orderNum === orderNum && earning.state === 'pending')
    .forEach((earning) => (earning.state = state))

backstage('earnings', '返现与佣金', {}, () =>
  [...earnings.rows].reverse().map(({ amount, ...earning }) => ({ ...earning, amount: toYuan(amount) })),
)
