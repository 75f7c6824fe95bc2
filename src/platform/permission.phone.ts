/** 1 granted, 0 refused this time, -1 refused for good. */
export type PermissionAnswer = 1 | 0 | -1

export const requestPermission = (permission: string) =>
  new Promise<PermissionAnswer>((resolve, reject) =>
    plus.android.requestPermissions(
      [permission],
      ({ deniedAlways, deniedPresent }) => resolve(deniedAlways.length ? -1 : deniedPresent.length ? 0 : 1),
      reject,
    ),
  )
