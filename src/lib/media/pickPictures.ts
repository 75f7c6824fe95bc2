import { cropImage } from 'sard-uniapp/components/crop-image-agent'
import { showTipsModel, withLoading } from '@/lib/tips'
import { uploadImage } from '@/lib/media/uploadImage'
import { type ChosenPicture, preparePicture, type PrepareOptions } from '@/lib/media/preparePicture'
import { askPermission, type PermissionRequest } from '@/lib/phone/permission'
import { permissions } from '@/lib/phone/permissionTexts'
import { compressPicture } from '@/platform/compressPicture'

interface Choice {
  /** At most so many. */
  count?: number
  /** What the user reads as the limit, where some are there already. */
  limit?: number
  from?: ('album' | 'camera')[]
  /** What the phone is asked for first. Null: the page has asked already. */
  permission?: PermissionRequest | null
  /** As large as they are, for whoever compresses them by itself. */
  sizeType?: ['original']
}

interface Options extends Choice {
  /** Compresses them first, as `preparePicture` does; `{}` will do. */
  compress?: PrepareOptions
  /** The shape that a single picture is cropped to, as "1:1"; the page has to hold a `sar-crop-image-agent`. */
  crop?: string
  /** When one picture fails, none comes: those that are sent together belong together. */
  allOrNone?: boolean
}

/** Lets the user choose pictures and uploads them. Answers their addresses, in the order in which they were chosen. */
export async function pickPictures({ compress, crop, allOrNone = false, ...choice }: Options = {}) {
  const chosen = await choosePictures({ sizeType: compress && ['original'], ...choice })
  const pictures = crop && chosen.length ? await cropped(chosen[0].path, crop) : chosen
  if (!pictures.length) return []

  const upload = async (picture: ChosenPicture) => {
    const ready = compress ? await preparePicture(picture, compress) : picture
    return ready && uploadImage(ready.path)
  }
  const uploads = await withLoading(Promise.allSettled(pictures.map(upload)), '上传中')
  if (uploads.some(({ status }) => status === 'rejected')) showTipsModel('图片上传失败，请重试')
  const addresses = uploads.flatMap((upload) => (upload.status === 'fulfilled' && upload.value) || [])
  return allOrNone && addresses.length < pictures.length ? [] : addresses
}

/** Lets the user choose pictures, and leaves them on the phone. None when the user changes his mind. */
export async function choosePictures({
  count = 1,
  limit = count,
  from: sourceType = ['album', 'camera'],
  permission = permissions.upload,
  sizeType,
}: Choice = {}) {
  if (permission && !(await askPermission(permission))) return []
  const chosen = await new Promise<ChosenPicture[]>((resolve) =>
    uni.chooseImage({
      count,
      sourceType,
      sizeType,
      async success({ tempFiles }) {
        const chosen = [tempFiles].flat() as ChosenPicture[]
        // What is said gives way to the next thing that is shown, as an upload.
        if (chosen.length > count) await showTipsModel(`图片最多能选择${limit}张`)
        resolve(chosen.slice(0, count))
      },
      fail: () => resolve([]),
    }),
  )
  return chosen.some(isHeic) ? withLoading(asJpegs(chosen)) : chosen
}

const isHeic = ({ path }: ChosenPicture) => /\.hei[cf]$/i.test(path)

const asJpeg = async ({ path }: ChosenPicture): Promise<ChosenPicture> => ({
  path: await compressPicture(path, { quality: 95 }),
  name: path.split('/').pop(),
  type: 'jpg',
})

/** An iPhone's own format shows on few other phones. One at a time: each takes a hundred megabytes. */
async function asJpegs(pictures: ChosenPicture[]) {
  const jpegs: ChosenPicture[] = []
  for (const picture of pictures) jpegs.push(isHeic(picture) ? await asJpeg(picture) : picture)
  return jpegs
}

const longestSide = 1080

const cropped = (src: string, cropScale: string) =>
  new Promise<ChosenPicture[]>((resolve, reject) =>
    cropImage({
      src,
      cropScale,
      type: 'jpg',
      beforeCrop: (width, height) => Math.min(1, longestSide / Math.max(width, height)),
      success: (path) => resolve([{ path, type: 'jpg' }]),
      fail: () => reject({ message: '无法打开这张图片，请换一张' }),
      cancel: () => resolve([]),
    }),
  )
