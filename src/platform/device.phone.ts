/**
 * Ask the runtime for the system and the maker, '' if unknown.
 */
export const os = () => uni.getSystemInfoSync().platform.toLowerCase() as 'android' | 'ios'

export const brand = () => uni.getSystemInfoSync().deviceBrand ?? ''
