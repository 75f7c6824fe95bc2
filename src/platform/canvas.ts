import type { ComponentPublicInstance } from 'vue'
import type { Canvas } from '@/lib/paintPoster'

export interface CanvasElement {
  id: string
  holder: ComponentPublicInstance | null
}

/** Opens a canvas of so many pixels. Only the phone's side needs an element on the page to draw on. */
export async function openCanvas(width: number, height: number, _element: CanvasElement): Promise<Canvas> {
  const canvas = Object.assign(document.createElement('canvas'), { width, height })
  return {
    pen: canvas.getContext('2d')!,
    // Decoded aside, so that a large photo doesn't hold up the page.
    async load(address) {
      const image = await createImageBitmap(await (await fetch(address)).blob())
      return { width: image.width, height: image.height, image }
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
