import { GIFEncoder } from 'gifenc'
import type { Drawn } from './frame'
import FrameWorker from './frame?worker&inline'

const workerCount = 2
/** In ms, for each picture. */
const delay = 500

/** One moving picture of these, which are of one size. Two workers find the colours, since that takes a while. */
export async function encodeGif(frames: ImageData[]) {
  const workers = Array.from({ length: workerCount }, () => new FrameWorker())
  const drawn = (frame: ImageData, place: number) =>
    new Promise<Drawn>((resolve, reject) => {
      const worker = workers[place % workerCount]
      worker.addEventListener('message', ({ data }: MessageEvent<Drawn>) => data.place === place && resolve(data))
      worker.addEventListener('error', reject)
      worker.postMessage({ place, pixels: frame.data })
    })
  try {
    const gif = GIFEncoder()
    for (const [place, { index, palette }] of (await Promise.all(frames.map(drawn))).entries())
      gif.writeFrame(index, frames[place].width, frames[place].height, { palette, delay })
    gif.finish()
    return new Blob([gif.bytes()], { type: 'image/gif' })
  } finally {
    workers.forEach((worker) => worker.terminate())
  }
}
