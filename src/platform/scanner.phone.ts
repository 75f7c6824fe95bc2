/*
 * Scans with the system's scanner; a cancelled or failed scan resolves to undefined and never
 * rejects.
 */
import type { ScanOptions } from './types'

export const openScanner = (options: ScanOptions) =>
  new Promise<string | undefined>((resolve) =>
    uni.scanCode({ ...options, success: ({ result }) => resolve(result), fail: () => resolve(undefined) }),
  )
