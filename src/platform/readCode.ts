import { untilLoaded } from '@/lib/loadLater'

let reader: Promise<typeof import('jsqr')> | undefined

/** What the QR code in a picture, or in what a camera shows, says. */
export async function readCode(picture: ImageBitmapSource) {
  const { default: jsQR } = await (reader ??= untilLoaded(() => import('jsqr')))
  const bitmap = await createImageBitmap(picture)
  const { width, height } = bitmap
  const context = new OffscreenCanvas(width, height).getContext('2d')!
  context.drawImage(bitmap, 0, 0)
  return jsQR(context.getImageData(0, 0, width, height).data, width, height)?.data
}
