/** A mainland mobile number. */
export const isMobile = (phone: string) => /^1[3-9]\d{9}$/.test(phone)

/** A mobile number, or that of a landline with its area code. */
export const isTelephone = (phone: string) => isMobile(phone) || /^[04]\d{2,3}-\d{7,8}$/.test(phone)
