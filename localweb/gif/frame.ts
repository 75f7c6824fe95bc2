import { applyPalette, quantize } from 'gifenc'

/** One picture with its 256 colours. */
export interface Drawn {
  place: number
  index: Uint8Array
  palette: number[][]
}

/** Each tenth pixel tells the colours well enough. */
const quality = 10

addEventListener(
  'message',
  ({ data: { place, pixels } }: MessageEvent<{ place: number; pixels: Uint8ClampedArray }>) => {
    const sample = new Uint32Array(pixels.buffer).filter((_, pixel) => pixel % quality === 0)
    const palette = quantize(new Uint8Array(sample.buffer), 256)
    postMessage({ place, index: applyPalette(pixels, palette), palette } satisfies Drawn)
  },
)
