/** 0 not registered, 1 under review, 2 passed, 3 rejected. */
export type MerchantStatus = 0 | 1 | 2 | 3

/** 2 enterprise, 3 personal. Names the account that money goes to as well. */
export type MerchantType = 2 | 3

/** -1 never applied, 0 and 1 under review, 2 certified; anything else failed. */
export type CertificationStatus = -1 | 0 | 1 | 2 | 3

/** A bank account that the user's income goes to. */
export interface SettlementCard {
  /** The merchant's id. */
  id: number
  merchantType: MerchantType
  /** The bank's name. */
  openBank: string
  settleAccountNo: string
  openTime: string
}

export interface Bank {
  id: number
  bankName: string
}

export interface BankBranch {
  id: number
  bank: string
}
