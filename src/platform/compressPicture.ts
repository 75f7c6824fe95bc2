import { compressed, hasOwnCanvas } from './compressing'
import Compressor from './compressing.worker?worker'
import type { CompressOptions } from './types'

/** A smaller copy of a picture, as a JPEG. */
export async function compressPicture(src: string, options: CompressOptions = {}): Promise<string> {
  const file = await (await fetch(src)).blob()
  return URL.createObjectURL(await (hasOwnCanvas() ? aside(file, options) : compressed(file, options)))
}

/** No tap waits for it, and its memory is free again at once. */
async function aside(file: Blob, options: CompressOptions) {
  const compressor = new Compressor()
  try {
    return await new Promise<Blob>((done, fail) => {
      compressor.addEventListener('message', ({ data }: MessageEvent<Blob | undefined>) => (data ? done(data) : fail()))
      compressor.addEventListener('error', fail)
      compressor.postMessage({ file, options })
    })
  } finally {
    compressor.terminate()
  }
}
