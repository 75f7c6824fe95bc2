import { watch, type Ref } from 'vue'
import { withLoading } from '@/lib/tips'
import { fileAddress } from '@/platform/ownFiles'
import type { CameraAnswer, ShotFacts, UsbCamera } from '@/platform/types'
import { compressShot } from '@/platform/usbCamera'
import type { CameraPhoto, CameraRoll } from './useCameraRoll'

const batch = 10

type Handle = number | string
/** Plugins tell a handle as a number or as text. */
const text = (handle: Handle) => String(handle).trim()

const nameOf = (fileName = '', captureTime = '') => `${fileName}\n${captureTime}`

/** Brings photos from the camera on the cable into the roll, a few at a time, without those that the album has. */
export function useCameraReader(camera: UsbCamera, roll: CameraRoll, isConnected: Ref<boolean>) {
  /** Handles of photos that are still to be read; the next ones stand in front. */
  let waiting: string[] = []
  /** Those that the camera has been asked for, and of these the ones whose whole picture is on its way. */
  let reading: string[] = []
  let coming: string[] = []
  /** To be uploaded once they are read. */
  const shot = new Set<string>()
  /** Names and times of all photos that the album or the roll has. */
  const known = new Set<string>()
  let importEnds = () => {}

  const find = (handle: string) => roll.photos.find(({ id }) => id === handle)
  const without = (list: string[], handle: string) => list.filter((other) => other !== handle)

  const photoOf = (handle: string): CameraPhoto => ({
    id: handle,
    fileName: '',
    thumb: '',
    file: '',
    width: 0,
    height: 0,
    createTime: '',
    groupId: () => roll.group.id,
    async compress() {
      const { file, width, height, fileName } = find(handle)!
      const copy = await compressShot(file, roll.isRetouched ? 97 : 85)
      return { ...copy, width, height, type: fileName.split('.').pop()! }
    },
    state: 'new',
    percent: 0,
  })

  function readNext() {
    if (reading.length || !isConnected.value) return
    reading = waiting.splice(0, batch)
    if (!reading.length) importEnds()
    for (const handle of reading) camera.getThumbnail(handle, (answer) => readThumbnail(handle, answer))
  }

  watch(isConnected, readNext, { flush: 'sync' })

  /** Whatever the camera has answered, the next photo gets its turn. */
  function finish(handle: string) {
    reading = without(reading, handle)
    coming = without(coming, handle)
    if (!find(handle)?.file) roll.photos = roll.photos.filter(({ id }) => id !== handle)
    readNext()
  }

  function readThumbnail(handle: string, { code, data }: CameraAnswer<ShotFacts>) {
    const photo = find(handle)
    if (!reading.includes(handle) || !photo) return
    const { imageName: fileName = '', captureDate: captureTime = '', path = '' } = data ?? {}
    if (code !== 0 || known.has(nameOf(fileName, captureTime))) return finish(handle)
    Object.assign(photo, { fileName, captureTime, thumb: fileAddress(path) })
    coming.push(handle)
    camera.getBigPhoto(-1, handle, () => {})
  }

  camera.setReadBigPhotoCallback(({ code, data }) => {
    // A refusal doesn't say which photo it is about: pictures come in the order in which they were asked for.
    const handle = data ? text(data.handler) : coming[0]
    // Asked for before the cable came out.
    if (!coming.includes(handle)) return
    const photo = find(handle)
    if (code === 0 && data && photo) {
      const { width, height, path } = data
      Object.assign(photo, { width, height, file: fileAddress(path) })
      arrived(photo, shot.delete(handle))
    }
    finish(handle)
  })

  function arrived(photo: CameraPhoto, goesUp: boolean) {
    known.add(nameOf(photo.fileName, photo.captureTime))
    if (goesUp) roll.upload([photo])
  }

  /** What the album has doesn't go up again, whichever way the camera tells of it. */
  async function learn() {
    for (const { originalName, originalPhotoTime } of await roll.known())
      known.add(nameOf(originalName, originalPhotoTime))
  }

  /** Puts photos in front of the roll, as the camera has them; the newest is read first. */
  function read(handles: Handle[]) {
    const has = new Set(roll.photos.map(({ id }) => id))
    const fresh = handles.map(text).filter((handle) => !has.has(handle))
    roll.photos.unshift(...fresh.map(photoOf))
    waiting = [...fresh.reverse(), ...waiting]
    readNext()
  }

  return {
    learn,
    read,

    /** A new photo, which goes up at once where the user wants it so. */
    readShot(handle: Handle) {
      if (roll.goesAtOnce) shot.add(text(handle))
      read([handle])
    },

    /** A new photo that the camera has sent whole. */
    take(handle: Handle, facts: Partial<CameraPhoto>) {
      if (known.has(nameOf(facts.fileName, facts.captureTime))) return
      roll.photos.unshift({ ...photoOf(text(handle)), ...facts })
      arrived(roll.photos[0], roll.goesAtOnce)
    },

    async readAll() {
      await learn()
      // The cable may have come out meanwhile.
      if (!isConnected.value) return
      importEnds()
      // What has been read can be uploaded meanwhile.
      withLoading(new Promise<void>((done) => (importEnds = done)), '图片加载中', false)
      read(camera.getAllPhotoHandle())
    },

    /** Nothing more comes of what was asked for. */
    giveUp: () => importEnds(),

    /** What was read stays, and can be uploaded. */
    stop() {
      waiting = []
      reading = []
      coming = []
      importEnds()
      roll.photos = roll.shown
    },
  }
}
