import type { Id } from '@/api/records/user'
import { pageUrl } from '@/app/navigation'
import { decoded, valuesIn } from '@/lib/outside'
import { sharedPage } from '@/lib/sharing/send'

/** An activity's page; whoever comes this way was brought by `recommendUserId`. */
export const activityPath = (activityId: Id, recommendUserId: Id) =>
  pageUrl('/pages/activity/activityDetail', { activityId, recommendUserId })

/** The same on the share site, as links and codes have it. */
export const activityLink = (activityId: Id, recommendUserId: Id) =>
  sharedPage(activityPath(activityId, recommendUserId))

/** What a page is opened with: a scanned code's text `q` wins over the values beside it. */
export function linkValues({ q = '', ...query }: Record<string, string | undefined> = {}): typeof query {
  const [, scanned = ''] = (decoded(q) ?? q).split('?')
  return { ...query, ...valuesIn(scanned) }
}
