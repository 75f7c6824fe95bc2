/*
 * Reaches the cable camera and a picture compressor through native plugins, and turns the
 * compressor's callback into a promise.
 */
import { within } from '@/lib/within'
import { fileAddress } from './ownFiles'
import type { UsbCamera } from './types'

export const usbCamera = () => uni.requireNativePlugin('camera-otg') as UsbCamera

interface Compressor {
  compress(
    file: string,
    folder: string,
    quality: number,
    done: (answer: { success: boolean; data: { path: string; imageSize: number } }) => void,
  ): void
}

export function compressShot(file: string, quality: number) {
  const { compress } = uni.requireNativePlugin('img_compress') as Compressor
  const made = new Promise<{ path: string; size: number }>((resolve, reject) =>
    compress(file, 'temp/compressBig', quality, ({ success, data }) =>
      success ? resolve({ path: fileAddress(data.path), size: data.imageSize }) : reject({ message: '无法读取相片' }),
    ),
  )
  // Nothing but the plugin's callback settles `made`, so without a limit a silent plugin would
  // keep the caller waiting forever.
  return within(30_000, made)
}
