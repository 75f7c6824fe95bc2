import { randomInt, randomUUID } from 'node:crypto'
import { basename, extname, parse } from 'node:path'
import type { PackContent, PackTask } from '@/api/records/album'
import { packContents } from '@/lib/album/packContents'
import { deadline } from '../deadlines'
import { Refusal } from '../reply'
import { isRecent } from '../sentBefore'
import { pathOf } from '../uploads'
import { guarded } from '../user-service/wrongPasswords'
import { day, now, table } from '../world'
import type { ZipFile } from '../zip'
import type { StoredAlbum } from './albums'
import { albumPhotos, photosOf, type StoredPhoto } from './photos'

export interface StoredPack extends Pick<PackTask, 'id' | 'dataType' | 'status'> {
  albumId: number
  /** Its photos, as the owner has chosen them; what is deleted later is missing in the pack. */
  photoIds: number[]
  createTime: number
  expireTime: number
  /** Stands in the link, where nobody can guess it. */
  key: string
  /** Whoever has the link is asked for it. */
  code: string
}

export const packs = table<StoredPack>('albumPacks', '该任务已被删除')

/** Those that will fail, as a tester wants it. */
export const failingPacks = table<{ id: number }>('failingAlbumPacks')

const packed = deadline('albumPacked', packs, (pack) => {
  const [failing] = failingPacks.rows
  if (failing) failingPacks.remove(failing)
  pack.status = failing ? 2 : 1
})

/** Retouched photos alone are 5 and 6; all odd numbers are what visitors see. */
const isIn =
  ({ conditionType, groupId }: PackContent) =>
  (photo: StoredPhoto) =>
    photo.isOpen === (conditionType % 2 ? 0 : 1) &&
    (!groupId || photo.groupId === groupId) &&
    (![5, 6].includes(conditionType) || photo.isRetouching === 1)

/** No letters or digits that people mistake for others. */
const newCode = () => Array.from({ length: 6 }, () => 'abcdefhkmnprstwxy2345678'[randomInt(24)]).join('')

export function startPack(album: StoredAlbum, contents: PackContent[]) {
  const chosen = contents.map(isIn)
  const photoIds = photosOf(album).flatMap((photo) => (chosen.some((has) => has(photo)) ? photo.id : []))
  if (!photoIds.length) throw new Refusal('所选内容中还没有照片')
  const labels = packContents
    .flatMap(({ kinds }) => kinds)
    .filter((kind) => contents.some(({ conditionType }) => conditionType === kind.conditionType))
    .map(({ label }) => label)
  const dataType = labels.join('、')
  const isSame = (pack: StoredPack) => pack.dataType === dataType && String(pack.photoIds) === String(photoIds)
  // Sent again, for want of an answer.
  if (packs.where('albumId', album.id).some((pack) => pack.status !== 2 && isRecent(pack.createTime) && isSame(pack)))
    return

  const pack = packs.add({
    albumId: album.id,
    photoIds,
    dataType,
    status: 0,
    createTime: now(),
    expireTime: now() + 10 * day,
    key: randomUUID(),
    code: newCode(),
  })
  packed.set(pack, now() + 8000)
}

/** Slows down whoever guesses the code of a pack. */
export const packCodes = guarded<StoredPack>(
  'wrongPackCodes',
  (code, pack) => code.trim().toLowerCase() === pack.code,
  '提取码',
)

/** The files of a pack, each under the name that it had on phone or camera, and each name once. */
export function filesOf({ photoIds }: StoredPack): ZipFile[] {
  const taken = new Map<string, number>()
  function freeName(name: string): string {
    // Computers take "A.JPG" and "a.jpg" for the same file.
    const key = name.toLowerCase()
    const count = taken.get(key) ?? 0
    taken.set(key, count + 1)
    const { name: stem, ext } = parse(name)
    return count ? freeName(`${stem}(${count})${ext}`) : name
  }
  return photoIds.flatMap((id) => {
    const photo = albumPhotos.get(id)
    const path = photo && pathOf(photo.url)
    if (!path) return []
    const name = basename(photo.fileName.replaceAll('\\', '/')) || `${id}${extname(path)}`
    return { name: freeName(name), path, time: photo.createTime }
  })
}
