import { virtualPhone } from './virtualPhone'

/** A browser keeps pictures among its downloads. */
export async function saveToPhotoAlbum(picture: string) {
  const file = await (await fetch(picture)).blob()
  const href = URL.createObjectURL(file)
  Object.assign(document.createElement('a'), { href, download: `orlimo.${file.type.split('/')[1]}` }).click()
  setTimeout(() => URL.revokeObjectURL(href), 10_000)
  virtualPhone.did('photo album', picture)
}
