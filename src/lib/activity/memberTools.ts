import type { ApiResponse } from '@/api/service'
import type { VipLevel } from '@/api/records/user'
import { offerMembership } from '@/lib/member/gates'
import { told } from '@/lib/tips'
import { useMe } from '@/store/me'

interface Need {
  isCreator: boolean
  /** The creator's. */
  vipLevel: number
  /** What contact persons need of it; an active membership of any level is enough for the creator. */
  level?: VipLevel
}

/** Some things need the membership of an activity's creator. Whoever can't have them reads why, or is offered one. */
export function mayUse({ isCreator, vipLevel, level = 1 }: Need, creatorText: string, contactText: string) {
  const isOpen = !level || (isCreator ? useMe().membership === 'active' : vipLevel >= level)
  if (!isOpen && isCreator) offerMembership(creatorText)
  else if (!isOpen) told(contactText, '提示', '确实')
  return isOpen
}

/** Whether an answer says no for want of that membership, which the user gets to read here. */
export function lacksMembership({ code, message }: Pick<ApiResponse, 'code' | 'message'>) {
  if (code === 2222) offerMembership(message)
  if (code === 3333) told(message, '提示')
  return code === 2222 || code === 3333
}
