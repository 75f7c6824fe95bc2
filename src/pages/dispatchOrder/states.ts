import type { DispatchBusinessStatus, DispatchDemand, OrderTakingStatus } from '@/api/records/dispatch'

const grey = 'text-muted'

const demandStates: Record<DispatchBusinessStatus, { name: string; color: string }> = {
  0: { name: '匹配中', color: 'text-orange-700' },
  1: { name: '已成单', color: 'text-accent' },
  2: { name: '已取消', color: grey },
  3: { name: '未成单', color: grey },
}

/** What a demand's state is called, and its colour. One of which nobody tells more is open. */
export const stateOf = ({ businessStatus = 0 }: Pick<DispatchDemand, 'businessStatus'>) =>
  demandStates[businessStatus] ?? demandStates[0]

/** What a demand pays, as 500-800元; nothing where nobody tells it. */
export const budgetOf = ({ budgetStart, budgetEnd }: Pick<DispatchDemand, 'budgetStart' | 'budgetEnd'>) =>
  budgetEnd || budgetEnd === 0 ? `${budgetStart}-${budgetEnd}元` : ''

/** What the state of somebody's enrolment for a demand is called, and its colour. */
export const enrolmentStates: Record<OrderTakingStatus, { name: string; color: string }> = {
  0: { name: '已报名', color: 'text-accent' },
  1: { name: '被选中', color: 'text-orange-700' },
  2: { name: '任务已取消', color: grey },
  3: { name: '已完成', color: grey },
}
