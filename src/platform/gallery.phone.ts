/*
 * Reads the phone's pictures through native plugins: page by page from the gallery, or all album
 * paths at once. Both turn the plugin's paths into file addresses, and callbacks into promises.
 */
import { parsed } from '@/lib/outside'
import { os } from './device'
import { fileAddress } from './ownFiles'
import type { PictureFile } from './types'

interface Gallery {
  /** 200: granted. */
  checkPermission(answer: (answer: { status: number }) => void): void
  getGalleryImages(
    options: { count: number; asc: boolean; page: number },
    success: (answer: { status: number; total: number; data: PictureFile[] }) => void,
    fail: (reason: unknown) => void,
  ): void
}
/**
 * Each system has its own plugin, but both are called in the same way.
 */
const gallery = () => uni.requireNativePlugin(os() === 'android' ? 'vutet-getGalleryImages' : 'dcp-Gallery') as Gallery

/** iOS asks by itself. */
export const isGalleryOpen = () =>
  new Promise<boolean>((resolve) => {
    if (os() !== 'android') return resolve(true)
    // Any status but 200 counts as a refusal and gives false, not an error.
    gallery().checkPermission(({ status }) => resolve(status === 200))
  })

export const galleryPage = (page: number) =>
  new Promise<{ total: number; pictures: PictureFile[] }>((resolve, reject) =>
    gallery().getGalleryImages(
      { count: 10, asc: true, page },
      ({ status, total, data }) => {
        // The plugin can report failure through its success callback too, so both ways end in the
        // same message.
        if (status !== 200) return reject({ message: '无法读取手机相册' })
        resolve({ total, pictures: data.map((picture) => ({ ...picture, path: fileAddress(picture.path) })) })
      },
      () => reject({ message: '无法读取手机相册' }),
    ),
  )

interface Albums {
  /** JSON text. */
  readAllAlbum(answer: (albums: string) => void): void
}

/**
 * Asks for permission first, then flattens the albums into one list. A path that stands in two
 * albums comes twice.
 */
export async function albumPictures() {
  // The plugin doesn't ask, and Android would show it nothing.
  if (!(await isGalleryOpen())) throw { message: '暂时没有权限！' }
  return new Promise<string[]>((resolve) =>
    (uni.requireNativePlugin('XM-Album2') as Albums).readAllAlbum((text) => {
      // Text without `data` counts as no albums, and an album without `images` as an empty one, so
      // the result is then an empty list.
      const albums = parsed<{ data?: { images?: string[] }[] }>(text)?.data ?? []
      resolve(albums.flatMap(({ images = [] }) => images).map(fileAddress))
    }),
  )
}
