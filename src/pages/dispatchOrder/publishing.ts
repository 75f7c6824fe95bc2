import type { DispatchForm } from '@/api/records/dispatch'

declare module '@/lib/storage' {
  interface Stored {
    /** Step two of a publication, as long as its user is back on step one. */
    needBaseInfo: string
  }
}

/** What step one of a publication hands on to step two. */
export type DemandBasics = Pick<DispatchForm, 'demandType' | 'title' | 'describeContent' | 'budgetStart' | 'budgetEnd'>
