import type { PersonalCenter } from '@/api/records/people'
import { table } from '../world'

type Figures = Pick<PersonalCenter, 'totalAmount' | 'staffWaitReviewNum'>

/** What areas that don't count for themselves yet would say, under the user's own id. */
export const personalFigures = table<Partial<Figures> & { id: number }>('personalFigures')

export const figuresOf = ({ id }: { id: number }): Figures => ({
  ...{ totalAmount: 0, staffWaitReviewNum: 0 },
  ...personalFigures.get(id),
})
