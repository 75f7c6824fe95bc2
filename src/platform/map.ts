/** Browsers have no map of their own: the app draws one. */
export const hasMap = false
