import type { ComponentPublicInstance } from 'vue'
import type { Canvas } from '@/lib/paintPoster'

export interface CanvasElement {
  id: string
  holder: ComponentPublicInstance | null
}

/** Opens an element on the page that has just been given so many pixels. */
export async function openCanvas(width: number, height: number, { id, holder }: CanvasElement): Promise<Canvas> {
  // The web view resizes the element a moment after the page's script has asked for it.
  await new Promise((resolve) => setTimeout(resolve, 100))
  const pen = uni.createCanvasContext(id, holder)
  return {
    // The typings know only a part of the properties.
    pen: pen as unknown as Canvas['pen'],
    load: (address) =>
      new Promise((resolve, reject) =>
        uni.getImageInfo({
          src: address,
          // This canvas takes a picture by its path.
          success: ({ path, ...size }) => resolve({ ...size, image: path as unknown as CanvasImageSource }),
          fail: reject,
        }),
      ),
    save: (fileType) =>
      new Promise((resolve, reject) =>
        pen.draw(false, () =>
          uni.canvasToTempFilePath(
            {
              ...{ canvasId: id, fileType, quality: 0.92 },
              ...{ width, height, destWidth: width, destHeight: height },
              success: ({ tempFilePath }) => resolve(tempFilePath),
              fail: reject,
            },
            holder,
          ),
        ),
      ),
  }
}
