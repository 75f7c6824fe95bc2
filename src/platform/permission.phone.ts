import type { PermissionAnswer } from './types'

/** What Android's own names have become: it answers outdated ones, or half of a pair, with a refusal. */
function currentNames(permission: string) {
  const { SDK_INT } = plus.android.importClass('android.os.Build$VERSION') as unknown as { SDK_INT: number }
  const name = permission.replace('android.permission.', '')
  if (name === 'ACCESS_FINE_LOCATION') return [name, 'ACCESS_COARSE_LOCATION']
  // Older systems let every app notify.
  if (SDK_INT < 33) return name === 'POST_NOTIFICATIONS' ? [] : [name]
  if (name === 'READ_EXTERNAL_STORAGE') return ['READ_MEDIA_IMAGES', 'READ_MEDIA_VIDEO']
  // Whatever an app adds to the album is its own.
  return name === 'WRITE_EXTERNAL_STORAGE' ? [] : [name]
}

export const requestPermission = (permission: string) =>
  new Promise<PermissionAnswer>((resolve, reject) => {
    const names = currentNames(permission)
    if (!names.length) return resolve(1)
    plus.android.requestPermissions(
      names.map((name) => `android.permission.${name}`),
      // Somebody may tell roughly where they are.
      ({ granted, deniedAlways }) => resolve(granted.length ? 1 : deniedAlways.length ? -1 : 0),
      reject,
    )
  })

export const openAppSettings = () => void uni.openAppAuthorizeSetting({})
