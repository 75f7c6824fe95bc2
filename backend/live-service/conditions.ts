import type { LiveConditions } from '@/api/records/live'
import { certificationOf } from '../pay-service/merchants'
import { contactCount, invitedCount } from '../user-service/connections'
import { isComplete, type User } from '../user-service/users'

/** Members of the highest level need no contacts. */
const neededContacts = 1000

/** Whether somebody may broadcast, and what is still missing. */
export function conditionsOf(user: User): LiveConditions {
  const contactsNum = contactCount(user)
  const perfectBusinessCard = isComplete(user) ? 1 : 0
  const perfectMerchant = certificationOf(user) === 2 ? 1 : 0
  const isKnown = user.vipLevel === 3 || (user.vipLevel > 0 && contactsNum >= neededContacts)
  return {
    liveStatus: perfectBusinessCard && perfectMerchant && isKnown ? 1 : 0,
    vipLevel: user.vipLevel,
    contactsNum,
    perfectBusinessCard,
    perfectMerchant,
  }
}

/** Only who has brought many people to the app may have viewers on the screen. */
export const mayHaveCoHosts = (user: User) => user.vipLevel === 3 && invitedCount(user) >= 1000
