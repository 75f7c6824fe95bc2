import { askPermission, type PermissionRequest } from '@/lib/phone/permission'
import { permissions } from '@/lib/phone/permissionTexts'
import { openScanner } from '@/platform/scanner'
import type { ScanOptions } from '@/platform/types'

/** Reads a code and answers its text; nothing when the user thinks better of it. `scannedValues` takes the app's own apart. */
export async function scanCode({
  permission = permissions.scan,
  ...options
}: ScanOptions & { permission?: PermissionRequest } = {}) {
  return (await askPermission(permission)) ? openScanner(options) : undefined
}
