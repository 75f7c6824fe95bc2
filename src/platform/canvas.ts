import type { ComponentPublicInstance } from 'vue'
import { imgReplace } from '@/lib/media/imgReplace'
import { secured } from '@/lib/media/secured'
import type { Canvas } from '@/lib/poster/paintPoster'

/** Opens a canvas. Its size is in CSS pixels, its pen draws in the screen's own. Phones draw on the page's element. */
export async function openCanvas(
  { width, height }: { width: number; height: number },
  pixelRatio: number,
  _element: { id: string; holder: ComponentPublicInstance | null },
): Promise<Canvas> {
  const canvas = document.createElement('canvas')
  canvas.width = width * pixelRatio
  canvas.height = height * pixelRatio
  return {
    pen: canvas.getContext('2d')!,
    async load(address) {
      const file = await (await fetch(imgReplace(secured(address)))).blob()
      return async () => {
        // Decoded aside, so that a large photo doesn't hold up the page.
        const image = await createImageBitmap(file)
        return { width: image.width, height: image.height, image, close: () => image.close() }
      }
    },
    save: (fileType) =>
      new Promise((resolve, reject) =>
        canvas.toBlob(
          (file) => (file ? resolve(URL.createObjectURL(file)) : reject(new Error('The picture is empty'))),
          fileType === 'jpg' ? 'image/jpeg' : 'image/png',
          0.92,
        ),
      ),
  }
}
