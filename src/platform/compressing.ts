import type { CompressOptions } from './types'

/** More pixels than an iPhone's browser draws on a canvas stay behind. */
const mostPixels = 4096 * 4096

/** A smaller copy of a picture, as a JPEG. Runs in a worker, too, where the browser has a canvas for one. */
export async function compressed(
  file: Blob,
  { quality = 80, compressedWidth, compressedHeight }: CompressOptions,
): Promise<Blob> {
  const picture = await createImageBitmap(file)
  const scale = Math.min(1, Math.sqrt(mostPixels / (picture.width * picture.height)))
  const width = compressedWidth ?? Math.floor(picture.width * scale)
  const height = compressedHeight ?? Math.floor(picture.height * scale)
  const type = 'image/jpeg'
  const draw = (pen: CanvasRenderingContext2D | OffscreenCanvasRenderingContext2D) => {
    // What is transparent would turn black.
    pen.fillStyle = 'white'
    pen.fillRect(0, 0, width, height)
    pen.drawImage(picture, 0, 0, width, height)
    picture.close()
  }
  if (hasOwnCanvas()) {
    const canvas = new OffscreenCanvas(width, height)
    draw(canvas.getContext('2d')!)
    return canvas.convertToBlob({ type, quality: quality / 100 })
  }
  const canvas = Object.assign(document.createElement('canvas'), { width, height })
  draw(canvas.getContext('2d')!)
  return new Promise((done, fail) => canvas.toBlob((copy) => (copy ? done(copy) : fail()), type, quality / 100))
}

/** Older iPhones draw on the page alone. */
export const hasOwnCanvas = () => typeof OffscreenCanvas !== 'undefined' && 'convertToBlob' in OffscreenCanvas.prototype
