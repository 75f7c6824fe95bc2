import type { Yuan } from '@/lib/money'

/** What somebody has sold or earned, with its cents: ¥78.00. */
export const sumText = (yuan: Yuan) => `¥${yuan.toFixed(2)}`
