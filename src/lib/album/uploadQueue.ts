import { accepted, isPassing } from '@/api/accepted'
import { addAlbumPhoto, getGroupAllPhotoName } from '@/api/album-service'
import type { UploadedPhoto, UploadSource } from '@/api/records/album'
import type { Id } from '@/api/records/user'
import { tell } from '@/app/events'
import { needsSpace, tellRefusedPhotos } from '@/lib/album/spaceGate'
import { type MeasuredPicture, uploadPrepared } from '@/lib/media/preparePicture'
import { oneAtATime } from '@/lib/oneAtATime'
import { storage } from '@/lib/storage'
import { onNetworkChange } from '@/platform/network'
import { useMe } from '@/store/me'

/** A photo of a list, which the queue keeps up to date on its way into the album. */
export interface Upload {
  /** As phone or camera call it. */
  fileName: string
  captureTime?: string
  /** The album's group, asked when its upload begins. */
  groupId(): Id
  /** Makes the copy that is uploaded. What can't be read fails here. */
  compress(): Promise<MeasuredPicture>
  state: 'new' | 'waiting' | 'uploading' | 'uploaded' | 'failed'
  percent: number
}

/** It lies in the bucket, and the album hasn't answered for it yet. */
interface UnregisteredPhoto extends UploadedPhoto {
  groupId: Id
  /** The way it takes: whose, into which album, from phone or camera. */
  lane: string
}

declare module '@/lib/storage' {
  interface Stored {
    unregisteredPhotos: UnregisteredPhoto[]
  }
}

interface Held {
  upload: Upload
  failures: number
  picture?: MeasuredPicture
  photo?: UnregisteredPhoto
}

const pause = (failures: number) => Math.min(15_000, 100 * 4 ** (failures - 1))

const unregistered = () => storage.get('unregisteredPhotos') ?? []
const keep = (photo: UnregisteredPhoto) => storage.set('unregisteredPhotos', [...unregistered(), photo])
const forget = ({ url }: UnregisteredPhoto) =>
  storage.set(
    'unregisteredPhotos',
    unregistered().filter((photo) => photo.url !== url),
  )

/** What an earlier run of the app has brought into the bucket, and no further. */
const leftBehind = (photo: UnregisteredPhoto): Held => ({
  photo,
  failures: 0,
  upload: {
    fileName: photo.fileName!,
    captureTime: photo.captureTime,
    groupId: () => photo.groupId,
    compress: () => Promise.reject(),
    state: 'waiting',
    percent: 100,
  },
})

/**
 * Brings photos into an album one by one: compressed, into the bucket, registered. What fails is tried again, ever more
 * rarely and behind all others. Once a photo lies in the bucket only its registration is repeated, also after the app
 * was closed.
 */
function createUploadQueue(userId: number, albumId: Id, uploadSource: UploadSource) {
  const lane = [userId, albumId, uploadSource].join('/')
  let held = unregistered()
    .filter((photo) => photo.lane === lane)
    .map(leftBehind)
  let isStopped = false
  let failuresInARow = 0
  let wake = () => {}

  const rest = (milliseconds: number) =>
    new Promise<void>((done) => {
      setTimeout(done, milliseconds)
      wake = done
    })
  onNetworkChange((type) => type !== 'none' && wake())
  const drop = (item: Held) => (held = held.filter((other) => other !== item))

  /** The first failure is no reason to wait behind the others. */
  const turn = ({ failures }: Held) => Math.max(1, failures)
  const next = () =>
    held.reduce<Held | undefined>((first, item) => (first && turn(first) <= turn(item) ? first : item), undefined)

  async function upload(item: Held) {
    const { fileName, captureTime } = item.upload
    const groupId = item.upload.groupId()
    item.picture ??= await item.upload.compress().catch((reason) => {
      drop(item)
      throw reason
    })
    const { size, width, height } = item.picture
    const url = await uploadPrepared(item.picture, ({ progress }) => {
      if (progress < 100) Object.assign(item.upload, { state: 'uploading', percent: progress })
    })
    // Its page was left, and with it the photo.
    if (!held.includes(item)) return
    item.photo = { url, size, width, height, fileName, captureTime, groupId, lane }
    keep(item.photo)
  }

  async function register({ lane: _, groupId, ...photo }: UnregisteredPhoto) {
    await accepted(addAlbumPhoto({ id: albumId, groupId, uploadSource, photos: JSON.stringify([photo]) }))
  }

  async function bring(item: Held) {
    try {
      if (!item.photo) await upload(item)
      // Nobody enters the photos of another user of this phone.
      if (!item.photo || !useMe().is(userId)) return
      await register(item.photo)
      item.upload.state = 'uploaded'
      failuresInARow = 0
      finish(item)
      if (!held.length) tell('refreshData')
    } catch (reason) {
      await failed(item, reason as { code?: number })
    }
  }

  function finish(item: Held) {
    drop(item)
    if (item.photo) forget(item.photo)
  }

  async function failed(item: Held, reason: { code?: number }) {
    item.upload.state = 'failed'
    if (!held.includes(item)) return
    if (isPassing(reason)) {
      item.failures++
      await rest(pause(++failuresInARow))
      return
    }
    isStopped = needsSpace(reason)
    if (isStopped) item.upload.state = 'waiting'
    else finish(item)
    tellRefusedPhotos(reason)
  }

  const run = oneAtATime(async () => {
    for (let item; !isStopped && useMe().is(userId) && (item = next());) await bring(item)
  })

  return {
    /** For the page that shows the uploads, when it opens: also goes on with what was stopped for want of space. */
    open() {
      isStopped = false
      run()
    },

    add(uploads: Upload[]) {
      for (const upload of uploads) {
        if (held.some((item) => item.upload === upload)) continue
        upload.state = 'waiting'
        held.push({ upload, failures: 0 })
      }
      wake()
      run()
    },

    /** For the page, when it closes: what isn't in the bucket yet stays behind, or only what wasn't begun. */
    leave({ goesOn = false } = {}) {
      held = held.filter(({ picture, photo }) => photo ?? (goesOn && picture))
    },

    isBusy: () => held.length > 0,

    /** The names of all photos that the album has from here, or gets without anybody's help. */
    async known() {
      const onTheirWay = held.map(({ upload: { fileName, captureTime = '' } }) => ({
        originalName: fileName,
        originalPhotoTime: captureTime,
      }))
      return [...(await accepted(getGroupAllPhotoName({ albumId, uploadSource }))), ...onTheirWay]
    },
  }
}

const queues = new Map<string, ReturnType<typeof createUploadQueue>>()

/** The one queue for an album's photos from the phone, or from a camera. It outlives its page. */
export function uploadQueue(albumId: Id, uploadSource: UploadSource) {
  const userId = useMe().id!
  const key = [userId, albumId, uploadSource].join('/')
  const queue = queues.get(key) ?? createUploadQueue(userId, albumId, uploadSource)
  queues.set(key, queue)
  return queue
}
