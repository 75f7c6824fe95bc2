import type { DispatchForm } from '@/api/records/dispatch'

/** What step one of a publication hands on to step two. */
export type DemandBasics = Pick<DispatchForm, 'demandType' | 'title' | 'describeContent' | 'budgetStart' | 'budgetEnd'>
