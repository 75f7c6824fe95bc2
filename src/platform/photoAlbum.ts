import { askPerson } from './askPerson'
import { download } from './download'
import { virtualPhone } from './virtualPhone'

const failures = { closed: 'auth deny', 'misses the file': 'file not found' }

/** A browser keeps pictures among its downloads. */
export async function saveToPhotoAlbum(file: string) {
  const { album } = virtualPhone.settings
  if (album !== 'open') throw { errMsg: `saveImageToPhotosAlbum:fail ${failures[album]}` }
  const picture = await (await fetch(file)).blob()
  download(picture, `orlimo.${picture.type.split('/')[1]}`)
  virtualPhone.did('photo album', file)
}

/** Whether the app may save pictures on the phone. */
export const isAlbumOpen = async () => virtualPhone.settings.album !== 'closed'

/** Opens the settings in which that is allowed. */
export async function openAlbumSettings() {
  const answer = await askPerson('系统设置', '允许“Orlimo”保存照片到相册', ['允许', '关闭'])
  virtualPhone.set({ album: answer === '允许' ? 'open' : 'closed' })
}
