import { accepted } from '@/api/accepted'
import { getCircleDetails } from '@/api/circle-service'
import type { LedCircleRow } from '@/api/records/circle'
import type { Id } from '@/api/records/user'
import { config } from '@/app/config'
import { openPage } from '@/app/navigation'
import { isConfirmed, withLoading } from '@/lib/tips'
import { keepCircle } from './lastCircle'

/** Opens the code that lets people into a community of the user's. */
export async function openInvitation(circleId: Id) {
  keepCircle(await withLoading(accepted(getCircleDetails({ circleId }))))
  openPage('/pages/associationManger/associationMangerCodes', { circleId })
}

/**
 * Opens the page that promotes one of the user's communities, with the settings of its last promotion if there was one.
 * Outside of test servers a community needs 200 members: with fewer, the user is asked to invite some.
 */
export async function promoteCircle({ circleId, memberNum, extensionStatus, extensionOrderId }: LedCircleRow) {
  if (config().isDevelopment || memberNum >= 200) {
    const last = extensionStatus === 2 && { orderId: extensionOrderId }
    return openPage('/pages/myPoint/recomGroup', { circleId, ...last })
  }
  const reason = '您的社群人数不足，无法推广\n（推广条件：社群人数满200人）'
  if (await isConfirmed(reason, '', { yes: '邀请加群' })) await openInvitation(circleId)
}
