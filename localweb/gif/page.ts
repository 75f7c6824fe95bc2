import { decoded, parsed } from '@/lib/outside'
import { encodeGif } from './encodeGif'
import { site } from './site'
import { uploadFile } from './uploadFile'

/**
 * A web page among the app's own files: it shows the photos that its address names and makes one moving picture of
 * them. The page of the app that holds it can have that uploaded.
 */
Object.assign(window, { uploadFile })

const side = 600

const given = new URLSearchParams(location.search).get('gifArr') ?? ''
const keys = parsed<string[]>(decoded(given) ?? given)

async function shownPhoto(key: string) {
  const photo = new Image()
  // Else a canvas that holds it couldn't be read.
  photo.crossOrigin = 'anonymous'
  photo.src = `${site}txcos/${key}`
  document.querySelector('#photos')!.append(photo)
  await photo.decode()
  return photo
}

/** As the page shows it: its middle fills the square. */
function frameOf(photo: HTMLImageElement) {
  const pen = new OffscreenCanvas(side, side).getContext('2d')!
  const scale = side / Math.min(photo.naturalWidth, photo.naturalHeight)
  const [width, height] = [photo.naturalWidth * scale, photo.naturalHeight * scale]
  pen.drawImage(photo, (side - width) / 2, (side - height) / 2, width, height)
  return pen.getImageData(0, 0, side, side)
}

async function makeGif(names: string[]) {
  try {
    const photos = await Promise.all(names.map(shownPhoto))
    const gif = encodeGif(photos.map(frameOf))
    alert('开始生成动画')
    alert(URL.createObjectURL(await gif))
  } catch (failure) {
    console.error(failure)
    alert('失败')
  }
}

if (Array.isArray(keys) && keys.length) makeGif(keys)
