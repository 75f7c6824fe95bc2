import type { Employer } from '@/api/records/shop'

/** What a shop has to say to those who might work there. They read the shop manager's rate. */
export const employerNote = ({ staffNum = 0, shopownerCommission = 0 }: Partial<Employer>) =>
  `已有员工${staffNum}名 | 提成${shopownerCommission}%`
