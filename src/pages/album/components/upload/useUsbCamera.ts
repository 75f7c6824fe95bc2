import { onLoad, onReady, onUnload } from '@dcloudio/uni-app'
import { reactive, ref, watch } from 'vue'
import { hereNow } from '@/app/navigation'
import { parsed } from '@/lib/outside'
import { storage } from '@/lib/storage'
import { isConfirmed, showTipsModel, tellFailure, withLoading } from '@/lib/tips'
import { fileAddress } from '@/platform/ownFiles'
import { compressShot, usbCamera } from '@/platform/usbCamera'
import type { CameraPhoto, CameraRoll } from './useCameraRoll'

declare module '@/lib/storage' {
  interface Stored {
    /** What was set for the uploads into an album, as JSON text; its id follows. */
    [key: `albumStorage${string}`]: string
  }
}

interface Settings {
  id: string
  /** 1: photos go up as they are shot. */
  uploadMode: 0 | 1
  switchBtn: boolean
}

const batch = 10

/** Plugins tell a handle as a number or as text. */
const text = (handle: number | string) => String(handle).trim()

/** A camera on the phone's cable: its photos are read a few at a time, those that the album has left out. */
export function useUsbCamera(roll: CameraRoll) {
  const camera = usbCamera()
  const isConnected = ref(false)
  /** Sony's own way: the camera sends each photo as it is shot. */
  const sendsAtOnce = ref(false)

  /** Handles of photos that are still to be read; the next ones stand in front. */
  let waiting: string[] = []
  /** Those that the camera has been asked for, and of these the ones whose whole picture is on its way. */
  let reading: string[] = []
  let coming: string[] = []
  /** To be uploaded once they are read. */
  const shot = new Set<string>()
  /** Names and times of all photos that the album or the list has. */
  const known = new Set<string>()
  let importEnds = () => {}
  /** The camera goes on telling of its photos when the page has gone. */
  let isOpen = true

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
    for (const handle of reading) camera.getThumbnail(handle, ({ code, data }) => readThumbnail(handle, code, data))
  }

  /** Whatever the camera has answered, the next photo gets its turn. */
  function finish(handle: string) {
    reading = without(reading, handle)
    coming = without(coming, handle)
    if (!find(handle)?.file) roll.photos = roll.photos.filter(({ id }) => id !== handle)
    readNext()
  }

  type Thumbnail = Parameters<Parameters<typeof camera.getThumbnail>[1]>[0]['data']
  function readThumbnail(handle: string, code: number, data: Thumbnail) {
    const photo = find(handle)
    if (!reading.includes(handle) || !photo) return
    const { imageName = '', captureDate = '', path = '' } = data ?? {}
    const name = `${imageName}\n${captureDate}`
    if (code !== 0 || known.has(name)) return finish(handle)
    Object.assign(photo, { fileName: imageName, captureTime: captureDate, thumb: fileAddress(path) })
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
      known.add(`${photo.fileName}\n${photo.captureTime}`)
      if (shot.delete(handle)) roll.upload([photo])
    }
    finish(handle)
  })

  /** Puts photos in front of the list, as the camera has them; the newest is read first. */
  function enter(handles: string[]) {
    const has = new Set(roll.photos.map(({ id }) => id))
    const fresh = handles.filter((handle) => !has.has(handle))
    roll.photos.unshift(...fresh.map(photoOf))
    waiting = [...fresh.reverse(), ...waiting]
    readNext()
  }

  async function importAll() {
    const uploaded = await roll.known()
    for (const { originalName, originalPhotoTime } of uploaded) known.add(`${originalName}\n${originalPhotoTime}`)
    // The cable may have come out meanwhile.
    if (!isConnected.value) return
    importEnds()
    // What has been read can be uploaded meanwhile.
    withLoading(new Promise<void>((done) => (importEnds = done)), '图片加载中', false)
    enter(camera.getAllPhotoHandle().map(text))
  }

  let isAsking = false
  async function offerImport() {
    if (isAsking) return
    isAsking = true
    const agrees = await isConfirmed('相机已连接是否全部导入相片', '提示')
    isAsking = false
    if (agrees) importAll().catch(tellFailure)
  }

  function stopReading() {
    waiting = []
    reading = []
    coming = []
    importEnds()
  }
  /** What was read stays, and can be uploaded. */
  function dropUnread() {
    stopReading()
    roll.photos = roll.shown
  }

  const followSony = (then = () => {}) =>
    camera.getSonyAutouploadStatus(({ code, data }) => {
      if (code === 0) sendsAtOnce.value = data === true
      then()
    })
  const start = (then = () => {}) =>
    camera.initSDK(() => {
      showTipsModel('初始化成功')
      then()
    })

  camera.setCameraStatesCallback(({ code }) => {
    if (code === 2 || code === 7) {
      isConnected.value = false
      dropUnread()
    }
    if (code !== 0) return
    isConnected.value = true
    followSony()
    readNext()
  })
  camera.setReadThumbnailEventCallback(({ code, data }) => {
    if (!isOpen) return
    if (code === -103) {
      showTipsModel('暂时无法获取相机相片，或相机无相片')
      importEnds()
    }
    if (code === 100) {
      isConnected.value = true
      offerImport()
    }
    if (data === undefined) return
    if (code === 101 && roll.goesAtOnce) shot.add(text(data))
    if (code === 101 || code === 103) enter([text(data)])
  })
  camera.setSonyNewPhotoCallback(({ code, data }) => {
    if (!isOpen || code !== 0 || !data) return
    const { handle, imageName, captureDate, width, height, path, originalUrl } = data
    const facts = { fileName: imageName, captureTime: captureDate, width, height }
    roll.photos.unshift({
      ...photoOf(text(handle)),
      ...facts,
      thumb: fileAddress(path),
      file: fileAddress(originalUrl),
    })
    known.add(`${imageName}\n${captureDate}`)
    if (roll.goesAtOnce) roll.upload([roll.photos[0]])
  })

  onLoad(async ({ id = '' } = {}) => {
    camera.setSaveDirectory(id, () => {})
    const settings = parsed<Settings>(storage.get(`albumStorage${id}`) ?? '')
    roll.goesAtOnce = settings?.uploadMode === 1
    sendsAtOnce.value = settings?.switchBtn ?? false
    await withLoading(roll.known(), '初始化中，请稍等。。。').catch(tellFailure)
    if (!camera.getConnected()) return start()
    isConnected.value = true
    followSony()
    await new Promise((done) => setTimeout(done, 1000))
    if (isHere() && !sendsAtOnce.value) offerImport()
  })
  let isHere = () => true
  onReady(() => (isHere = hereNow()))
  onUnload(() => {
    isOpen = false
    stopReading()
    isHere = () => false
    camera.clearCache(() => {})
  })

  watch(
    () => [roll.goesAtOnce, sendsAtOnce.value],
    () => {
      const settings: Settings = {
        id: roll.albumId,
        uploadMode: roll.goesAtOnce ? 1 : 0,
        switchBtn: sendsAtOnce.value,
      }
      storage.set(`albumStorage${roll.albumId}`, JSON.stringify(settings))
    },
  )

  async function flipSony() {
    sendsAtOnce.value = !sendsAtOnce.value
    const isOn = sendsAtOnce.value
    await uni.showModal({
      title: '重要提醒',
      content: '修改后需要断开相机连接，切换相机‘USB连接’后重新连接相机',
      showCancel: false,
      confirmText: '知道了',
    })
    camera.setSonyAutouploadStatus(isOn ? 1 : 0, () => {})
    if (!isOn) return
    dropUnread()
    followSony(() => {
      if (!sendsAtOnce.value) return
      camera.releaseSdk(() => {})
      setTimeout(() => start(() => camera.setSonyAutouploadStatus(1, () => {})), 1000)
    })
  }

  return reactive({ isConnected, sendsAtOnce, flipSony })
}
