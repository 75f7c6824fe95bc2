/*
 * Compresses a picture for each message and posts back the copy, or undefined if that fails.
 */
import { compressed } from './compressing'
import type { CompressOptions } from './types'

addEventListener('message', ({ data: { file, options } }: MessageEvent<{ file: Blob; options: CompressOptions }>) =>
  compressed(file, options).then(postMessage, () => postMessage(undefined)),
)
