import type { CompressOptions } from './types'

const pixels = (length?: number) => (length ? `${length}px` : undefined)

/** What is transparent stays so: a PNG remains one. Everything else becomes a JPEG, an iPhone's own format too. */
export const compressPicture = (
  src: string,
  { quality = 80, compressedWidth, compressedHeight }: CompressOptions = {},
) =>
  new Promise<string>((resolve, reject) => {
    const [name, ending] = src
      .split('/')
      .pop()!
      .split(/\.(?=\w+$)/)
    const format = /png/i.test(ending) ? 'png' : 'jpg'
    // The framework empties such folders when the app starts.
    const dst = `_doc/uniapp_temp_compressed/${Date.now()}_${name}.${format}`
    const size = { width: pixels(compressedWidth), height: pixels(compressedHeight) }
    plus.zip.compressImage(
      { src, dst, format, quality, ...size },
      () => resolve(dst),
      () => reject({ message: '无法读取相片' }),
    )
  })
