import type { ComponentPublicInstance } from 'vue'
import { imgReplace } from '@/lib/media/imgReplace'
import { secured } from '@/lib/media/secured'
import type { Canvas } from '@/lib/poster/paintPoster'
import { localPicture } from './localPicture'

/** Opens an element on the page that has just been given this size in CSS pixels; the pen draws in the screen's own. */
export async function openCanvas(
  { width, height }: { width: number; height: number },
  pixelRatio: number,
  { id, holder }: { id: string; holder: ComponentPublicInstance | null },
): Promise<Canvas> {
  // The web view resizes the element a moment after the page's script has asked for it.
  await new Promise((resolve) => setTimeout(resolve, 100))
  const pen = uni.createCanvasContext(id, holder)
  pen.scale(1 / pixelRatio, 1 / pixelRatio)
  // The framework fits all lengths to the screen but those of dashes.
  const setLineDash = pen.setLineDash.bind(pen)
  pen.setLineDash = (lengths: number[]) =>
    setLineDash(
      lengths.map((length) => length * pixelRatio),
      0,
    )
  return {
    // The typings know only a part of the properties.
    pen: pen as unknown as Canvas['pen'],
    async load(address) {
      const { path, ...size } = await localPicture(imgReplace(secured(address)))
      // This canvas takes a picture by its path.
      return async () => ({ ...size, image: path as unknown as CanvasImageSource })
    },
    save: (fileType) =>
      new Promise((resolve, reject) =>
        pen.draw(false, () =>
          uni.canvasToTempFilePath(
            {
              canvasId: id,
              fileType,
              quality: 0.92,
              width,
              height,
              destWidth: width * pixelRatio,
              destHeight: height * pixelRatio,
              success: ({ tempFilePath }) => resolve(tempFilePath),
              fail: reject,
            },
            holder,
          ),
        ),
      ),
  }
}
