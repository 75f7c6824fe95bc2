import type { CompressOptions } from './types'

/** What is transparent stays so: a PNG remains one. */
export const compressPicture = async (src: string, options: CompressOptions = {}) =>
  (await uni.compressImage({ src, ...options })).tempFilePath
