import { devices, type LoosePicture, pathOf } from './devices'
import type { PictureFile } from './types'
import { virtualPhone } from './virtualPhone'

/** A phone's own browser shows no gallery, but its owner can choose from it. */
async function chosenFiles() {
  const { tempFiles } = await uni.chooseImage({ sourceType: ['album'] })
  const files = [tempFiles].flat() as { path: string; name: string; size: number }[]
  return Promise.all(
    files.map(async ({ path: url, name, size }): Promise<LoosePicture> => {
      // One that can't be read doesn't hold back the others: its upload fails.
      const { width, height } = await uni.getImageInfo({ src: url }).catch(() => ({ width: 0, height: 0 }))
      return { name, url, size, width, height }
    }),
  )
}

const gallery = async () => (devices.gallery ??= await chosenFiles())

/** Whether the app may look at the phone's pictures. */
export const isGalleryOpen = async () => !virtualPhone.settings.permission.startsWith('refused')

/** The phone's pictures, ten at a time, counted from 1. */
export async function galleryPage(page: number): Promise<{ total: number; pictures: PictureFile[] }> {
  const all = await gallery()
  const pictures = all.slice((page - 1) * 10, page * 10)
  return { total: all.length, pictures: pictures.map((picture) => ({ ...picture, path: pathOf(picture) })) }
}

/** The paths of all pictures in the phone's albums. */
export const albumPictures = async () => (await gallery()).map(pathOf)
