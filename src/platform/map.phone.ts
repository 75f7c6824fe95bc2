/**
 * True here, so callers need not draw a map themselves.
 */
export const hasMap = true
