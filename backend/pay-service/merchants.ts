import type { CertificationStatus, MerchantStatus, MerchantType } from '@/api/records/merchant'
import { whenClosed } from '../user-service/closing'
import { table } from '../world'

interface Account {
  /** The bank's name. */
  openBank: string
  settleAccountNo: string
  contactPhone: string
}

export interface Merchant extends Account {
  id: number
  userId: number
  merchantType: MerchantType
  /** 1 under review, 2 passed, 3 rejected. */
  status: 1 | 2 | 3
  /** The holder, as on the identity card. */
  holder: string
  certNo: string
  company: string
  /** Everything that was sent, for the staff. */
  papers: Record<string, string | number>
  openTime: number
  /** The account that stands again if the new one is rejected. */
  former?: Account & Pick<Merchant, 'openTime' | 'papers'>
}

export const merchants = table<Merchant>('merchants', '该商户不存在')

/** The papers go with the account; a payout that is under way knows its card. */
whenClosed(({ id }) => merchants.where('userId', id).forEach(merchants.remove))

/** Somebody's latest registration as a merchant, as a person or as a company. */
export const merchantOf = ({ id }: { id: number }, type: MerchantType) =>
  merchants
    .where('userId', id)
    .filter(({ merchantType }) => merchantType === type)
    .at(-1)

/** Whoever has passed has a card, also while a new one is under review. */
export const settlementsOf = (user: { id: number }) =>
  ([3, 2] as const).flatMap((type) => merchantOf(user, type) ?? []).filter(({ status }) => status === 2)

/** Where a registration stands. A new card sends a merchant who has passed back to the review. */
function statusOf(user: { id: number }, type: MerchantType): MerchantStatus {
  const merchant = merchantOf(user, type)
  return merchant?.former ? 1 : (merchant?.status ?? 0)
}

/** How far somebody's registrations are. */
export const merchantStatuses = (user: { id: number }) => ({
  personalStatus: statusOf(user, 3),
  companyStatus: statusOf(user, 2),
})

/** -1: never applied. */
export function certificationOf(user: { id: number }): CertificationStatus {
  const known = ([3, 2] as const).map((type) => merchantOf(user, type)?.status)
  return ([2, 1, 3] as const).find((status) => known.includes(status)) ?? -1
}

/** The kind of account that somebody has chosen for payouts, by user id. */
export const receivables = table<{ id: number; account: MerchantType }>('receivables')
/** The account that somebody is paid on. */
export const receivableOf = ({ id }: { id: number }) => receivables.get(id)?.account ?? 3

/** Whose shop it is, by the papers that staff have seen. */
export function companyOf(user: { id: number }) {
  const merchant = merchantOf(user, 2)
  return merchant?.status === 2 ? merchant.company : undefined
}
