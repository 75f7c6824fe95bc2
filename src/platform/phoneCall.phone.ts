/**
 * The empty `fail` keeps a cancelled call from becoming an unhandled rejection.
 */
export const callPhone = (phoneNumber: string) => uni.makePhoneCall({ phoneNumber, fail() {} })
