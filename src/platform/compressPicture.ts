import type { CompressOptions } from './types'

/** More pixels than an iPhone's browser draws on a canvas stay behind. */
const mostPixels = 4096 * 4096

/** A smaller copy of a picture, as a JPEG. */
export async function compressPicture(
  src: string,
  { quality = 80, compressedWidth, compressedHeight }: CompressOptions = {},
): Promise<string> {
  // Decoded aside, so that a large photo doesn't hold up the page.
  const picture = await createImageBitmap(await (await fetch(src)).blob())
  const scale = Math.min(1, Math.sqrt(mostPixels / (picture.width * picture.height)))
  const canvas = document.createElement('canvas')
  canvas.width = compressedWidth ?? Math.floor(picture.width * scale)
  canvas.height = compressedHeight ?? Math.floor(picture.height * scale)
  const pen = canvas.getContext('2d')!
  // What is transparent would turn black.
  pen.fillStyle = 'white'
  pen.fillRect(0, 0, canvas.width, canvas.height)
  pen.drawImage(picture, 0, 0, canvas.width, canvas.height)
  picture.close()
  const file = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/jpeg', quality / 100))
  return URL.createObjectURL(file!)
}
