import type { EnrollAnalysisInfo, EnrollProjectStat } from '@/api/records/activity'
import { toYuan, type Cents } from '@/lib/money'
import { isPaidFee, type StoredActivity } from './activities'
import { enrolledIn, type Enrollment } from './enrollments'

const sumOf = (enrollments: Enrollment[]): Cents => enrollments.reduce((sum, { price }) => sum + price, 0)

/** What each fee has brought in, by the name that it had at enrolling; `fees` are named in any case. */
export function projectsOf(enrollments: Enrollment[], fees: string[] = []): EnrollProjectStat[] {
  const byTitle = new Map<string, Enrollment[]>(fees.map((title) => [title, []]))
  for (const enrollment of enrollments) {
    const known = byTitle.get(enrollment.costTitle)
    if (known) known.push(enrollment)
    else byTitle.set(enrollment.costTitle, [enrollment])
  }
  return [...byTitle].map(([costTitle, paid]) => ({
    costTitle,
    enrollNum: paid.length,
    projectTotalAmount: toYuan(sumOf(paid)),
  }))
}

/** In percent. Guests may enroll more often than they are seen, and people without a link at all. */
export const percentage = (part: number, whole: number) =>
  whole ? Math.min(100, Math.round((part / whole) * 1000) / 10) : 0

/** How an activity does, for its organisers. */
export function analysisOf(activity: StoredActivity): EnrollAnalysisInfo {
  const enrolled = enrolledIn(activity)
  const income = sumOf(enrolled)
  const fees = isPaidFee(activity.fee) ? [activity.fee.costTitle] : []
  return {
    totalEnrollNum: enrolled.length,
    totalIncomeAmount: toYuan(income),
    chargeProjectNum: projectsOf(
      enrolled.filter(({ listPrice }) => listPrice),
      fees,
    ).length,
    enrollProjectAnalysisDataList: projectsOf(enrolled, fees),
    totalShareNum: activity.shareNum,
    viewNum: activity.viewNum,
    averageConsumptionAmount: toYuan(Math.round(income / (enrolled.length || 1))),
    enrollRatio: percentage(enrolled.length, activity.viewNum),
    effectiveShareRatio: percentage(enrolled.filter(({ promoterId }) => promoterId).length, activity.shareNum),
  }
}
