import type { PermissionAnswer } from './types'

export const requestPermission = (permission: string) =>
  new Promise<PermissionAnswer>((resolve, reject) =>
    plus.android.requestPermissions(
      [permission],
      ({ deniedAlways, deniedPresent }) => resolve(deniedAlways.length ? -1 : deniedPresent.length ? 0 : 1),
      reject,
    ),
  )

export const openAppSettings = () => void uni.openAppAuthorizeSetting({})
