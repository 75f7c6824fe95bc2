import { askPermission, type PermissionRequest } from '@/lib/phone/permission'
import { permissions } from '@/lib/phone/permissionTexts'
import { currentPosition } from '@/platform/position'

/** Where the phone is; nothing when the user or the phone won't tell. */
export const findPosition = async (permission: PermissionRequest = permissions.position) =>
  (await askPermission(permission)) ? currentPosition() : undefined
