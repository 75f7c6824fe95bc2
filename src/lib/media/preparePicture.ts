import { atMost } from '@/lib/atMost'
import { told } from '@/lib/tips'
import { compressPicture } from '@/platform/compressPicture'
import { compressSize } from './compressSize'
import { cosUploader } from './cos'
import { isTooLarge } from './isTooLarge'

/** As the phone's picker hands it over; browsers know more of it than phones. */
export interface ChosenPicture {
  path: string
  name?: string
  type?: string
}

/** A file on the phone that is ready for the bucket. */
export interface MeasuredPicture {
  path: string
  type: string
  /** In bytes. */
  size: number
  width: number
  height: number
}

export interface PreparedPicture extends MeasuredPicture {
  /** As the phone calls it. */
  name: string
}

export interface PrepareOptions {
  /** 1 to 100. By default a large file's is lower. */
  quality?: number
  /** The largest size that the compressed file may have, in MB. */
  limit?: number
}

const longestSide = 1200

const sizeOf = async (filePath: string) => (await uni.getFileInfo({ filePath })).size

/** A large photo takes a hundred megabytes while it is compressed. */
const oneByOne = atMost(1)

/**
 * A chosen picture, compressed and measured, ready for the bucket. None: it was too large or of another type, and the
 * user knows. For several pictures it can be called at once.
 */
export const preparePicture = (chosen: ChosenPicture, options: PrepareOptions = {}) =>
  oneByOne(() => prepared(chosen, options))

async function prepared(
  { path: source, name = source.split('/').pop()!, type = name.split('.').pop()! }: ChosenPicture,
  { limit = 10, ...options }: PrepareOptions,
): Promise<PreparedPicture | undefined> {
  if (!/^(image\/)?(png|jpe?g|bmp)$/i.test(type)) {
    told('图片只能上传 png、jpg、jpeg、bmp格式', '提示')
    return
  }
  const isPng = /png$/i.test(type)
  const sourceSize = await sizeOf(source)
  const { quality = compressSize(sourceSize) } = options
  const compressed = await compressPicture(source, { quality, ...(isPng && (await shortened(source))) })
  // A photo that was compressed well before can have grown.
  const path = isPng || (await sizeOf(compressed)) < sourceSize ? compressed : source
  if (isTooLarge(await sizeOf(path), limit)) return
  return { name, ...(await measured(path)) }
}

/** A picture's file, measured as it is seen. */
export async function measured(path: string): Promise<MeasuredPicture> {
  const picture = await uni.getImageInfo({ src: path })
  // A phone tells how the camera saw it, and how it was held.
  const isTurned = /left|right/.test(picture.orientation ?? '')
  const [width, height] = isTurned ? [picture.height, picture.width] : [picture.width, picture.height]
  return { path, type: picture.type ?? 'jpeg', size: await sizeOf(path), width, height }
}

/** Drawings and screenshots, whose files are large, come with 1200 pixels at most. */
async function shortened(src: string) {
  const { width, height } = await uni.getImageInfo({ src })
  const scale = Math.min(1, longestSide / Math.max(width, height))
  return { compressedWidth: Math.round(width * scale), compressedHeight: Math.round(height * scale) }
}

/** More of them would hold each other up until the slowest fails. */
const threeAtOnce = atMost(3)

/** Puts a prepared picture into the bucket and answers its address there. */
export const uploadPrepared = (
  { path, type }: MeasuredPicture,
  progress?: (event: UniApp.OnProgressUpdateResult) => void,
) => threeAtOnce(() => cosUploader.uploadImgFix(type, path, progress))
