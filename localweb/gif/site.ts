const settings = import.meta.env
const isTest = Boolean(new URLSearchParams(location.search).get('isDevelopment'))

/** Opened from a phone's own files, this page has no server that a path could mean. */
const absolute = (address: string) => new URL(address, settings.VITE_PUBLIC_URL || location.origin).href

export const site = absolute(isTest ? settings.VITE_TEST_H5_URL : settings.VITE_PRODUCTION_H5_URL)
export const api = absolute(isTest ? settings.VITE_API_URL : settings.VITE_PRODUCTION_API_URL)
export const bucket = absolute(settings.VITE_BUCKET_URL)
