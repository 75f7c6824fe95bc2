import { createCanvas, Image } from '@napi-rs/canvas'
import { paintPoster, type Canvas } from '@/lib/poster/paintPoster'
import type { PosterLayout } from '@/lib/poster/poster'
import { opened } from './pictures'
import { pathOf } from './uploads'

/** A poster as the app draws them, drawn here: answers its PNG in Base64. `scale`: the pixels of one rpx. */
export function drawnPoster(layout: PosterLayout, scale: number) {
  const canvas = createCanvas(layout.width * scale, layout.height * scale)
  return paintPoster(
    layout,
    {
      pen: canvas.getContext('2d') as unknown as Canvas['pen'],
      async load(address) {
        // Small and the right way up, so that no large photo holds up the others.
        const path = pathOf(address)
        if (!path) throw new Error(`No picture: ${address}`)
        const file = await opened(path).resize({ width: canvas.width, withoutEnlargement: true }).png().toBuffer()
        return async () => {
          const image = new Image()
          image.src = file
          await image.decode()
          return { width: image.width, height: image.height, image: image as unknown as CanvasImageSource }
        }
      },
      save: async (fileType) =>
        (fileType === 'jpg' ? await canvas.encode('jpeg') : await canvas.encode('png')).toString('base64'),
    },
    scale,
  )
}
