import { os } from './device'
import { requestPermission } from './permission'

export const saveToPhotoAlbum = async (file: string) => {
  await uni.saveImageToPhotosAlbum({ filePath: file })
}

/** Only iOS tells it unasked; Android answers a request, in silence where the matter is settled. */
export async function isAlbumOpen() {
  if (os() === 'ios') return uni.getAppAuthorizeSetting().albumAuthorized === 'authorized'
  return (await requestPermission('android.permission.WRITE_EXTERNAL_STORAGE')) === 1
}

/** Settles when the user is back from the app's page in the system's settings. */
export const openAlbumSettings = () =>
  new Promise<void>((resolve, reject) => {
    const back = () => {
      uni.offAppShow(back)
      resolve()
    }
    uni.openAppAuthorizeSetting({ success: () => uni.onAppShow(back), fail: reject })
  })
