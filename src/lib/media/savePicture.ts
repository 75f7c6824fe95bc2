import { askPermission, type PermissionRequest } from '@/lib/phone/permission'
import { permissions } from '@/lib/phone/permissionTexts'
import { isConfirmed, showTipsModel } from '@/lib/tips'
import { localPicture } from '@/platform/localPicture'
import { isAlbumOpen, openAlbumSettings, saveToPhotoAlbum } from '@/platform/photoAlbum'

/**
 * Saves a picture, an address or a file, to the phone's photo album, and tells the user what became of it. Where the
 * album is closed to the app, the way leads to the phone's settings. With `permission` null, nobody is asked. "failed"
 * passes in silence, for the page to speak.
 */
export async function savePicture(
  picture = '',
  permission: PermissionRequest | null = permissions.saveToAlbum,
): Promise<'saved' | 'refused' | 'missing' | 'failed'> {
  if (!picture) return 'failed'
  if (permission && !(await askPermission(permission))) return 'refused'
  const outcome = await saved(picture)
  if (outcome === 'saved') showTipsModel('保存成功', 'success')
  if (outcome === 'missing') showTipsModel('保存失败，请稍后重试')
  if (outcome === 'refused') offerSettings()
  return outcome
}

async function saved(picture: string) {
  const file = await localPicture(picture).catch(() => undefined)
  if (!file) return 'missing'
  try {
    await saveToPhotoAlbum(file.path)
    return 'saved'
  } catch (failure) {
    const { errMsg = '', code } = failure as { errMsg?: string; code?: number }
    if (code === 2 || /fail (auth|no permission)/i.test(errMsg) || !(await isAlbumOpen())) return 'refused'
    return /fail (file not|get file)/.test(errMsg) ? 'missing' : 'failed'
  }
}

async function offerSettings() {
  if (!(await isConfirmed('是否允许获取保存相册权限', '授权提示'))) return
  await openAlbumSettings()
  showTipsModel((await isAlbumOpen()) ? '授权成功，请再次点击保存图片' : '请确定已打开保存权限')
}
