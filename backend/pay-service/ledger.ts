import { percentOf, toYuan, type Cents } from '@/lib/money'
import type { PaidLevel } from '@/api/records/user'
import { backstage } from '../backstage'
import { users, type User } from '../user-service/users'
import { now, table } from '../world'

type Kind = 'shop' | 'agent' | 'staff' | 'other' | 'withdrawal'
/** `leaving`: withdrawn, as long as staff don't refuse the payout. */
type State = 'pending' | 'credited' | 'void' | 'leaving'

interface Entry {
  id: number
  userId: number
  kind: Kind
  /** What it is paid for, in the user's words. */
  title: string
  /** Below 0 for what has left the wallet. */
  amount: Cents
  orderNum: string
  state: State
  time: number
  /** Withdrawals only: the account as it was then, and what tells one that comes again from another one. */
  payee?: { holder: string; openBank: string; settleAccountNo: string }
  key?: string
}

/**
 * All money that users earn and withdraw. Every figure of a wallet is a sum of these. What people earn with an order is
 * booked with its number, and waits until `settleEntries` finds it earned or void.
 */
export const ledger = table<Entry>('ledger')

/** Enters what somebody has earned or withdrawn; nothing is booked for nothing. */
export function book(entry: Omit<Entry, 'id' | 'state' | 'time'>, state: State = 'pending') {
  if (entry.amount) ledger.add({ ...entry, state, time: now() })
}

/** What people are still to earn with an order. */
export const pendingFor = (orderNum: string) =>
  ledger.where('orderNum', orderNum).filter(({ state }) => state === 'pending')

/** An order is completed, or has failed: so has all that was to be earned with it. */
export const settleEntries = (orderNum: string, state: 'credited' | 'void') =>
  pendingFor(orderNum).forEach((entry) => (entry.state = state))

/** What is pending for others, which the seller pays. */
export const sharesOf = (orderNum: string): Cents => pendingFor(orderNum).reduce((sum, { amount }) => sum + amount, 0)

/** Goods were paid back: nobody earns with them, and the seller keeps the rest, as the postage. */
export function settleReturn(orderNum: string, rest: Cents) {
  for (const entry of pendingFor(orderNum)) {
    const isKept = entry.kind === 'shop' && rest > 0
    Object.assign(entry, isKept ? { amount: rest, state: 'credited' } : { state: 'void' })
  }
}

/**
 * Somebody has paid for a membership: whoever brought them earns a fifth, and that one's own inviter a tenth, each if
 * they are members of that level themselves.
 */
export function bookAgents({ id, recommendUserId }: User, level: PaidLevel, price: Cents, orderNum: string) {
  const first = users.get(recommendUserId)
  const second = users.get(first?.recommendUserId ?? 0)
  const shares: [User | undefined, number, string][] = [
    [first, 20, '人脉开通会员'],
    [second, 10, '二级人脉开通会员'],
  ]
  for (const [agent, percent, title] of shares)
    if (agent && agent.id !== id && agent.vipLevel >= level)
      book({ userId: agent.id, kind: 'agent', title, amount: percentOf(price, percent), orderNum })
}

/** The sums that somebody's wallet shows. */
export function figuresOf({ id }: { id: number }) {
  const own = ledger.where('userId', id)
  const sum = (counts: (entry: Entry) => boolean) =>
    toYuan(own.filter(counts).reduce((total, { amount }) => total + amount, 0))
  const income = (kind: Kind) => sum((entry) => entry.kind === kind && entry.state === 'credited')
  return {
    totalAmount: sum(({ state }) => state === 'credited' || state === 'leaving'),
    invitationRegisterAmount: income('agent'),
    shopAmount: income('shop'),
    employeeCommissionAmount: income('staff'),
    toBeSettledAmount: sum(({ state }) => state === 'pending'),
  }
}

backstage('ledger', '收益明细', {}, () =>
  [...ledger.rows].reverse().map(({ amount, ...entry }) => ({ ...entry, amount: toYuan(amount) })),
)
