import { askPermission, type PermissionRequest } from '@/composables/permission'
import { permissions } from '@/composables/permissionTexts'
import { currentPosition } from '@/platform/position'

/** Where the phone is; nothing when the user or the phone won't tell. */
export const findPosition = async (permission: PermissionRequest = permissions.position) =>
  (await askPermission(permission)) ? currentPosition() : undefined
