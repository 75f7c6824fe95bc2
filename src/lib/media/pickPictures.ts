import { cropImage } from 'sard-uniapp/components/crop-image-agent'
import { showTipsModel, withLoading } from '@/lib/tips'
import { uploadImage } from '@/lib/media/uploadImage'
import { askPermission, type PermissionRequest } from '@/lib/phone/permission'
import { permissions } from '@/lib/phone/permissionTexts'

interface Options {
  /** At most so many. */
  count?: number
  from?: ('album' | 'camera')[]
  /** What the phone is asked for first. Null: the page has asked already. */
  permission?: PermissionRequest | null
  /** The shape that a single picture is cropped to, as "1:1"; the page has to hold a `sar-crop-image-agent`. */
  crop?: string
  /** When one picture fails, none comes: those that are sent together belong together. */
  allOrNone?: boolean
}

/** Lets the user choose pictures and uploads them. Answers their addresses, in the order in which they were chosen. */
export async function pickPictures({
  count = 1,
  from = ['album', 'camera'],
  permission = permissions.upload,
  crop,
  allOrNone = false,
}: Options = {}) {
  if (permission && !(await askPermission(permission))) return []
  const chosen = await choose(count, from)
  const paths = crop && chosen.length ? await cropped(chosen[0], crop) : chosen
  if (!paths.length) return []

  const uploads = await withLoading(Promise.allSettled(paths.map(uploadImage)), '上传中')
  if (uploads.some(({ status }) => status === 'rejected')) showTipsModel('图片上传失败，请重试')
  const addresses = uploads.flatMap((upload) => (upload.status === 'fulfilled' && upload.value) || [])
  return allOrNone && addresses.length < paths.length ? [] : addresses
}

/** Nothing when the user changes his mind. */
const choose = (count: number, sourceType: string[]) =>
  new Promise<string[]>((resolve) =>
    uni.chooseImage({
      count,
      sourceType,
      success: ({ tempFilePaths }) => resolve([tempFilePaths].flat()),
      fail: () => resolve([]),
    }),
  )

const longestSide = 1080

const cropped = (src: string, cropScale: string) =>
  new Promise<string[]>((resolve, reject) =>
    cropImage({
      src,
      cropScale,
      type: 'jpg',
      beforeCrop: (width, height) => Math.min(1, longestSide / Math.max(width, height)),
      success: (path) => resolve([path]),
      fail: () => reject({ message: '无法打开这张图片，请换一张' }),
      cancel: () => resolve([]),
    }),
  )
